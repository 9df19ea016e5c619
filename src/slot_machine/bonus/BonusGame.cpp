#include "BonusGame.h"

#include "app/player/UserServices.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "app/slot/SpinAnimationInARow.h"
#include "framework/values/Errors.h"
#include "slot_machine/display/ISpinButton.h"

namespace slot_machine {

class BonusGame::Game : public IBonusGameInstance {
 public:
  Game(BonusGame& game, DataProvider data) : _game(&game), _data(std::move(data)) {}

  int64_t Reward() const override { return _data->Reward(); }
  void Play() override {
    if (isOver) return;
    _game->Owner().SetActive(true);
    _game->StartGame();
  }
  bool InProgress() override { return _game && !isOver; }

  bool isOver = false;

 private:
  engine::Ref<BonusGame> _game;
  DataProvider _data;
};

BonusGame::DataProvider BonusGame::TryParse(const app::SpinInfo& info) {
  const auto data = info.spin && info.spin->extra ? info.spin->extra.GetObject(ExtraFieldName()) : nullptr;
  return data ? Parse(data, info) : nullptr;
}

std::shared_ptr<IBonusGameInstance> BonusGame::CreateInstance(DataProvider data,
                                                              engine::Ref<app::ISlotMachine> machine) {
  if (!data) throw framework::ArgumentNullError("Parse completed with null for field: " + ExtraFieldName());
  _slotMachine = std::move(machine);
  Setup(data);
  Owner().SetActive(false);
  End();
  _game = std::make_shared<Game>(*this, std::move(data));
  return _game;
}

void BonusGame::End() {
  if (const auto game = std::exchange(_game, nullptr)) game->isOver = true;
}

void BonusGame::FinishGame(int64_t reward) {
  if (Owner().IsActiveInHierarchy()) {
    Run(Finish(reward));
  } else {  // the game's turn on the queue hasn't come yet
    app::ServiceProvider::userServices->IncreaseMoney(reward);
    End();
  }
}

// The server has paid already, and a profile that comes meanwhile may hold the reward.
engine::Task<> BonusGame::Finish(int64_t reward) {
  const auto& user = app::ServiceProvider::userServices;
  const uint64_t version = user->Version();
  co_await engine::Seconds(waitAfterEnd);
  if (version == user->Version())
    user->IncreaseMoney(reward);
  else
    user->RefreshUserData();
  Owner().SetActive(false);
}

std::shared_ptr<app::IAction> MakeBonusGameSequence(engine::Ref<engine::Component> owner, BonusGame& game,
                                                    BonusGame::DataProvider data, const app::SpinInfo& info,
                                                    engine::Ref<AbstractSlotEmotionsController> emotions) {
  auto sequence = std::make_shared<app::SpinAnimationInARow>();
  const auto append = [&](std::shared_ptr<app::IAction> action) {
    if (action) sequence->AppendAction(std::move(action));
  };
  const auto instance = game.CreateInstance(data, info.machine);
  append(std::make_shared<app::AnimateIcons>(owner, info.machine, info.machine->BonusItemId()));
  append(std::make_shared<app::AnonymousAction>([] {
    if (const auto button = ISpinButton::FindSpinButtonInScene()) button->CallStop();
  }));
  append(GetCelebration(emotions, [](auto& controller) { return controller.ShowBonusGameEmotion(); }));
  append(instance);
  append(GetCelebration(emotions,
                        [&](auto& controller) { return controller.ShowWinEmotion(data, info.parameters); }));
  return sequence;
}

}  // namespace slot_machine
