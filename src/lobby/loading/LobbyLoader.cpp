/*
 * Fills in BaseSceneLoader's steps for the way into the lobby. Initialize waits for the services,
 * the update check and the config, then gathers the extra bundles and asks for the slots. Those of
 * low level add their bundles, or, for a new player in one project, the first that fits becomes
 * the target. OnCreate keeps the original target, because the fields are overwritten on the way;
 * after a failure TryAgain restores it and starts anew.
 */
#include "LobbyLoader.h"

#include "StartBundles.h"
#include "app/player/SlotUserProfile.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/Config.h"
#include "app/services/Projects.h"
#include "app/slot_list/SlotPreloader.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "ui/screen/CrossfadeEffect.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

REGISTER(LobbyLoader)

using namespace engine;
using app::ServiceProvider::availableSlotsInfo;

static constexpr auto PRELOAD_SLOTS_TILL_LEVEL = "cache.preloadSlotsTillLevel";

static void Post(std::string_view step) { app::InitializationFunnel::PostBreadcrumb(step); }

bool LobbyLoader::IsNewUser() { return app::User::UserData() && !app::User::HasSpun(); }

void LobbyLoader::OnCreate() { _lobby = {sceneName, bundleName, additive}; }

void LobbyLoader::OnBeforeInit() { Post("lobbyLoader.beginInit"); }
void LobbyLoader::OnAfterInit() { Post("lobbyLoader.doneInit"); }
void LobbyLoader::OnBeginLoadBundles() { Post("lobbyLoader.beginLoading"); }
void LobbyLoader::OnDoneLoadBundles() { Post("lobbyLoader.doneLoading"); }

Task<> LobbyLoader::Initialize() {
  ui::WindowManager::Current().AllowOpenWindows(false);
  Device::KeepAwake(true);
  co_await app::ServiceProvider::WaitForInitialization();
  if (updateGameCheck) co_await Until([this] { return !updateGameCheck->InProgress(); });
  co_await app::Config::WaitForInitialization();
  // Assigned and not appended, so a new try doesn't carry over the bundles of the last one.
  _additionalBundles = co_await StartBundles::GatherBeforeLobby();
  const int threshold = app::Config::Info().GetInt32(PRELOAD_SLOTS_TILL_LEVEL, 2);
  const Answer<app::IGetAvailableSlotsEx::Data> answer;
  availableSlotsInfo->GetAvailableSlots(answer.Success(), answer.Failure());
  const auto slots = co_await answer;
  // Without a list of slots the lobby still loads, with the bundles gathered so far.
  if (!slots) co_return;
  app::ServiceProvider::userServices->UpdateUserSlots(**slots);
  AddStarterSlots(**slots, threshold);
}

void LobbyLoader::AddStarterSlots(const app::AvailableSlotsData& slots, int levelThresholdForPreload) {
  const bool startsInSlot =
      app::CurrentProject() == app::ProjectType::VelmoraSlots && IsNewUser() && !_hasFailed;
  const auto bundles = framework::AssetBundleSceneManager::AssetBundleManager();
  for (const app::SlotAvailabilityInfo& slot : slots.slots) {
    const app::SlotInfo* const info = slot.Info();
    // With the default threshold of 2, slots of level 1 pass and those of level 2 don't.
    if (slot.level >= levelThresholdForPreload || slot.vipSlot || !slot.isAvailable || !info) continue;
    if (info->sceneName.empty() || info->bundleName.empty() || GetWorld().scenes.IsBuiltIn(info->sceneName))
      continue;
    if (!framework::AssetBundleManagerExtension::GetBundle(bundles, info->bundleName)) continue;
    // The first slot in the list that passes all the checks is taken, and the rest are not looked
    // at.
    if (startsInSlot) return GoTo(*info);
    _additionalBundles.push_back(info->bundleName);
  }
}

// The lobby is downloaded with the slot, for the way back, and goes on once the slot has opened.
void LobbyLoader::GoTo(const app::SlotInfo& slot) {
  // This and the next step need the lobby's names, so they come before the fields are given those
  // of the slot.
  if (auto* preloader = app::ServiceProvider::slotPreloader.Find())
    preloader->GetLoader(sceneName, bundleName).StartQuietly();
  _additionalBundles.push_back(bundleName);
  sceneName = slot.sceneName;
  bundleName = slot.bundleName;
  additive = false;
}

void LobbyLoader::OnBeforeLoadScene() {
  BaseSceneLoader::OnBeforeLoadScene();
  Device::KeepAwake(false);
  Post("lobbyLoader.loadLobby");
}

Task<> LobbyLoader::LoadSceneProgressCo() {
  ui::CrossfadeEffect::StartEffect(0.3, nullptr);
  co_await BaseSceneLoader::LoadSceneProgressCo();
}

void LobbyLoader::OnFailed() {
  // A failed load may never reach OnBeforeLoadScene, so the device is allowed to sleep here too;
  // Initialize keeps it awake again on the next try.
  Device::KeepAwake(false);
  _hasFailed = true;
  Run(TryAgain());
}

Task<> LobbyLoader::TryAgain() {
  co_await RealSeconds(3);
  // GoTo may have left a slot in these fields. The state is Idle since GiveUp, so StartLoadScene
  // accepts the call.
  sceneName = _lobby.sceneName;
  bundleName = _lobby.bundleName;
  additive = _lobby.additive;
  StartLoadScene();
}

}  // namespace lobby
