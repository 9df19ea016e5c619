#pragma once

#include <unordered_map>

#include "app/slot/ISlotMachine.h"
#include "slot_machine/icons/ReelItemClone.h"
#include "slot_machine/reels/ItemsContainer.h"

namespace slot_machine {

// Holds icons in their cells while the reels below spin: copies of them stand before the reels.
// ExtraSpinActionFreezeIcons tells it when. The machine's pay lines name it among their containers, so that
// the copies move when they win.
class FreezeIcons : public ItemsContainer {
 public:
  using Item = engine::Ref<app::IReelItem>;
  using Locations = std::vector<app::ItemLocation>;
  // What a theme has to say about some copies, for its ProcessClone.
  using Extra = std::shared_ptr<const engine::Object>;
  // The further cells that the copy of a large icon covers.
  using Covered = std::unordered_map<app::ItemLocation, Locations>;

  void AppendFreezeItems(const Locations& locations, const Extra& extra = nullptr,
                         const Covered& additionalLocations = {});
  void Clear();
  void Show(bool show);  // all copies, and those to come
  // Steps of a spin that do the same. Copies may have a way of their own to leave.
  std::shared_ptr<app::IAction> CreateAppendFreezeItemsAction(Locations locations, Extra extra = nullptr,
                                                              Covered additionalLocations = {});
  std::shared_ptr<app::IAction> CreateClearAction();

  Item GetItem(const app::ItemLocation& location) const override { return GetItem(location, false); }
  Item GetItem(const app::ItemLocation& location, bool ignoreActiveState) const;  // also one that is hidden

  engine::Ref<app::ISlotMachine> slotMachine;  // else the one above it in the scene

  void OnCreate() override;
  DESCRIBE(FreezeIcons, (ItemsContainer), slotMachine)

 protected:
  virtual void ProcessClone(app::IReelItem&, const Extra&) {}
  virtual void OnShow(app::IReelItem& item, bool show) { item.GameObject().SetActive(show); }
  virtual std::shared_ptr<app::IAction> CreateHideAction(app::IReelItem&) { return nullptr; }  // or none

 private:
  struct FreezedItem {
    ReelItemClone item;
    app::ItemLocation location;
    Locations additionalLocations = {};
    bool pendedUnfreeze = false;
  };
  void Freeze(const app::ItemLocation& location, const Extra& extra, const Covered& additionalLocations,
              size_t firstNew);
  engine::Task<> Unfreeze();

  std::vector<FreezedItem> _freezedItems;
  bool _show = false;
};

}  // namespace slot_machine
