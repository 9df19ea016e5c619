#pragma once

#include <map>

#include "BaseReelItem.h"
#include "framework/scene/Pool.h"
#include "slot_machine/reels/IReelWindow.h"

namespace slot_machine {

// Copies the icons of a slot from their models, and keeps those that come back for the next use. Where none
// are named, all below its object are the models.
class SlotReelItemFactory : public engine::Component, public IReelItemFactory {
 public:
  engine::Ref<app::IReelItem> CreateItem(int itemId) override;
  int GetItemHeight(int itemId) override { return Find(itemId).prototype->ItemHeight(); }
  int GetItemWidth(int itemId) override { return Find(itemId).prototype->ItemWidth(); }
  void DisposeItem(const engine::Ref<app::IReelItem>& item) override;
  engine::Ref<BaseReelItem> FindModel(int itemId) const;  // or none

  void OnCreate() override;

  // Copies of each icon to make beforehand, and for how many seconds they are shown once, so that the first
  // spin has no new ones.
  int preWarmIcons = 0;
  float preWarmTime = 0;
  DESCRIBE(SlotReelItemFactory, (Component), _icons, preWarmIcons, preWarmTime)

 private:
  struct Icon {
    engine::Ref<BaseReelItem> prototype;
    std::unique_ptr<framework::Pool> pool;
  };
  Icon& Find(int itemId);
  void InitIfNeed();
  void PreWarm(int itemId, framework::Pool& pool);
  engine::Task<> ShowForAWhile(int itemId);

  std::vector<engine::Ref<BaseReelItem>> _icons;
  std::map<int, Icon> _pool;
};

}  // namespace slot_machine
