#pragma once

#include <map>

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/reels/ItemsContainer.h"

namespace themes::zeus {

// In free spins lightning strikes from the topmost storm drum of a reel down to its foot, before the reels
// are counted anew. "zeus.zeusIcons" has the drums, as [reel, row].
class ZeusFreeSpinFireLightning : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnStartRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnEndAllRespins(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const;  // the lightning there

  std::vector<int> lightningItemIds{10, 11, 12};  // by the row from which it strikes
  DESCRIBE(ZeusFreeSpinFireLightning, (ExtraSpinActionsParserAbstract), lightningItemIds)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  engine::Task<> Strike(Machine machine);
  engine::Task<> Fade(Machine machine);
  void Clear(const app::ISlotMachine& machine);

  std::map<int, int> _itemsForLightning;  // the topmost row of each reel that has a drum
  struct Lightning {
    int row;
    engine::Ref<app::IReelItem> icon;
  };
  std::map<int, Lightning> _createdItems;  // by reel
};

// Lets winning lines move the lightning in place of what it covers.
class ZeusLightningItemsContainer : public slot_machine::ItemsContainer {
 public:
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const override {
    return lightning->GetItem(location);
  }

  engine::Ref<ZeusFreeSpinFireLightning> lightning;
  DESCRIBE(ZeusLightningItemsContainer, (ItemsContainer), lightning)
};

}  // namespace themes::zeus
