/*
 * Holds what concerns the whole game: its restart, questions about platform and social network,
 * and frame rate reports. A restart goes in two steps: ResetGame raises OnResetBegin right away,
 * and about a second later the Reset task raises OnReset, loads the first built-in scene and
 * clears connections and services. State is kept per world.
 */
#include "GlobalComponents.h"

#include "ISlotGameInterface.h"
#include "app/accounts/ISocialNetworkManager.h"
#include "app/connection/NetworkTransportSwitcher.h"
#include "app/reports/CrashDetector.h"
#include "app/reports/FPSAnalyticsTracker.h"
#include "engine/SceneObject.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/backend/BackEndRequest.h"
#include "framework/backend/NetworkService.h"
#include "framework/device/FPSInfo.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/values/StringConverter.h"

namespace app {

using namespace engine;
using framework::CoroutineHelper;
using framework::NetworkService;

namespace {

struct ResetState {
  Event<> begin;
  Event<> reset;
  TaskHandle task;
};

}  // namespace

static const PerWorld<ResetState> state;
static const PerWorld<bool> reflectsDuskwaterSlotsAsCobbleton;

void GlobalComponents::ForceInit() { ServiceProvider::Initialize(); }

Event<>& GlobalComponents::OnResetBegin() { return state->begin; }
Event<>& GlobalComponents::OnReset() { return state->reset; }

// At the end of a frame: what runs in the old scene never misses the services that it uses, nor does what
// ends with it.
static Task<> Reset() {
  // Gives listeners of OnResetBegin time before anything is torn down.
  co_await Seconds(1);
  co_await EndOfFrame();
  World& world = World::Current();
  if (NetworkService::IsInitialized()) NetworkService::ResetSessionIdentifier();
  // Listeners can still use the services here, since those are reset last.
  world.Raise(state->reset);
  // Load leaves the old scenes in place until the frame ends, so they are switched off now.
  for (SceneObject* scene : world.scenes.Loaded()) scene->SetActive(false);
  world.scenes.Load(world.scenes.builtIn.at(0));
  framework::BackEndRequest::Reset();
  NetworkTransportSwitcher::Reset();
  ServiceProvider::Reset();
}

void GlobalComponents::ResetGame() {
  // One restart at a time: further calls are ignored until the task is done.
  if (state->task.IsRunning()) return;
  // Started before the event is raised, so a listener that calls ResetGame again doesn't start a
  // second one.
  state->task = CoroutineHelper::Start(Reset());
  World::Current().Raise(state->begin);
}

// Returns a reference, so callers set the flag through it as well as read it.
bool& GlobalComponents::ReflectDuskwaterSlotsAsCobbleton() { return *reflectsDuskwaterSlotsAsCobbleton; }

static bool IsDefaultNetwork(SocialNetworkNames name) {
  const auto* networks = ServiceProvider::socialNetworkManager.Find();
  // False as well while no social network manager is found.
  return networks && networks->DefaultNetworkName() == name;
}
bool GlobalComponents::IsFB() { return IsDefaultNetwork(SocialNetworkNames::FB); }
bool GlobalComponents::IsVk() { return IsDefaultNetwork(SocialNetworkNames::VK); }

bool GlobalComponents::IsAndroid() { return Device::Facts().platform == Platform::Android; }

// Of "Android OS 13 / API-33".
int GlobalComponents::AndroidVersion() {
  if (!IsAndroid()) return 0;
  const std::string& system = Device::Facts().system;
  constexpr size_t prefix = std::string_view("Android OS ").size();
  // In the example the prefix has 11 characters and the slash is at 14, so 14 - 1 - 11 = 2
  // characters are taken: "13". The 1 is for the space before the slash.
  return framework::StringConverter::ToInt32(system.substr(prefix, system.find('/') - 1 - prefix));
}

static Task<> TrackFPS(std::string scene, std::string tag, double waitSeconds) {
  namespace FPSInfo = framework::FPSInfo;
  co_await RealSeconds(waitSeconds);
  co_await Until(FPSInfo::IsFulfilled);
  // The game may have been reset during the waits; the report is then dropped.
  if (!ServiceProvider::IsInitialized()) co_return;
  const FPSReport report{scene, tag, FPSInfo::Min(), FPSInfo::Max(), FPSInfo::Avg(), FPSInfo::Median()};
  if (const auto* game = ServiceProvider::slotGameInterface.Find())
    if (auto* tracker = game->Find<IFPSAnalyticsTracker>()) tracker->TrackFPS(report);
}

void GlobalComponents::TrackFPSForCurrentScene(const std::string& tag, double waitSeconds) {
  // The scene's name is taken now, so the report names the scene where the measuring was asked
  // for, even if another is active by the time it is sent.
  CoroutineHelper::Start(TrackFPS(World::Current().scenes.Active().name, tag, waitSeconds));
}

void GlobalComponents::UpdateCrashLogInfo() { CrashDetector::UpdateInfo(); }

}  // namespace app
