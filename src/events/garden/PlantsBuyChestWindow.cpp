/*
 * Fills two panels of the garden: the boxes for sale and the table of all plants. The event's
 * config names the products, the shop knows their cards, and each card found becomes a row. A row
 * keeps only its product's id and hands it up to the PlantsEventWindow when the player buys. While
 * the panel is enabled, the rows are drawn anew whenever the shop's cards change.
 */
#include "PlantsBuyChestWindow.h"

#include "PlantsEventWindow.h"
#include "app/shop/IPurchases.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"
#include "ui/widgets/Rows.h"

namespace events::garden {

using namespace engine;
using framework::Locale;

REGISTER(PlantsBuyChestWindowItem)
REGISTER(PlantsBuyChestWindow)
REGISTER(PlantsPayTable)

void PlantsBuyChestWindowItem::ShowPurchase(const app::BankCard& card) {
  _productId = card.productId;
  box->ShowNamed(PictureOfBox(card.plantBoxType));
  countLabel->SetText("×" + std::to_string(card.plantBoxNumber));
  priceLabel->SetText(app::GetPriceString(card));
  const std::vector<int>* const levels = TheEvent().GetBoxInfo(card.plantBoxType);
  // Emptied first, so that a row never keeps the levels of another box if the lookup below fails.
  levelLabel->SetText("");
  speedLabel->SetText("");
  if (!levels || levels->empty())
    return framework::Log::Error("No box info for box " + std::to_string(card.plantBoxType));
  // The first and the last level stand for the range, which relies on the list being in rising
  // order.
  levelLabel->SetText(
      ui::TextWith("threechest_lvl", {{"from", int64_t(levels->front())}, {"to", int64_t(levels->back())}}));
  // Reckons as if each box gave its best plant: 10 coins a minute in 3 boxes are shown as 1800 an
  // hour.
  if (const PlantInfo* const best = TheEvent().GetPlantInfo(levels->back()))
    speedLabel->SetText(ui::Number(best->coinsPerMin * card.plantBoxNumber * 60) + "/" +
                        Locale::GetText("plants_hour"));
}

// The item has to stand somewhere below the window, as the result is used unchecked.
void PlantsBuyChestWindowItem::Buy() { Owner().FindAbove<PlantsEventWindow>()->BuyCard(_productId); }

void PlantsBuyChestWindow::OnEnable() {
  PlantsPanel::OnEnable();
  _cards = app::IPurchases::Current().OnCardsChanged.Connect([this] {
    if (TheEvent().Running()) ShowCards();
  });
  // The connection only tells of later changes, so the present cards are shown here.
  ShowCards();
}
void PlantsBuyChestWindow::OnDisable() {
  PlantsPanel::OnDisable();
  _cards.Drop();
}

// What the shop doesn't know is left out.
void PlantsBuyChestWindow::ShowCards() {
  std::vector<app::BankCard> cards;
  for (const std::string& productId : TheEvent().Now().purchases)
    if (const auto* card = app::IPurchases::Current().FindProduct(productId))
      cards.push_back(*card);
    else
      framework::Log::Error("The garden sells an unknown product: " + productId);
  ui::ShowRows(*grid, *chestItemPrefab, cards,
               [](PlantsBuyChestWindowItem& item, const app::BankCard& card) { item.ShowPurchase(card); });
}

void PlantsPayTable::OnEnable() {
  PlantsPanel::OnEnable();
  // The count runs on across the pages: after a page of five plants the next one begins with level
  // 6. The order of pages and views therefore decides which plant is where.
  int level = 0;
  for (const auto& page : pages->pages)
    for (const auto& view : page->FindAll<PlantsReceivePlantView>(SceneObject::Among::All))
      view->ShowInTable(++level);
  pages->Open();
}

}  // namespace events::garden
