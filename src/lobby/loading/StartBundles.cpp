/*
 * Collects the names of bundles to download in two lots. The first, for the time before the lobby,
 * joins what the registered finders answer with the project's windows and, for some players, the
 * promos. The second adds loading backgrounds, windows that were held back and promos; the
 * component in the lobby preloads it after a pause. Finders register themselves through static
 * EventBundles objects, so the list is filled before a lot is gathered.
 */
#include "StartBundles.h"

#include <algorithm>

#include "LoadingSceneBackController.h"
#include "LobbyLoader.h"
#include "app/connection/IServerConnection.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/services/Projects.h"
#include "app/slot_list/BundlePreloading.h"
#include "app/slot_list/SlotGameBundleMeta.h"
#include "engine/World.h"
#include "framework/bundles/BundleCategoriesManager.h"

namespace lobby {

REGISTER(LobbyDelayedBundlesLoader)

using namespace engine;
using app::ProjectType;
using framework::AssetBundleSceneManager;
using StartBundles::Names;

using Find = std::function<Task<Names>()>;
// The list is made on first use. Static objects of different .cpp files are built in no fixed
// order, so a plain global vector might not exist yet when the first EventBundles adds to it.
static std::vector<Find>& EventFinders() {
  static std::vector<Find> finders;
  return finders;
}
EventBundles::EventBundles(Find find) { EventFinders().push_back(std::move(find)); }

// What a game's windows begin with, and the celebrations of large wins.
static Names WindowPrefixes(ProjectType project) {
  if (project == ProjectType::VelmoraSlots) return {"windows/vx/", "windows/vx_cq/", "celebrations"};
  if (project == ProjectType::CobbletonSlots) return {"windows/cq/", "windows/vx_cq/"};
  if (project == ProjectType::DuskwaterSlots) return {"duskwaterslots/windows/", "celebrations"};
  // Without prefixes no bundle matches in AddWindows, so such a project gets no windows in the
  // first lot.
  return {};
}

// Duskwater's windows that a new player doesn't need at once.
static const Names laterWindows{
    "duskwaterslots/windows/dailybonus",       "duskwaterslots/windows/predictionswindow",
    "duskwaterslots/windows/y-rateus",         "duskwaterslots/windows/newslotwindow",
    "duskwaterslots/windows/wheel_of_fortune", "duskwaterslots/windows/videoads"};

static void AddWindows(Names& bundles, ProjectType project) {
  // Only new players of Duskwater have windows held back. For them
  // "duskwaterslots/windows/videoads" matches the prefix but is left out as one of laterWindows,
  // and GatherAfterLobby brings it. The names there have to be whole and exact, since they are
  // compared for equality and not as prefixes.
  const bool areSomeLater = project == ProjectType::DuskwaterSlots && LobbyLoader::IsNewUser();
  for (const auto& [name, bundle] : *AssetBundleSceneManager::AssetBundleManager()->AllBundles()) {
    const auto isBegin = [&name = name](const std::string& prefix) { return name.starts_with(prefix); };
    if (std::ranges::none_of(WindowPrefixes(project), isBegin)) continue;
    if (!areSomeLater || !std::ranges::count(laterWindows, name)) bundles.push_back(name);
  }
}

// The offers to the player.
static void AddPromos(Names& bundles) {
  const framework::BundleCategoriesManager categories(AssetBundleSceneManager::AssetBundleManager(),
                                                      app::SlotGameBundleMeta());
  for (const auto& bundle : categories.GetNotCachedBundlesForTypes({app::SlotGameBundleMeta::PROMO_BUNDLES}))
    bundles.push_back(bundle->BundleName());
}

// Both parameters are held by value: the coroutine goes on after its caller's loop has moved to
// the next finder, and the shared list has to live for as long as somebody may write to it. Names
// are appended in the order in which answers come.
static Task<> FindInto(std::shared_ptr<Names> bundles, Find find) {
  std::ranges::copy(co_await find(), std::back_inserter(*bundles));
}

// An event that can't be asked for adds nothing.
static Task<Names> FindEvents() {
  const auto found = std::make_shared<Names>();
  Tasks questions;
  std::vector<TaskHandle> handles;
  app::IServerConnection& connection = *app::ServiceProvider::serverConnection;
  // All finders are started between suspending and resuming. To resume inside the loop would let
  // the first questions leave without the rest.
  connection.SuspendCommandsWithSession();
  for (const Find& find : EventFinders()) handles.push_back(questions.Run(FindInto(found, find)));
  connection.ResumeCommandsWithSession();
  // The questions run side by side, so waiting for them in turn takes as long as the slowest:
  // answers after 1, 3 and 2 seconds are complete after 3, not 6.
  for (const TaskHandle& handle : handles) co_await handle;
  co_return *found;
}

Task<Names> StartBundles::GatherBeforeLobby() {
  // Both waits come first, because the finders belong to features and AddWindows reads the bundle
  // manager's list at once.
  co_await app::ServiceProvider::featureManagersContainer.WaitForInitialization();
  co_await AssetBundleSceneManager::WaitForInitialization();
  const ProjectType project = app::CurrentProject();
  Names bundles = co_await FindEvents();
  AddWindows(bundles, project);
  // New players, and all of Duskwater's, get their promos only with the second lot.
  if (project != ProjectType::DuskwaterSlots && !LobbyLoader::IsNewUser()) AddPromos(bundles);
  co_return bundles;
}

Task<Names> StartBundles::GatherAfterLobby() {
  Names bundles;
  co_await AssetBundleSceneManager::WaitForInitialization();
  if (const auto backs = LoadingSceneBackController::LoadingBacksConfig())
    for (const std::string& name : backs->allScreensNames)
      bundles.push_back(LoadingSceneBackController::GetBundleName(name));
  // Added for each player of Duskwater, new or not; GatherAfterLobby doesn't ask which windows the
  // first lot held.
  if (app::CurrentProject() == ProjectType::DuskwaterSlots)
    std::ranges::copy(laterWindows, std::back_inserter(bundles));
  AddPromos(bundles);
  co_return bundles;
}

Task<> LobbyDelayedBundlesLoader::Load() {
  co_await Seconds(pauseBeforeStartLoading);
  const Names bundles = co_await StartBundles::GatherAfterLobby();
  const auto manager = AssetBundleSceneManager::AssetBundleManager();
  // A name that the bundle manager doesn't have is skipped. The names in laterWindows are fixed in
  // the code and needn't exist in the current list.
  for (const std::string& name : bundles)
    if (framework::AssetBundleManagerExtension::GetBundle(manager, name))
      app::BundlePreloading::Preload(name);
}

}  // namespace lobby
