#pragma once

#include <algorithm>
#include <limits>
#include <vector>

#include "BonusGame.h"
#include "app/slot/SlotMachineExtension.h"
#include "framework/log/Log.h"

namespace slot_machine {

// A bonus game that the server has played to its end with the spin. Whatever the player picks, the next of
// its steps is shown. The theme describes what stands under its key in the spin's extra data, and shows a
// step:
//
//   struct Finds {
//     std::vector<int> steps;
//     int64_t reward = 0;
//     DESCRIBE(Finds, (), steps, reward)
//   };
//   class HiddenThings : public PlayedBonusGame<Finds> {
//     std::string ExtraFieldName() const override { return "detective.bonusGame"; }
//     Task<> ShowStep(int find, int thing) override {
//       co_await flyingFX->StartRewardAnimationFX(find, PlaceOf(thing), points->GetPointsPos());
//       points->AddPoints(find);
//     }
//   };
//
// The game is over once all that was picked has been shown, and always pays the server's reward: also without
// steps, with more than the room can show, and when showing one fails.
template <class Played>
class PlayedBonusGame : public BonusGame {
 public:
  using Step = typename decltype(Played::steps)::value_type;

  // The player picks a thing of the room, or makes a move. Does nothing when no step is left. Several may be
  // shown at a time; a game that wants one after another looks at IsShowing first.
  void Pick(int thing) {
    if (StepsLeft() == 0 || !InProgress()) return;
    StopHint();
    Run(ShowNext(thing));
  }
  size_t StepsLeft() const { return _stepCount - _next; }
  bool IsShowing() const { return _showing > 0; }

  DESCRIBE(PlayedBonusGame, (BonusGame), Pick)

 protected:
  struct Data : IBonusGameDataProvider {
    Played played;
    int64_t bet = 0;
    std::shared_ptr<app::ISlotMachineSpinParameters> parameters;
    int64_t Reward() const override { return played.reward; }
    int64_t Bet() const override { return bet; }
    std::shared_ptr<app::ISlotMachineSpinParameters> Parameters() const override { return parameters; }
  };

  // Makes the room ready for another game. An error of it, or of data that makes no sense, ends the game
  // before it is shown.
  virtual void Prepare(const Data& /*data*/) {}
  // How many steps the room can show: as a rule one for each thing in it.
  virtual size_t MaxSteps() const { return std::numeric_limits<size_t>::max(); }
  virtual engine::Task<> ShowStep(Step step, int thing) = 0;
  // All steps have been shown.
  virtual void OnLastStep() {}
  // Then what wasn't picked may show itself, before the time to the end begins.
  virtual engine::Task<> ShowOthers() { co_return; }

  const Played& GetPlayed() const { return _data->played; }

  DataProvider Parse(const framework::JsonObject& data, const app::SpinInfo& info) override {
    auto parsed = std::make_shared<Data>();
    parsed->played = data.ToObject<Played>();
    parsed->bet = app::SlotMachineExtension::GetBet(*info.machine);
    parsed->parameters = info.parameters;
    return parsed;
  }
  void Setup(DataProvider data) override {
    _data = std::dynamic_pointer_cast<const Data>(data);
    _next = _showing = 0;
    Prepare(*_data);
    const size_t played = _data->played.steps.size();
    _stepCount = std::min(played, MaxSteps());
    if (_stepCount < played)
      framework::Log::Warning("{0} has {1} steps and room for {2}", ExtraFieldName(), played, _stepCount);
  }
  void StartGame() override { FinishIfOver(); }

 private:
  engine::Task<> ShowNext(int thing) {
    ++_showing;
    co_await Run(ShowStep(_data->played.steps[_next++], thing));
    --_showing;
    FinishIfOver();
  }
  void FinishIfOver() {
    if (StepsLeft() > 0 || IsShowing()) return;
    GetWorld().Guard([&] { OnLastStep(); });
    Run(ShowOthersAndFinish());
  }
  engine::Task<> ShowOthersAndFinish() {
    co_await Run(ShowOthers());
    FinishGame(_data->Reward());
  }

  std::shared_ptr<const Data> _data;
  size_t _next = 0, _stepCount = 0, _showing = 0;
};

}  // namespace slot_machine
