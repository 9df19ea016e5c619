/*
 * Carries a bonus game from the server's data to the payout. CreateInstance drops any earlier
 * game, lets the theme prepare its hidden room and returns an action for the machine's queue; when
 * its turn comes, Play calls Begin, which shows the room and starts the theme. FinishGame pays,
 * and hiding the room then leads through OnDisable to End, which marks the action as over so that
 * the queue goes on. Begin and FinishGame work on the state that CreateInstance resets, so it
 * comes first. The free functions at the end put the celebrations around that action.
 */
#include "BonusGame.h"

#include "app/player/UserServices.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Drawable.h"
#include "framework/values/Errors.h"
#include "slot_machine/bonus_room/PooledObject.h"
#include "slot_machine/display/ISpinButton.h"

namespace slot_machine {

class BonusGame::Game : public IBonusGameInstance {
 public:
  Game(BonusGame& game, DataProvider data) : _game(&game), _data(std::move(data)) {}

  int64_t Reward() const override { return _data->Reward(); }
  void Play() override {
    // A game that has ended before its turn came, as when FinishGame ran early, is passed over
    // here.
    if (!isOver) _game->Begin(Reward());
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
  // Thrown before anything is touched, so a game under way stays as it was.
  if (!data) throw framework::ArgumentNullError("Parse completed with null for field: " + ExtraFieldName());
  Owner().SetActive(false);
  // Hiding an object that was hidden already calls no OnDisable, so a game still waiting for its
  // turn is ended here.
  End();
  _slotMachine = std::move(machine);
  _isReady = _isFinishing = false;
  _game = std::make_shared<Game>(*this, data);
  GetWorld().Guard([&] {
    // If this throws, _isReady stays false and Begin pays without showing the room.
    Setup(data);
    _isReady = true;
  });
  return _game;
}

void BonusGame::Begin(int64_t reward) {
  if (reward == 0) app::ServiceProvider::userServices->ExpectWin();  // the player is yet to win it
  if (!_isReady) return PlayUnseen(reward);
  Owner().SetActive(true);
  if (stateSwitcher) stateSwitcher->Switch(true);
  if (handHintController) GetWorld().Guard([&] { handHintController->StartHint(); });
  bool hasStarted = false;
  // StartGame may fail after it has called FinishGame; the second call from PlayUnseen then finds
  // _isFinishing set and pays nothing.
  GetWorld().Guard([&] {
    StartGame();
    hasStarted = true;
  });
  if (!hasStarted) PlayUnseen(reward);
}

// Its room is left whichever way it ended.
void BonusGame::End() {
  // Emptied first, so that a second call, such as the one that follows OnDisable in
  // CreateInstance, does nothing.
  const auto game = std::exchange(_game, nullptr);
  if (!game) return;
  game->isOver = true;
  if (stateSwitcher && stateSwitcher->CurrentState() == app::StateSwitcherState::BonusGame)
    stateSwitcher->Switch(false);
}

void BonusGame::FinishGame(int64_t reward) {
  // Without a game, or on a second call for the same one, nothing is paid.
  if (!_game || std::exchange(_isFinishing, true)) return;
  if (Owner().IsActiveInHierarchy()) {
    Run(Finish(reward));
  } else {  // the game was never shown
    app::ServiceProvider::userServices->ReceiveWin(reward);
    End();
  }
}

engine::Task<> BonusGame::Finish(int64_t reward) {
  co_await engine::Seconds(waitAfterEnd);
  // Paid before the room is hidden, since hiding it ends the game and lets the win celebration
  // start.
  app::ServiceProvider::userServices->ReceiveWin(reward);
  Owner().SetActive(false);
}

void BonusGame::StopHint() {
  if (handHintController) handHintController->StopHint();
}

// --- Rewards that fly

engine::TaskHandle BonusGame::StartRewardAnimation(engine::Ref<engine::SceneObject> object,
                                                   const Flight& flight, std::function<void()> onComplete) {
  return Run(Fly(std::move(object), flight, std::move(onComplete)));
}

engine::TaskHandle BonusGame::StartRewardAnimation(std::shared_ptr<framework::Pool> pool,
                                                   const Flight& flight,
                                                   const std::function<void(engine::SceneObject&)>& init,
                                                   std::function<void()> onComplete) {
  const auto object = std::make_shared<PooledObject>(std::move(pool));
  if (init) init(**object);
  // The callback holds the pooled object, which thus stays out of the pool until the flight is
  // over.
  const auto land = [object, onComplete = std::move(onComplete)] { engine::Fire(onComplete); };
  return Run(Fly(&**object, flight, land));
}

engine::Task<> BonusGame::Fly(engine::Ref<engine::SceneObject> object, Flight flight,
                              std::function<void()> onComplete) {
  // Two coordinates only, so the depth stays: an object at z 7 sent from (1, 2, 3) waits at (1, 2,
  // 7).
  object->transform.SetWorldPosition(engine::Vector2{flight.from.x, flight.from.y});
  object->SetActive(true);
  co_await engine::Seconds(flight.waitBeforeStart);
  if (const auto picture = object->Get<engine::Drawable>()) {
    picture->color = {1, 1, 1, 0};
    // Not awaited: the picture fades in while the object moves, both over flight.duration.
    engine::Tween::Fade(*picture, 1, flight.duration).SetEase(alphaEasing);
  }
  co_await engine::Tween::Move(*object, flight.to, flight.duration, engine::Tween::Space::World);
  object->SetActive(false);
  engine::Fire(onComplete);
}

static void AppendIfAny(app::SpinAnimationInARow& sequence, std::shared_ptr<app::IAction> action) {
  if (action) sequence.AppendAction(std::move(action));
}

std::shared_ptr<app::SpinAnimationInARow> MakeBonusGameIntro(
    engine::Ref<engine::Component> owner, const app::SpinInfo& info,
    const engine::Ref<AbstractSlotEmotionsController>& emotions) {
  auto intro = std::make_shared<app::SpinAnimationInARow>();
  intro->AppendAction(
      std::make_shared<app::AnimateIcons>(std::move(owner), info.machine, info.machine->BonusItemId()));
  intro->AppendAction(std::make_shared<app::AnonymousAction>([] {
    if (const auto button = ISpinButton::FindSpinButtonInScene()) button->CallStop();
  }));
  AppendIfAny(*intro, GetCelebration(emotions, [](auto& own) { return own.ShowBonusGameEmotion(); }));
  return intro;
}

std::shared_ptr<app::SpinAnimationInARow> MakeBonusGameWithWin(
    BonusGame& game, const BonusGame::DataProvider& data, const app::SpinInfo& info,
    const engine::Ref<AbstractSlotEmotionsController>& emotions) {
  auto sequence = std::make_shared<app::SpinAnimationInARow>();
  sequence->AppendAction(game.CreateInstance(data, info.machine));
  AppendIfAny(*sequence,
              GetCelebration(emotions, [&](auto& own) { return own.ShowWinEmotion(data, info.parameters); }));
  return sequence;
}

std::shared_ptr<app::IAction> MakeBonusGameSequence(engine::Ref<engine::Component> owner, BonusGame& game,
                                                    const BonusGame::DataProvider& data,
                                                    const app::SpinInfo& info,
                                                    engine::Ref<AbstractSlotEmotionsController> emotions) {
  // Comes before the intro although it plays after it, because CreateInstance runs the Setup whose
  // success HasRoom reports.
  auto whole = MakeBonusGameWithWin(game, data, info, emotions);
  // What can't be shown isn't announced.
  auto sequence = MakeBonusGameIntro(std::move(owner), info, game.HasRoom() ? emotions : nullptr);
  sequence->AppendAction(std::move(whole));
  return sequence;
}

}  // namespace slot_machine
