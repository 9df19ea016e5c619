/*
 * Brings the lobby scene up in a chain of coroutines, then keeps its slots fresh. Open waits for
 * the services, shows the slots already known and asks the server alongside; ShowSceneContent then
 * uncovers the scene, and its fade leads to LetPlayerIn, which unlocks the screen. The asking loop
 * and Open meet in two flags: _isAnswered tells that a try has ended, even in failure, and
 * _areSlotsLatest that the row has been given the server's list.
 */
#include "LobbyController.h"

#include <limits>

#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/ILobbyStartConrtoller.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/GlobalComponents.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/slot_list/SlotPreloader.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "framework/analytics/TrackGameEvent.h"
#include "ui/screen/CrossfadeEffect.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

REGISTER(LobbyController)

using namespace engine;
using app::ServiceProvider::availableSlotsInfo;
using app::ServiceProvider::userServices;

Task<> LobbyController::Open() {
  const std::string& scene = Owner().Scene()->name;
  app::InitializationFunnel::PostBreadcrumb(funnelName + ".start", scene);
  co_await app::User::WaitForInitialization();
  co_await app::ServiceProvider::WaitForInitialization();
  co_await framework::AssetBundleSceneManager::WaitForInitialization();
  // Init has to precede ShowItems: LobbyItemsController looks up there whether a slot is open to
  // all, and ShowItems picks its first tile by that.
  itemsController->Init();
  if (const auto* slots = userServices->Slots(); slots && !slots->GetAvailableSlots().empty())
    itemsController->ShowItems(slots->GetAvailableSlots());
  for (const auto& object : disableWhileLoading) object->SetActive(false);

  framework::TrackGameEvent::LogShowScreen(scene);
  app::GlobalComponents::TrackFPSForCurrentScene("", 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
  if (uIAggregator) {
    uIAggregator->SetQuest(nullptr);
    co_await uIAggregator->WaitWhileLoadingCompletes();
    uIAggregator->GetUI().Init(nullptr);
  }

  const auto isEmpty = [this] { return itemsController->IsEmpty(); };
  if (emptyNotice) emptyNotice->SetEnabled(isEmpty());  // it tells why the first question fails, too
  const TaskHandle asking = Run(AskForLatest());
  const double end = GetWorld().Now().real + patience;
  // With known slots the scene opens at the first answer or once patience runs out, whichever is
  // sooner. An empty row needs an answer, however late: after a failure the scene opens at once
  // under the notice, while a success that left the row empty waits out the patience.
  co_await Until([&] {
    const bool isLate = GetWorld().Now().real >= end;
    return isEmpty() ? _isAnswered && (isLate || !_areSlotsLatest) : _isAnswered || isLate;
  });
  ShowSceneContent();
  _accountsChanged =
      app::ServiceProvider::globalEvents->OnUserLoggedIn.Connect([this](const auto&) { RefreshSlots(); });
  if (emptyNotice) emptyNotice->SetEnabled(isEmpty());
  // AskForLatest goes on until a list has come, so an empty row keeps its notice through failed
  // tries.
  co_await asking;
  co_await Until([&] { return !isEmpty(); });
  if (emptyNotice) emptyNotice->SetEnabled(false);
}

Task<> LobbyController::AskForLatest() {
  if (!BaseSceneLoader::IsPrevSceneLoading()) {
    const Answer answer;
    userServices->RequestUserData(answer.Success(), answer.Failure());
    // A failure is just logged here; the slots are asked for all the same.
    if (!co_await answer) app::NetworkProblemByResponse::LogError(answer.Error());
  }
  co_await AskForSlots();
}

// Until the server tells. Meanwhile the player may go on with the slots that are known.
Task<> LobbyController::AskForSlots() {
  _areSlotsLatest = false;
  while (true) {
    co_await Run(ShowLatestSlots());
    // Set after a refusal too, because Open waits for it before letting the player in with the
    // known slots.
    _isAnswered = true;
    if (_areSlotsLatest) co_return;
    co_await Seconds(3);
  }
}

Task<> LobbyController::ShowLatestSlots() {
  const Answer<app::IGetAvailableSlotsEx::Data> answer;
  availableSlotsInfo->GetAvailableSlots(answer.Success(), answer.Failure());
  const auto slots = co_await answer;
  // _areSlotsLatest stays false on this way out, which makes AskForSlots try again after 3
  // seconds.
  if (!slots) co_return app::NetworkProblemByResponse::LogError(answer.Error());
  userServices->UpdateUserSlots(**slots);
  co_await Until([this] { return _areSlotsEnabled; });  // a new row would lack the tile whose slot opens
  itemsController->ShowItems((*slots)->slots);
  _areSlotsLatest = true;
  if (_showed) ShowNewSlots();
}

void LobbyController::RefreshSlots() {
  if (!_showed) return;
  availableSlotsInfo->ClearData();
  // An earlier refresh may still be retrying; it gives way to the new one.
  _asking.Stop();
  _asking = Run(AskForSlots());
}

void LobbyController::ShowSceneContent() {
  _showed = true;
  app::InitializationFunnel::PostBreadcrumbWithSuccessMark(funnelName + ".show", Owner().Scene()->name);
  // The effect calls back later, when this component may be gone, hence IfAlive.
  const auto letPlayerIn = IfAlive(this, [this] { LetPlayerIn(); });
  if (ui::CrossfadeEffect::IsActive()) {
    UncoverScene();
    ui::CrossfadeEffect::EndEffect(0.5f, letPlayerIn);
  } else {
    ui::CrossfadeEffect::StartEffect(0.5f, IfAlive(this, [this] { UncoverScene(); }), letPlayerIn);
  }
}

void LobbyController::UncoverScene() {
  for (const auto& object : disableWhileLoading) object->SetActive(true);
  Scenes& scenes = GetWorld().scenes;
  if (scenes.Find(additiveSceneNameToUnload)) scenes.Unload(additiveSceneNameToUnload);
}

// The lock goes last. AllowWindows, though started before, lets nothing open while the screen is
// locked.
void LobbyController::LetPlayerIn() {
  if (promoController) promoController->ProcessLobbyLoad();
  Run(AllowWindows());
  ShowNewSlots();
  ui::ScreenLock::Unlock();
}

void LobbyController::ShowNewSlots() {
  itemsController->PlayUnlockAnimation();
  if (preloadsSlots) app::ServiceProvider::slotPreloader->PreloadNextSlot(true);
}

// What comes by itself waits until the server has told of it all; what the player opens doesn't. Nothing
// opens over the way into a slot, or below a finger that rests.
Task<> LobbyController::AllowWindows() {
  const auto controllers = Owner().Scene()->FindAll<app::ILobbyStartConrtoller>();
  ui::WindowManager& windows = ui::WindowManager::Current();
  size_t first = std::numeric_limits<size_t>::max();  // request since the player's last touch
  // Say the next request has number 5 when the player presses: first becomes 5. When a window is
  // then asked for, the next number is 6, above 5, so requests from 5 on are let through while 3
  // and 4 still wait.
  const auto note = [&](const auto&...) { first = windows.NextRequest(); };
  const Connection touch = Touches::AnyPress().Connect(note), key = Touches::KeyPressed().Connect(note);
  co_await Until([&] {
    if (ui::ScreenLock::IsLocked() || Touches::Count() > 0) return false;
    if (windows.NextRequest() > first) windows.AllowOpenWindowsFrom(first);
    // A controller that has gone meanwhile counts as finished.
    return std::ranges::none_of(controllers, [](const auto& one) { return one && one->InProgress(); });
  });
  windows.AllowOpenWindows(true);
}

// Switching the slots off also holds ShowLatestSlots back before it touches the row.
void LobbyController::EnableSlots(bool enable) {
  _areSlotsEnabled = enable;
  itemsController->EnableScrolling(enable);
  for (const auto& item : itemsController->Items()) item->SetTouchable(enable);
}

}  // namespace lobby
