#pragma once

#include <map>

#include "app/features/FeatureManagersContainer.h"

namespace events::inventory {

// Something that the player has in numbers, such as spades.
struct InventoryItem {
  int id = 0;
  int64_t amount = 0;
  std::string name;  // also of its picture
  DESCRIBE(InventoryItem, (), id, amount, name)
};
struct InventoryConfig {
  std::map<int, InventoryItem> items;  // by their ids
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(InventoryConfig, ())
};

// Knows the player's items. What a feature spends or adds is shown at once; the server's next answer replaces
// it.
class InventoryPresenter : public app::EventPresenter<InventoryConfig> {
 public:
  static InventoryPresenter& Current() { return app::PresenterOf<InventoryPresenter>(); }
  const InventoryItem* FindItem(int id) const;  // none that the server doesn't know
  int64_t AmountOf(int id) const;
  void Spend(int id, int64_t amount) { Add(id, -amount); }  // never below none
  void Add(int id, int64_t amount);

  engine::Event<const InventoryItem&> OnItemChanged;  // its amount is another one

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;

 private:
  std::map<int, int64_t> _amounts;
};

}  // namespace events::inventory
