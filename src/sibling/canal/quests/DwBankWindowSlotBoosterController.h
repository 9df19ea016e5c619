#pragma once

#include "commerce/bank/BankWindowSlot.h"
#include "engine/picture/ITextView.h"

namespace sibling::canal {

// Tells on a card of the bank how many boosters come with its coins.
class DwBankWindowSlotBoosterController : public commerce::AbstractBankWindowSlotComponent {
 public:
  void UpdateData(const app::BankCard& card) override;

  engine::Ref<engine::ITextView> amount;
  engine::Ref<engine::SceneObject> mainView;
  DESCRIBE(DwBankWindowSlotBoosterController, (AbstractBankWindowSlotComponent), amount, mainView)
};

}  // namespace sibling::canal
