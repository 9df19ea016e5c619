// Tries every window of the game as players might: they turn the phone, press whatever they can reach there,
// leave at once, and meet a server that is slow or fails. After each of these the game below has to be
// playable:
//
//   build/play/windows [--project NAME] [WINDOW... | PART/PARTS]
#include <algorithm>
#include <cstdio>
#include <map>
#include <stdexcept>

#include "CloseAll.h"
#include "Touch.h"
#include "app/services/Game.h"
#include "app/services/Projects.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/content/PlayScript.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ClipArea.h"
#include "engine/touch/Collider.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"
#include "game/FreshFolder.h"
#include "game/Game.h"
#include "game/LocalBackend.h"
#include "game/Showcase.h"
#include "ui/windows/BaseWindow.h"
#include "ui/windows/WindowClasses.h"
#include "ui/windows/WindowManager.h"

using namespace engine;
using play::CloseAll;
using play::TouchAt;
using play::WhereToTouch;
using Arguments = PlayScript::Arguments;
using ui::WindowManager;

namespace {

PlayScript::Word tellServer;

// By somebody who has seen the VIP room, for that has windows, too.
std::string WriteScript(const Arguments& windows) {
  std::string script = "backend set level 10\nbackend set vipRoom {\"isOpen\":true}\nrest\ncomplete\n";
  for (const std::string trouble : {"ok", "delay * 3", "fail * 500"}) {
    if (trouble.starts_with("fail")) script += "allow /fatalError|Switched to fail|connection/\n";
    for (const auto& window : windows) {
      script += "backend ok\nrest\n";
      if (trouble == "ok") script += "turn " + window + "\n";
      script += "backend " + trouble + "\ntry " + window + "\n";
    }
  }
  return script + "backend ok\nrest\n";
}

template <class Condition>
Task<> WaitFor(std::string what, Condition condition) {
  const World& world = World::Current();
  for (const double end = world.Now().real + 60; !condition(); co_await NextFrame())
    if (world.Now().real > end) throw std::runtime_error(what);
}

Task<> Open(ui::WindowClass window) {
  window.show();
  co_await WaitFor("It doesn't open", [&] { return WindowManager::Current().IsWindowTop(window.type); });
}

// In a lobby, another slot or the scene of an event.
bool IsElsewhere() {
  const std::string& scene = World::Current().scenes.Active().name;
  return scene != "Starter" && scene != "Start" && scene != "Loading";
}

bool CanSpin() {
  const SceneObject* button = World::Current().Root().FindNamed("SpinButton");
  return button && button->Get<TouchItem>() && WhereToTouch(*button->Get<TouchItem>());
}

// Nothing covers the game, or soon nothing will. Duels announce themselves to who rests in a slot. Who was
// led away by a window comes back, which takes a sound server.
Task<> Rest(Arguments) {
  constexpr auto complaint = "The game below can't be played";
  const auto canGoOn = [] { return IsElsewhere() || CanSpin(); };
  co_await UntilOrAfter(5, canGoOn);
  if (!canGoOn()) co_await CloseAll();
  co_await WaitFor(complaint, canGoOn);
  if (!IsElsewhere()) co_return;
  co_await tellServer({"ok"});
  co_await WaitFor(complaint, [] { return WindowManager::Current().CanOpenWindows(); });
  app::Game::LoadSlotScene("Starter", "starter", nullptr);
  co_await WaitFor(complaint, [] { return !IsElsewhere() && WindowManager::Current().CanOpenWindows(); });
  co_await Seconds(2);  // events may open their windows with a new scene
  co_await CloseAll();
  co_await WaitFor(complaint, CanSpin);
}

// Whoever builds a window tells how it is opened for a trial.
Task<> ExpectAllWindowsKnown(Arguments) {
  for (const auto& name : NamesOfTypes())
    for (const TypeInfo* type : FindTypesNamed(name)) {
      const auto made = type->make ? type->make() : nullptr;
      if (!dynamic_cast<ui::BaseWindow*>(made.get()) || std::string_view(name).ends_with("Proxy")) continue;
      if (!std::ranges::count(ui::WindowClasses(), name, &ui::WindowClass::name))
        throw std::runtime_error(std::string(name) + " needs REGISTER_WINDOW");
    }
  co_return;
}

// In the window on top: one may open another over itself, such as a game that waits.
std::vector<Ref<TouchItem>> FindButtons() {
  const WindowManager& manager = WindowManager::Current();
  const auto isTop = [&](const ui::WindowClass& window) { return manager.IsWindowTop(window.type); };
  const auto top = std::ranges::find_if(ui::WindowClasses(), isTop);
  if (top == ui::WindowClasses().end()) return {};
  auto buttons = manager.GetWindow(top->type)->Owner().FindAll<TouchItem>();
  std::erase_if(buttons, [](const auto& button) { return !WhereToTouch(*button); });
  return buttons;
}

// The local server runs these at the fair alone, though the islands have them, too.
bool IsEventMissing(const ui::WindowClass& window) {
  constexpr std::string_view onlyAtTheFair[] = {"duel", "jackpotEvent"};
  return app::CurrentProject() != app::ProjectType::VelmoraSlots &&
         std::ranges::count(onlyAtTheFair, window.eventSwitch) > 0;
}

// None that this game hasn't.
std::optional<ui::WindowClass> FindWindow(const std::string& name) {
  const auto found = std::ranges::find(ui::WindowClasses(), name, &ui::WindowClass::name);
  if (found == ui::WindowClasses().end()) throw std::invalid_argument("There is no such window");
  if (!app::IsInProject(found->where) || IsEventMissing(*found)) return {};
  return *found;
}

// What the window tells first may take a moment.
Task<std::vector<Ref<TouchItem>>> OpenAndFindButtons(ui::WindowClass window) {
  co_await Open(window);
  co_await Seconds(0.5);
  std::vector<Ref<TouchItem>> buttons;
  constexpr double patience = 5;
  co_await UntilOrAfter(patience, [&] { return !(buttons = FindButtons()).empty(); });
  if (buttons.empty()) throw std::runtime_error("Nothing can be pressed there");
  co_return buttons;
}

// Shields whatever lies behind the window. Its middle may be covered.
bool IsGround(const SceneObject& object) {
  const Rect view = Camera::Showing(World::Current(), object.layer)->View();
  const Rect area = object.Get<Collider>()->Bounds();
  return area.Contains(view.min) && area.Contains(view.max);
}

// Buttons of one name in a list, or in another row that moves, count as one: those of other rows can be
// reached, too.
using ListAndName = std::pair<const SceneObject*, std::string>;

// With the path of each.
std::map<ListAndName, std::string> FindWhatCanBePressed() {
  std::map<ListAndName, std::string> found;
  for (const auto& button : FindButtons()) {
    const SceneObject& object = button->Owner();
    const auto list = object.FindAbove<ClipArea>();
    if (!IsGround(object)) found[{list ? &list->Owner() : &object, object.name}] = object.Path();
  }
  return found;
}

// What can be pressed while the phone lies on its side still can when it is upright, and once it is turned back.
Task<> Turn(Arguments arguments) {
  const auto window = FindWindow(arguments.at(0));
  if (!window) co_return;
  co_await game::StartEventOf(*window, tellServer);
  co_await OpenAndFindButtons(*window);
  const auto before = FindWhatCanBePressed();
  World& world = World::Current();
  const Vector2 wide = world.screen, upright{wide.y, wide.x};
  for (const Vector2 screen : {upright, wide}) {
    world.Post([&world, screen] { world.screen = screen; });
    co_await Seconds(0.2);
    for (const auto& [button, path] : before) {
      const auto isThere = [&] { return FindWhatCanBePressed().contains(button); };
      co_await UntilOrAfter(1, isThere);
      if (!isThere())
        throw std::runtime_error(path + " can't be pressed " +
                                 (screen == upright ? "upright" : "once the phone is turned back"));
    }
  }
  co_await CloseAll();
  co_await Rest({});
}

Task<> Try(Arguments arguments) {
  const auto found = FindWindow(arguments.at(0));
  if (!found) co_return;
  const ui::WindowClass window = *found;
  co_await game::StartEventOf(window, tellServer);

  window.show();  // and somebody changes their mind
  for (int i = 0; i < 3; ++i) co_await NextFrame();
  co_await CloseAll();

  for (size_t button = 0, count = 1; button < count; ++button) {
    const auto buttons = co_await OpenAndFindButtons(window);
    count = buttons.size();
    const auto place = button < count ? WhereToTouch(*buttons[button]) : std::nullopt;
    if (place) co_await TouchAt(*place);
    co_await Seconds(1);
    co_await CloseAll();
    co_await Rest({});
  }
}

}  // namespace

int main(int count, char** arguments) {
  game::Options options;
  if (count > 2 && arguments[1] == std::string_view("--project")) {
    options.project = arguments[2];
    count -= 2;
    arguments += 2;
  }
  Arguments windows(arguments + 1, arguments + count);
  // "2/6" is every sixth of them, from the second on.
  int part = 1, parts = 1;
  if (windows.size() == 1 && std::sscanf(windows[0].c_str(), "%d/%d", &part, &parts) == 2) windows.clear();
  if (windows.empty())
    for (size_t i = size_t(part - 1); i < ui::WindowClasses().size(); i += size_t(parts))
      windows.push_back(ui::WindowClasses()[i].name);
  const game::FreshFolder folder;
  options.headless = true;
  options.seed = 1;
  options.folder = folder.path;
  const game::LocalBackend backend(options);
  options.server = backend.Url();
  PlayScript script(WriteScript(windows));
  tellServer = game::BackendWord(backend.Url());
  script.AddWord("backend", tellServer);
  script.AddWord("complete", ExpectAllWindowsKnown);
  script.AddWord("rest", Rest);
  script.AddWord("try", Try);
  script.AddWord("turn", Turn);
  do game::Game(options).Run(script);
  while (script.WantsRestart());
  if (!script.Error().empty()) std::fprintf(stderr, "%s\n", script.Error().c_str());
  return script.Error().empty() ? 0 : 1;
}
