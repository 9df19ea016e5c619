#pragma once

#include "commerce/bank/BankWindowSlot.h"
#include "engine/picture/ITextView.h"
#include "ui/dialogs/ThanksWindow.h"

namespace sibling::canal {

// Tells on a card of the bank how many boosters come with its coins.
class DwBankWindowSlotBoosterController : public commerce::AbstractBankWindowSlotComponent {
 public:
  void UpdateData(const app::BankCard& card) override;

  engine::Ref<engine::ITextView> amount;
  engine::Ref<engine::SceneObject> mainView;
  DESCRIBE(DwBankWindowSlotBoosterController, (AbstractBankWindowSlotComponent), amount, mainView)
};

// The same in the window that thanks for a purchase. They are the player's by then.
class DwThanksWindowBoosterProvider : public ui::ThanksWindowDonateAdditionalIconsProvider {
 public:
  engine::Task<engine::Ref<engine::SceneObject>> AddIcon(std::shared_ptr<const app::BankCard> card,
                                                         engine::Ref<engine::SceneObject> row) override;

  engine::Ref<DwBankWindowSlotBoosterController> model;
  DESCRIBE(DwThanksWindowBoosterProvider, (ThanksWindowDonateAdditionalIconsProvider), model)
};

}  // namespace sibling::canal
