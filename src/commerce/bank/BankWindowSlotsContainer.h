#pragma once

#include "BankWindowSlot.h"
#include "engine/touch/Grid.h"

namespace commerce {

// The cards that the bank is made of. An event brings others in its own look, as settings in its bundle.
class SlotPrefabsCollection : public engine::Object {
 public:
  engine::Ref<engine::SceneObject> slotBestPrefab;  // for what stands out
  engine::Ref<engine::SceneObject> slotPrefab;
  engine::Ref<engine::SceneObject> slotLastPrefab;  // for the sixth; unless set, that is like the others
  DESCRIBE(SlotPrefabsCollection, (), slotBestPrefab, slotPrefab, slotLastPrefab)
};

// Lets an event give the bank another look, or sell something else there. It stands below the bank's window.
class AbstractBankWindowSlotPrefabsProvider : public engine::Component {
 public:
  // Ends when it knows: none while the event doesn't run.
  virtual engine::Task<engine::Ref<SlotPrefabsCollection>> GetPrefabs() = 0;
  // The products of a sale, in place of the bank's own. They are shown only in the look of an event.
  virtual std::optional<std::vector<std::string>> GetPurchases() const { return {}; }
  DESCRIBE(AbstractBankWindowSlotPrefabsProvider, (Component))
};

// Lays out what the bank sells: a card for each pack of coins.
class BankWindowSlotsContainer : public engine::Component {
 public:
  using OnCard = std::function<void(const app::BankCard& card)>;

  // Whether a banner sells the sixth pack. It is asked when nothing else makes that stand out.
  using SellOnBanner = std::function<bool(const app::BankCard& card)>;

  // Ends when they lie there.
  engine::Task<> SetupCards(OnCard buyCard, SellOnBanner sellOnBanner);
  const std::vector<app::BankCard>& Cards() const { return _cards; }
  void ClearSlots();
  // Where the first row lies, and how many cards are in it as long as there are but six.
  void FitInto(engine::Vector2 firstRow, int columns);

  engine::Ref<engine::Grid> slotsGrid;
  engine::Ref<engine::SceneObject> slotBestPrefab, slotPrefab, slotLastPrefab;
  DESCRIBE(BankWindowSlotsContainer, (Component), slotsGrid, slotBestPrefab, slotPrefab, slotLastPrefab)

 private:
  using Prefabs = engine::Ref<SlotPrefabsCollection>;
  engine::Task<> ChoosePrefabs();
  engine::Task<> Ask(engine::Ref<AbstractBankWindowSlotPrefabsProvider> provider);
  void ChooseCards();
  BankWindowSlot& AddSlot(const engine::SceneObject& model) const;

  Prefabs _eventPrefabs;
  std::vector<app::BankCard> _cards;
};

}  // namespace commerce
