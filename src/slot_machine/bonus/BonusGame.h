#pragma once

#include <string>

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/machine/AbstractSlotEmotionsController.h"

namespace slot_machine {

// A bonus game on the queue of a machine.
class IBonusGameInstance : public virtual app::IAction {
 public:
  virtual int64_t Reward() const = 0;
};

// The base of every theme's bonus game. Its object shows only while it is played. The theme ends it with
// FinishGame.
class BonusGame : public engine::Component {
 public:
  using DataProvider = std::shared_ptr<IBonusGameDataProvider>;

  // What the spin's extra data tells of this game; none when that is nothing.
  virtual DataProvider TryParse(const app::SpinInfo& info);
  std::shared_ptr<IBonusGameInstance> CreateInstance(DataProvider data,
                                                     engine::Ref<app::ISlotMachine> machine);

  void OnDisable() override { End(); }  // nobody could finish a hidden game

  float waitAfterEnd = 2;  // seconds
  DESCRIBE(BonusGame, (Component), waitAfterEnd)

 protected:
  virtual std::string ExtraFieldName() const = 0;
  virtual DataProvider Parse(const framework::JsonObject& data, const app::SpinInfo& info) = 0;
  virtual void Setup(DataProvider data) = 0;
  virtual void StartGame() {}
  // Pays the coins out after a while.
  void FinishGame(int64_t reward);

  engine::Ref<app::ISlotMachine> _slotMachine;

 private:
  class Game;
  engine::Task<> Finish(int64_t reward);
  void End();

  std::shared_ptr<Game> _game;  // that waits or is played
};

// All that belongs to a bonus game: its icons move, auto-spin ends, and there is a celebration before and
// after it.
std::shared_ptr<app::IAction> MakeBonusGameSequence(engine::Ref<engine::Component> owner, BonusGame& game,
                                                    BonusGame::DataProvider data, const app::SpinInfo& info,
                                                    engine::Ref<AbstractSlotEmotionsController> emotions);

}  // namespace slot_machine
