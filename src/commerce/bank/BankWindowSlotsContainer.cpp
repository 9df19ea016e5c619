/*
 * Chooses what the bank sells and in which look, and lays it out in a grid. SetupCards first asks
 * the events for their prefabs, then takes an event's products or the shop's own, settles whether
 * the sixth pack goes to a banner, and clones a slot for each remaining card. FitInto later scales
 * the grid by the number of cards, so it relies on the list that SetupCards left.
 */
#include "BankWindowSlotsContainer.h"

#include <algorithm>

#include "app/shop/IPurchases.h"
#include "engine/UntilOrAfter.h"
#include "engine/content/Settings.h"
#include "framework/log/Log.h"
#include "ui/windows/BaseWindow.h"

namespace commerce {

using namespace engine;
using app::BankCard;

REGISTER_SETTINGS(SlotPrefabsCollection)
REGISTER(BankWindowSlotsContainer)

Task<> BankWindowSlotsContainer::SetupCards(OnCard buyCard, SellOnBanner sellOnBanner) {
  constexpr int last = 5;
  // The wait comes first, so that cards are chosen and old slots cleared in one go, from the
  // shop's state at that moment.
  co_await ChoosePrefabs();
  ChooseCards();
  ClearSlots();
  const auto choose = [this](Ref<SceneObject> SlotPrefabsCollection::*ofEvent,
                             const Ref<SceneObject>& usual) {
    // An event's look replaces all three prefabs. If it has none for the last card, the bank's own
    // isn't used instead: hasLast is false, and no banner is asked.
    return _eventPrefabs ? *_eventPrefabs.*ofEvent : usual;
  };
  const auto best = choose(&SlotPrefabsCollection::slotBestPrefab, slotBestPrefab);
  const auto ordinary = choose(&SlotPrefabsCollection::slotPrefab, slotPrefab);
  const auto forLast = choose(&SlotPrefabsCollection::slotLastPrefab, slotLastPrefab);
  const auto standsOut = [](const BankCard& card) { return card.isBestValue || card.isMostPopular; };
  const bool hasLast = std::ssize(_cards) > last && !standsOut(_cards[last]) && forLast;
  // What a banner sells leaves its place to the next one, and else takes that of what costs the same.
  const bool isOnBanner = hasLast && sellOnBanner(_cards[last]);
  // Of seven cards, a banner that sells the sixth removes index 5, and the seventh moves up into
  // its look. Otherwise index 6 goes if it costs the same as the sixth.
  if (hasLast && std::ssize(_cards) > last + 1 &&
      (isOnBanner || _cards[last].price == _cards[last + 1].price))
    _cards.erase(_cards.begin() + (isOnBanner ? last : last + 1));
  for (int i = 0; const BankCard& card : _cards) {
    const bool isLast = hasLast && i == last;
    AddSlot(standsOut(card) ? *best : isLast ? *forLast : *ordinary).Show(card, i++, buyCard);
  }
  slotsGrid->Reposition();
}

void BankWindowSlotsContainer::ClearSlots() {
  for (SceneObject* old : slotsGrid->Owner().Children()) old->Destroy();
}

// More cards than there is room for are smaller, and fewer lie in its middle.
void BankWindowSlotsContainer::FitInto(Vector2 firstRow, int columns) {
  constexpr int room = 6;
  const int count = int(_cards.size()), rows = room / columns;
  float size = 0, usedRows = 1;
  int best = columns;
  // Tries ever more columns and keeps the largest scale, on a tie with the fewest columns. Seven
  // cards in a room of 3 by 2: three columns need three rows and give 2/3, four need two rows and
  // give 3/4, five give 3/5; so four win. Free is then 1 - 0.75 = 0.25 of a cell, and the cards
  // move down by half of that.
  for (int each = columns; each <= std::max(count, columns); ++each) {
    // At least one row, so that an empty bank doesn't divide by zero.
    const auto needed = float(std::max((count + each - 1) / each, 1));
    const float fitting = std::min({1.0f, float(columns) / float(each), float(rows) / needed});
    if (fitting <= size) continue;
    size = fitting;
    usedRows = needed;
    best = each;
  }
  if (std::exchange(slotsGrid->columns, best) != best) slotsGrid->Reposition();
  const float free = float(rows - 1) - (usedRows - 1) * size;
  Transform& cards = Owner().transform;
  cards.SetScale(size);
  cards.SetPosition({firstRow.x, firstRow.y - free * slotsGrid->cellHeight / 2, cards.Position().z});
}

BankWindowSlot& BankWindowSlotsContainer::AddSlot(const SceneObject& model) const {
  SceneObject& slot = model.Clone(slotsGrid->Owner());
  slot.SetActive(true);
  return *slot.Get<BankWindowSlot>();
}

// The first event that has a look wins. One that doesn't answer in time has none.
Task<> BankWindowSlotsContainer::ChoosePrefabs() {
  constexpr double patience = 5;
  _eventPrefabs = nullptr;
  const SceneObject& window = Owner().FindAbove<ui::BaseWindow>()->Owner();
  for (const auto& provider : window.FindAll<AbstractBankWindowSlotPrefabsProvider>()) {
    // Asking is a task of its own, so that it can be stopped after five seconds and a late answer
    // can't change the look afterwards. The patience counts for each provider anew.
    const TaskHandle asking = Run(Ask(provider));
    co_await UntilOrAfter(patience, [=] { return !asking.IsRunning(); });
    asking.Stop();
    if (_eventPrefabs) co_return;
  }
}
Task<> BankWindowSlotsContainer::Ask(Ref<AbstractBankWindowSlotPrefabsProvider> provider) {
  _eventPrefabs = co_await provider->GetPrefabs();
}

// What an event sells is there also where its look isn't.
void BankWindowSlotsContainer::ChooseCards() {
  _cards.clear();
  const auto& shop = app::IPurchases::Current();
  const SceneObject& window = Owner().FindAbove<ui::BaseWindow>()->Owner();
  // The first provider with a list decides alone, even if its list is empty. Repeated ids give
  // repeated cards, and unknown ones are logged and skipped.
  for (const auto& provider : window.FindAll<AbstractBankWindowSlotPrefabsProvider>())
    if (const auto purchases = provider->GetPurchases()) {
      for (const std::string& id : *purchases)
        if (const BankCard* card = shop.FindProduct(id))
          _cards.push_back(*card);
        else
          framework::Log::Error("Product not found: " + id);
      return;
    }
  for (const BankCard& card : shop.GetBankCards())
    if (!card.isPromo) _cards.push_back(card);
}

}  // namespace commerce
