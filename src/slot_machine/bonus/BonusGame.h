#pragma once

#include <functional>
#include <string>

#include "IJackpotHintBlocker.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/motion/Curve.h"
#include "framework/scene/Pool.h"
#include "slot_machine/bonus_room/BonusGameHandHintController.h"
#include "slot_machine/machine/AbstractGameStateSwitcher.h"
#include "slot_machine/machine/AbstractSlotEmotionsController.h"

namespace slot_machine {

// A bonus game on the queue of a machine.
class IBonusGameInstance : public virtual app::IAction {
 public:
  virtual int64_t Reward() const = 0;
};

// The base of every theme's bonus game. Its object shows only while it is played, in place of the reels. The
// theme ends it with FinishGame, which alone pays; a game that can't be shown pays all the same.
//
// Most themes begin with one of the two that know how the server plays: PlayedBonusGame has all of it with
// the spin, AskedBonusGame asks for each step. What stands in their rooms is in slot_machine/bonus_room.
class BonusGame : public engine::Component, public IJackpotHintBlocker {
 public:
  using DataProvider = std::shared_ptr<IBonusGameDataProvider>;

  // What the spin's extra data tells of this game; none when that is nothing.
  virtual DataProvider TryParse(const app::SpinInfo& info);
  std::shared_ptr<IBonusGameInstance> CreateInstance(DataProvider data,
                                                     engine::Ref<app::ISlotMachine> machine);
  bool InProgress() const { return _game && !_isFinishing; }  // a game waits or is played
  bool HasRoom() const { return _isReady; }                   // else the game can't be shown
  bool IsBlocking() const override { return Owner().IsActiveInHierarchy(); }

  void OnDisable() override { End(); }  // nobody could finish a hidden game

  engine::Ref<AbstractGameStateSwitcher> stateSwitcher;         // of the slot's screen; none is possible
  engine::Ref<BonusGameHandHintController> handHintController;  // likewise
  float waitAfterEnd = 2;                                       // seconds
  engine::Curve alphaEasing = engine::Curve::EaseInOut();       // in which a reward appears
  DESCRIBE(BonusGame, (Component), stateSwitcher, handHintController, waitAfterEnd, alphaEasing)

 protected:
  virtual std::string ExtraFieldName() const = 0;
  virtual DataProvider Parse(const framework::JsonObject& data, const app::SpinInfo& info) = 0;
  // Prepares the room, which is still hidden.
  virtual void Setup(DataProvider data) = 0;
  virtual void StartGame() {}
  // The room has failed. The server has paid already, so this costs the player the show and no coins.
  virtual void PlayUnseen(int64_t reward) { FinishGame(reward); }
  // Pays the coins out after a while, once for each game.
  void FinishGame(int64_t reward);
  void StopHint();  // the player knows what to do

  // Lets something that was found appear at a place and fly to another one, in the world. It keeps its own
  // depth until it sets off. `co_await` waits for its end.
  struct Flight {
    engine::Vector3 from, to;
    double duration = 1;
    double waitBeforeStart = 0;
  };
  engine::TaskHandle StartRewardAnimation(engine::Ref<engine::SceneObject> object, const Flight& flight,
                                          std::function<void()> onComplete = nullptr);
  // The same with one of a pool, which `init` may change before.
  engine::TaskHandle StartRewardAnimation(std::shared_ptr<framework::Pool> pool, const Flight& flight,
                                          const std::function<void(engine::SceneObject&)>& init = nullptr,
                                          std::function<void()> onComplete = nullptr);

  engine::Ref<app::ISlotMachine> _slotMachine;

 private:
  class Game;
  void Begin(int64_t reward);
  engine::Task<> Finish(int64_t reward);
  engine::Task<> Fly(engine::Ref<engine::SceneObject> object, Flight flight,
                     std::function<void()> onComplete);
  void End();

  std::shared_ptr<Game> _game;  // that waits or is played
  bool _isReady = false;        // its room is
  bool _isFinishing = false;
};

// What belongs to a bonus game, besides the game: before it its icons move, auto-spin ends, and it is
// celebrated; after it what it has won is.
std::shared_ptr<app::SpinAnimationInARow> MakeBonusGameIntro(
    engine::Ref<engine::Component> owner, const app::SpinInfo& info,
    const engine::Ref<AbstractSlotEmotionsController>& emotions);
std::shared_ptr<app::SpinAnimationInARow> MakeBonusGameWithWin(
    BonusGame& game, const BonusGame::DataProvider& data, const app::SpinInfo& info,
    const engine::Ref<AbstractSlotEmotionsController>& emotions);
std::shared_ptr<app::IAction> MakeBonusGameSequence(engine::Ref<engine::Component> owner, BonusGame& game,
                                                    const BonusGame::DataProvider& data,
                                                    const app::SpinInfo& info,
                                                    engine::Ref<AbstractSlotEmotionsController> emotions);

}  // namespace slot_machine
