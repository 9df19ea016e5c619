#pragma once

#include <map>

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/SlotSpinResult.h"
#include "engine/Event.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/icons/BaseReelItem.h"

namespace themes::robin {

// Knows what the bags on the reels hold, as "robin.bags" tells: before the reels have stopped, so that the
// numbers roll in with them. When they stand, coins fly out. They are a part of the spin's win.
class RobinBagsExtraParser : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  int64_t GetReward(int reel, int indexOnReel) const;  // 0 without a bag
  engine::Event<> OnChange;
  DESCRIBE(RobinBagsExtraParser, (ExtraSpinActionsParserAbstract))

 private:
  using Place = std::pair<int, int>;  // the reel, and the place on its strip

  engine::Task<> ApplyOnceArrived(app::SpinInfo info);
  engine::Task<> FlyCoins(engine::Ref<app::ISlotMachine> machine);
  Place PlaceOf(int reel, int indexOnReel) const;

  struct Bag {
    app::ItemLocation cell;
    int64_t reward = 0;
  };
  std::map<Place, Bag> _bags;
  engine::TaskHandle _waiting;  // for a spin's reply, which may never come
  std::vector<int> _stripLengths;
};

// A bag with its coins written on it.
class RobinBagIcon : public slot_machine::SlotReelIconReelInfo {
 public:
  void SetPosition(int reelNumber, int indexOnReel, int indexInWindow) override;

  engine::Ref<RobinBagsExtraParser> bags;
  engine::Ref<engine::TextMesh> rewardLabel;
  engine::Ref<engine::SceneObject> plate;  // around it

  void OnEnable() override;
  void OnDisable() override { _connection = {}; }
  DESCRIBE(RobinBagIcon, (SlotReelIconReelInfo), bags, rewardLabel, plate)

 private:
  void UpdateReward();

  int _reel = 0, _indexOnReel = 0;
  engine::Connection _connection;
};

}  // namespace themes::robin
