/*
 * Opens one component by its class name, with the player and the server brought into a fitting
 * state. ShowClass looks up the type and takes one of two ways: a known window opens over the
 * running game, and anything else gets a scene source of its own, which Fill builds when that
 * scene is loaded. Both ways run on as coroutines that first wait until windows can open. Prepare
 * then raises the level and starts the event through the server's switches, unless no event
 * belongs to the class or it is a tool.
 */
#include "Showcase.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "LocalBackend.h"
#include "app/player/User.h"
#include "engine/World.h"
#include "engine/content/ContentValue.h"
#include "engine/content/Wireframe.h"
#include "engine/picture/Camera.h"
#include "events/kit/EventView.h"
#include "framework/device/Platform.h"
#include "framework/frame/CoroutineHelper.h"
#include "ui/PieceOfBundle.h"
#include "ui/windows/WindowManager.h"

namespace game {

using namespace engine;
using framework::CoroutineHelper;

static void AskForEvents() { app::ServiceProvider::featureManagersContainer->RequestNewState(); }

// Does nothing for a window without an event switch. The switch changes only the server, so the
// game has to ask for the new state; the second at the end gives the answer time, but nothing
// checks that it has come.
Task<> StartEventOf(ui::WindowClass window, PlayScript::Word tellServer) {
  if (window.eventSwitch.empty()) co_return;
  co_await tellServer({"set", "events." + window.eventSwitch, "86400"});
  AskForEvents();
  co_await Seconds(1);
}

// Whoever has played for a while meets all events.
static Task<> GiveLevel(PlayScript::Word tellServer) {
  constexpr int enough = 10;
  // The level is only raised: a player at 12 keeps it, one at 3 gets 10.
  if (app::User::UserData()->level >= enough) co_return;
  co_await tellServer({"set", "level", std::to_string(enough)});
  // Awaited before the events are asked for, so that the game knows the new level by then.
  co_await app::ServiceProvider::userServices->RefreshUserData();
  AskForEvents();
  co_await Seconds(1);
}

// Once the game has reached its first place to play.
static Until UntilReady() {
  return Until([] { return ui::WindowManager::Current().CanOpenWindows(); });
}

// Another server than the local one may refuse.
static Task<> Prepare(ui::WindowClass window, std::string server) {
  if (window.eventSwitch.empty()) co_return;
  // The level goes first, so that the event is started for a player who already has it.
  co_await CoroutineHelper::Start(GiveLevel(BackendWord(server)));
  co_await CoroutineHelper::Start(StartEventOf(window, BackendWord(server)));
}

// Takes copies, not references, because the coroutine goes on after ShowClass has returned.
static Task<> ShowWindow(ui::WindowClass window, std::string server) {
  co_await UntilReady();
  co_await Prepare(window, server);
  window.show();
}

// --- All that is no window

// A component is named with its namespace only where two share a name.
static bool HasComponent(const ContentValue& object, std::string_view type) {
  // A member matches if its name is the whole type name or the end of it right after a colon. For
  // game::ReelsShowcase, both ReelsShowcase and the full name match, but Showcase doesn't, as an s
  // stands before it.
  return std::ranges::any_of(object.items, [&](const ContentValue& member) {
    return type.ends_with(member.name) &&
           (type.size() == member.name.size() || type[type.size() - member.name.size() - 1] == ':');
  });
}

// Its root has a component of the class.
static std::string FindTemplateOf(const TypeInfo& type, const Content& content) {
  constexpr std::string_view folder = "templates/", ending = ".json";
  for (const auto& path : content.Paths()) {
    if (!path.starts_with(folder) || !path.ends_with(ending)) continue;
    const auto text = content.Read(path);
    // The text search spares parsing files that can't match. Parsing then makes sure that the name
    // is a component of the root and not just a word deeper in the file. The first match wins.
    if (text->contains(ShortName(type.name)) && HasComponent(ContentValue::Parse(*text), type.name))
      return path.substr(folder.size(), path.size() - folder.size() - ending.size());
  }
  return {};
}

// "giveaway:coingiveawaybanner"; empty where none has it.
static std::string FindInBundles(const TypeInfo& type) {
  const std::filesystem::path bundles = "content/bundles";
  // The path is relative to the working directory; the iterator throws if the folder isn't there.
  for (const auto& file : std::filesystem::recursive_directory_iterator(bundles)) {
    if (file.path().filename() != "bundle.json") continue;
    const auto folder = file.path().parent_path();
    const std::string found = FindTemplateOf(type, *OpenFolder(folder.string()));
    if (!found.empty()) return folder.lexically_relative(bundles).string() + ":" + found;
  }
  return {};
}

// The event that has looks in this bundle.
static events::TimedEvent* FindEvent(std::string_view bundle) {
  for (events::TimedEvent* event : events::TimedEvent::All()) {
    const events::EventNames& names = event->names;
    // Only a running event counts. The colon is part of the comparison, so that a bundle "duel"
    // doesn't match a look in "duel2:window".
    for (const auto* look :
         {&names.window, &names.upperBanner, &names.lowerBanner, &names.leftCorner, &names.rightCorner,
          &names.slotButton, &names.hint, &names.bankBanner, &names.smallBankBanner})
      if (event->Running() && event->PathOf(*look).starts_with(std::string(bundle) + ":")) return event;
  }
  return nullptr;
}

static Task<> AddPiece(Ref<SceneObject> scene, std::string path) {
  // If the piece can't be had, the scene keeps only its camera.
  const auto piece = co_await ui::LoadPiece(scene, path);
  if (!piece) co_return;
  piece->SetActive(true);
  // The part before the colon is the bundle: "giveaway:coingiveawaybanner" gives "giveaway".
  // Without a running event for it, the piece stays as its template made it.
  events::TimedEvent* const event = FindEvent(path.substr(0, path.find(':')));
  const auto view = piece->Get<events::IEventView>();
  if (view && event) view->Show(*event);
}

static void Fill(SceneObject& scene, const TypeInfo& type) {
  scene.AddChild("Camera").Add<Camera>();
  Assets& assets = scene.GetWorld().assets;
  // The app's templates come first, as they can be cloned at once, while a piece from a bundle
  // arrives later, in a coroutine.
  if (const std::string name = FindTemplateOf(type, *assets.Mounted("")); !name.empty()) {
    assets.Find<SceneObject>(name)->Clone(scene).SetActive(true);
  } else if (const std::string path = FindInBundles(type); !path.empty()) {
    CoroutineHelper::Start(AddPiece(&scene, path));
  } else {
    SceneObject& object = scene.AddChild(std::string(ShortName(type.name)));
    // Kept inactive while the wireframe is made, so that the object becomes active only when it is
    // complete.
    object.SetActive(false);
    MakeWireframe(type, object);
    object.SetActive(true);
  }
}

static std::string_view NamespaceOf(const TypeInfo& type) {
  // Cuts at the last colon, so events::garden::Plant gives "events::garden:". The colon left over
  // doesn't matter, as both sides of the comparison are cut the same way. A name without a colon
  // is returned whole.
  return std::string_view(type.name).substr(0, type.name.rfind(':'));
}

// A feature's windows tell which event it is.
static ui::WindowClass FindWindowBeside(const TypeInfo& type) {
  // The first window with an event switch in the same namespace decides. If there is none, the
  // empty result makes Prepare do nothing.
  for (const ui::WindowClass& window : ui::WindowClasses())
    for (const TypeInfo* each : FindTypesNamed(window.name))
      if (!window.eventSwitch.empty() && NamespaceOf(*each) == NamespaceOf(type)) return window;
  return {};
}

// Testers' tools prepare by themselves what they need.
static bool IsTool(const TypeInfo& type) { return type.name.starts_with("debug::"); }

static Task<> ShowScene(std::string scene, const TypeInfo* type, std::string server) {
  co_await UntilReady();
  if (!IsTool(*type)) co_await Prepare(FindWindowBeside(*type), server);
  World::Current().scenes.Load(scene);
}

void ShowClass(World& world, const std::string& name, const std::string& server) {
  const auto types = FindTypesNamed(name);
  // A type without make can't be created, so it is refused like an unknown name. If several types
  // share the name, the first one is shown.
  if (types.empty() || !types.front()->make) throw std::invalid_argument("There is no component " + name);
  const TypeInfo& type = *types.front();
  if (IsTool(type) && !framework::Platform::IsDebug())
    throw std::invalid_argument(name + " is for testers: add --tester");
  const auto& windows = ui::WindowClasses();
  if (const auto window = std::ranges::find(windows, name, &ui::WindowClass::name); window != windows.end()) {
    CoroutineHelper::Start(ShowWindow(*window, server));
    return;
  }
  const std::string scene = "Showcase " + name;
  // Has to be in place before ShowScene loads the scene by this name. The source outlives this
  // call, so it copies the name; its reference is to the TypeInfo itself, not to the local list.
  // For other names it returns an empty Fill.
  world.scenes.sources.push_back([&type, scene](std::string_view asked) -> Scenes::Fill {
    if (asked != scene) return {};
    return [&type](SceneObject& empty) { Fill(empty, type); };
  });
  CoroutineHelper::Start(ShowScene(scene, &type, server));
}

}  // namespace game
