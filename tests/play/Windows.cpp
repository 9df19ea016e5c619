// Tries every window of the game as players might: they press whatever they can reach there, leave at once,
// and meet a server that is slow or fails. After each of these the game below has to be playable:
//
//   build/test/windows [--project NAME] [WINDOW... | PART/PARTS]
#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "CloseAll.h"
#include "Touch.h"
#include "app/services/Game.h"
#include "app/services/Projects.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/content/PlayScript.h"
#include "engine/picture/Camera.h"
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
    for (const auto& window : windows)
      script += "backend ok\nrest\nbackend " + trouble + "\ntry " + window + "\n";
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

// Nothing covers the game, or soon nothing will. Who was led away by a window comes back, which takes a sound
// server.
Task<> Rest(Arguments) {
  constexpr auto complaint = "The game below can't be played";
  co_await WaitFor(complaint, [] { return IsElsewhere() || CanSpin(); });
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
std::vector<Vector2> FindButtons() {
  const WindowManager& manager = WindowManager::Current();
  const auto isTop = [&](const ui::WindowClass& window) { return manager.IsWindowTop(window.type); };
  const auto top = std::ranges::find_if(ui::WindowClasses(), isTop);
  std::vector<Vector2> buttons;
  if (top == ui::WindowClasses().end()) return buttons;
  for (const auto& item : manager.GetWindow(top->type)->Owner().FindAll<TouchItem>())
    if (const auto pixel = WhereToTouch(*item)) buttons.push_back(*pixel);
  return buttons;
}

// The local server runs these at the fair alone, though the islands have them, too.
bool IsEventMissing(const ui::WindowClass& window) {
  constexpr std::string_view onlyAtTheFair[] = {"duel", "jackpotEvent"};
  return app::CurrentProject() != app::ProjectType::VelmoraSlots &&
         std::ranges::count(onlyAtTheFair, window.eventSwitch) > 0;
}

Task<> Try(Arguments arguments) {
  const auto found = std::ranges::find(ui::WindowClasses(), arguments.at(0), &ui::WindowClass::name);
  if (found == ui::WindowClasses().end()) throw std::invalid_argument("There is no such window");
  const ui::WindowClass window = *found;
  if (!app::IsInProject(window.where) || IsEventMissing(window)) co_return;
  co_await game::StartEventOf(window, tellServer);

  window.show();  // and somebody changes their mind
  for (int i = 0; i < 3; ++i) co_await NextFrame();
  co_await CloseAll();

  for (size_t button = 0, count = 1; button < count; ++button) {
    co_await Open(window);
    co_await Seconds(0.5);
    // What it tells first may take a moment.
    std::vector<Vector2> buttons;
    constexpr double patience = 5;
    co_await UntilOrAfter(patience, [&] { return !(buttons = FindButtons()).empty(); });
    count = buttons.size();
    if (count == 0) throw std::runtime_error("Nothing can be pressed there");
    if (button < count) co_await TouchAt(buttons[button]);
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
  do game::Game(options).Run(script);
  while (script.WantsRestart());
  if (!script.Error().empty()) std::fprintf(stderr, "%s\n", script.Error().c_str());
  return script.Error().empty() ? 0 : 1;
}
