#pragma once

#include "InventoryPresenter.h"
#include "commerce/bank/BankWindowSlot.h"
#include "commerce/promos/PromosWindowSlot.h"
#include "engine/picture/ITextView.h"
#include "ui/dialogs/ThanksWindow.h"

namespace events::inventory {

// An item's picture with a number: how many the player has, or how many something costs or brings.
class InventoryItemView : public commerce::BaseInventoryItemView {
 public:
  void AssignItem(int id);  // shows what the player has of it from now on
  void Show(int currency, int64_t value) override;

  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<engine::ITextView> label;
  int itemId = 0;  // to assign at once; 0 waits for somebody to call
  void OnStart() override;
  DESCRIBE(InventoryItemView, (BaseInventoryItemView), icon, label, itemId, AssignItem)

 private:
  engine::Connections _connections;
};

// The items that a pack of the bank brings.
class BankWindowSlotInventoryItemController : public commerce::AbstractBankWindowSlotComponent {
 public:
  void UpdateData(const app::BankCard& card) override;

  engine::Ref<InventoryItemView> model;
  DESCRIBE(BankWindowSlotInventoryItemController, (AbstractBankWindowSlotComponent), model)
};

// The same in the window that thanks for a purchase. They are the player's by then; the server tells how many
// there are now.
class ThanksWindowInventoryIconsProvider : public ui::ThanksWindowDonateAdditionalIconsProvider {
 public:
  engine::Task<engine::Ref<engine::SceneObject>> AddIcon(std::shared_ptr<const app::BankCard> card,
                                                         engine::Ref<engine::SceneObject> row) override;

  engine::Ref<engine::SceneObject> icons;  // a model, with the controller above
  DESCRIBE(ThanksWindowInventoryIconsProvider, (ThanksWindowDonateAdditionalIconsProvider), icons)
};

}  // namespace events::inventory
