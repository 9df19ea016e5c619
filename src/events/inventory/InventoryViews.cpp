/*
 * Shows inventory items as a picture with a number: what the player has, what a bank card brings,
 * or what a purchase has brought. AssignItem follows the presenter's events, while the bank and
 * thanks windows pass fixed amounts to Show.
 */
#include "InventoryViews.h"

#include <algorithm>

#include "app/features/FeatureManagersContainer.h"
#include "engine/World.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"
#include "ui/widgets/Rows.h"

namespace events::inventory {

using namespace engine;

REGISTER(InventoryItemView)
REGISTER(BankWindowSlotInventoryItemController)
REGISTER(ThanksWindowInventoryIconsProvider)
static const ui::PartOfPlace onCard("BankCard", "inventory/card"), inThanks("Thanks", "inventory/thanks");

void InventoryItemView::OnStart() {
  if (itemId > 0) AssignItem(itemId);
}

void InventoryItemView::AssignItem(int id) {
  itemId = id;
  auto& inventory = InventoryPresenter::Current();
  const auto show = [this, &inventory] { Show(itemId, inventory.AmountOf(itemId)); };
  // Drops the connections of an earlier item first, or each change would be shown once for every
  // assignment.
  _connections.Clear();
  _connections += inventory.OnStateChanged.Connect([show](const auto&) { show(); });
  _connections += inventory.OnItemChanged.Connect([show](const InventoryItem&) { show(); });
  show();
}

void InventoryItemView::Show(int currency, int64_t value) {
  const InventoryItem* const item = InventoryPresenter::Current().FindItem(currency);
  // An item that isn't known, perhaps because no state has come yet, leaves the view as it is;
  // OnStateChanged shows it later.
  if (!item) return;
  if (icon) icon->sprite = GetWorld().assets.Find<Sprite>("items/" + item->name);
  if (label) label->SetText(ui::Number(value));
}

void BankWindowSlotInventoryItemController::UpdateData(const app::BankCard& card) {
  // A copy, since the card is const and entries below 1 are taken out before the rows are made.
  auto items = card.inventories;
  std::erase_if(items, [](const auto& item) { return item.value < 1; });
  ui::ShowRows(Owner(), *model, items,
               [](InventoryItemView& view, const auto& item) { view.Show(item.currency, item.value); });
}

Task<Ref<SceneObject>> ThanksWindowInventoryIconsProvider::AddIcon(std::shared_ptr<const app::BankCard> card,
                                                                   Ref<SceneObject> row) {
  if (card->inventories.empty()) co_return nullptr;
  SceneObject& shown = icons->Clone(*row);
  shown.SetActive(true);
  shown.Get<BankWindowSlotInventoryItemController>()->UpdateData(*card);
  co_return &shown;
}

}  // namespace events::inventory
