/*
 * Moves a slot's screen from its loading cover to the reels or the bonus game. OnUpdate watches
 * the public state field and calls Switch, which shows one set of objects and hides the other.
 * Until ExitLoadingState the current state stays Loading, whatever Switch does beneath the cover.
 * HideLoading gives an action that waits, fades the covers, leaves the loading state and then
 * unlocks the screen.
 */
#include "GameStateSwitcher.h"

#include <algorithm>

#include "app/reports/PerformanceStopwatch.h"
#include "app/services/Game.h"
#include "app/services/Projects.h"
#include "app/services/ServiceProvider.h"
#include "app/slot/Actions.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "ui/flights/ChangeColorTransp.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/WindowManager.h"

namespace slot_machine {

REGISTER(GameStateSwitcher)

static void Show(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool show) {
  for (const auto& object : objects)
    if (object) object->SetActive(show);
}

static void Enable(const std::vector<engine::Ref<engine::Component>>& components, bool enable) {
  for (const auto& component : components)
    if (component) component->SetEnabled(enable);
}

void GameStateSwitcher::OnCreate() {
  _startTime = GetWorld().Now().game;
  Show(loading, true);
  _sceneLoadBegin = app::Game::OnSceneLoadBegin().Connect([this](const auto&) { _isLeaving = true; });
}

void GameStateSwitcher::OnUpdate() {
  // Both flags start as false, so a slot that opens on its reels gets no Switch from here and its
  // objects stay as the scene has them.
  if (_lastState != state) Switch(state);
}

void GameStateSwitcher::Switch(bool toBonusGame) {
  // Sets both, so that a direct call isn't repeated by the next OnUpdate.
  _lastState = state = toBonusGame;
  // While loading, the choice is only kept in state; ExitLoadingState takes it up.
  if (_currentState != State::Loading) UpdateCurState();
  Show(slots, !toBonusGame);
  Enable(slotsEnable, !toBonusGame);
  Show(bonusGame, toBonusGame);
  Enable(bonusGameEnable, toBonusGame);
}

void GameStateSwitcher::UpdateCurState() { _currentState = state ? State::BonusGame : State::Slot; }

void GameStateSwitcher::ExitLoadingState() {
  Show(loading, false);
  UpdateCurState();
}

std::shared_ptr<app::IAction> GameStateSwitcher::HideLoading(float additionalWaitTime) {
  const auto liftCover = [this, additionalWaitTime] { return LiftCover(additionalWaitTime); };
  return std::make_shared<app::CoroutineAction>(liftCover, this);
}

// Whoever has left before the slot opens doesn't play until the next scene comes: that one unlocks the
// screen, or its loader where it can't be had.
engine::Task<> GameStateSwitcher::LiftCover(float additionalWaitTime) {
  const double shownFor = GetWorld().Now().game - _startTime;
  // With a keepLoadingVisibleTime of 2, a cover shown for 1.2 seconds stays another 0.8, and an
  // additional 0.5 makes the wait 1.3. Without covers only the additional time counts.
  const double rest = loading.empty() ? 0 : std::max(0., keepLoadingVisibleTime - shownFor);
  // The services are checked first, as the project is asked for only when they are there. A quick
  // project skips the additional time too, but not the fading.
  const bool isQuick =
      app::ServiceProvider::IsInitialized() && app::CurrentProject() == app::ProjectType::DuskwaterSlots;
  if (!isQuick) co_await engine::Seconds(rest + additionalWaitTime);
  // Covers fade one after another, as each is awaited. Those without the fading component vanish
  // in ExitLoadingState, which therefore has to come after the loop.
  for (const auto& cover : loading)
    if (const auto fading = cover ? cover->Get<ui::ChangeColorTransp>() : nullptr)
      co_await engine::Tween::Value<float>(
          *fading, [fading] { return fading->Transp(); },
          [fading](float transp) { fading->SetTransp(transp); }, 0, 0.2);
  ExitLoadingState();
  // Read only after the waits, so that leaving during them counts as well.
  if (!_isLeaving) {
    ui::ScreenLock::Unlock();
    ui::WindowManager::Current().AllowOpenWindows(true);
  }
  app::PerformanceStopwatch::StopAndLogTime("slotLoading");
}

}  // namespace slot_machine
