// Chooses each entry of the testers' menu, in the lobby and in a slot. None may lead to an error in the log,
// and each has to do something: the game logs, asks the server or looks otherwise after it.
//
//   build/play/testers_menu PROJECT [SLOT... | few]
//
// "few" takes the first and the last of each list.
#include <algorithm>
#include <cstdio>
#include <map>
#include <regex>
#include <set>
#include <stdexcept>

#include "CloseAll.h"
#include "Slots.h"
#include "app/services/Game.h"
#include "app/services/Projects.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "debug/OfflineServer.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/content/PlayScript.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioOutput.h"
#include "engine/video/VideoAnimation.h"
#include "framework/analytics/TrackGameEvent.h"
#include "framework/debug_menu/DebugMenuWindow.h"
#include "game/FreshFolder.h"
#include "game/Game.h"
#include "game/LocalBackend.h"
#include "game/Taught.h"
#include "slot_machine/machine/SlotMachineDriver.h"

using namespace engine;
using Arguments = PlayScript::Arguments;
using framework::DebugMenuWindow;
using ui::WindowManager;

namespace {

bool takesFew = false;
// A set, so the same complaint is told once. Anything in it makes the program return 1.
std::set<std::string> problems;
// Filled by TryAllIn for the place it is at, and ignored by Try for each entry there.
std::set<std::string> restless;  // signs that change by themselves

// What testers are told who ask for something that isn't there.
constexpr std::string_view answers[] = {"SpinButton component not found", "Wrong win sectors count"};

// --- What can be noticed

// What the game looks like and what it has said and asked so far, by names.
using Signs = std::map<std::string, std::string>;

// Lets lines that differ by a count or an id share one sign: "Loaded 12 of 30" becomes "Loaded 0
// of 0".
std::string WithoutNumbers(const std::string& text) {
  static const std::regex number("[0-9]+");
  return std::regex_replace(text, number, "0");
}

// What the game has said and asked since it was followed.
struct Heard {
  // Each value grows by a "+" whenever its sign occurs. After the third time it is "+++", so
  // Compare also notices what had been said before.
  Signs said;
  std::string errors;
  // Holds the connection that Follow makes to the log.
  Connection log;
} heard;

// Hears each command, whoever answers it.
struct Listener : debug::OfflineServer {
  bool Answer(std::string_view command, const framework::Json& args,
              const app::IServerConnection::OnRequest& onRequest,
              const app::IServerConnection::OnError& onError) override {
    heard.said["Command " + std::string(command)] += "+";
    return OfflineServer::Answer(command, args, onRequest, onError);
  }
};

struct Statistics : Object, framework::IGameEventsTracker {
  void LogEvent(const std::string& name, const framework::IParcel& /*parameters*/) override {
    heard.said["Event " + name] += "+";
  }
} statistics;

struct Ears : AudioOutput {
  // Counts the sound and gives back none.
  std::unique_ptr<Sound> Start(const AudioClip&, float, float, bool) override {
    heard.said["Sound"] += "+";
    return nullptr;
  }
  void Pause(bool) override {}
  bool IsLost() const override { return false; }
};

// Called by the word "try" for the world that runs then. Signs from earlier places stay in
// heard.said, which does no harm, as Try compares two looks and not totals.
void Follow(World& world) {
  heard.log = world.log.Written.Connect([](const Log::Line& line) {
    heard.said["Line " + WithoutNumbers(line.message)] += "+";
    if (line.level != Log::Level::Log && line.level != Log::Level::Warning)
      heard.errors += line.message + "\n";
  });
  app::IOfflineServer::SetCurrent(std::make_shared<Listener>());
  framework::TrackGameEvent::AddTracker(&statistics, false);
  AudioListener::SetOutput(std::make_unique<Ears>());
}

// An inactive object leaves no sign, nor do its children, so showing or hiding something adds or
// removes keys. Siblings of one name share a path, and their signs are strung together in the
// order of the children.
void Look(const SceneObject& object, const std::string& path, Signs& signs) {
  if (!object.IsActive()) return;
  const Transform& place = object.transform;
  std::string& sign = signs[path];
  // At position (1, 2) with scale (1, 1) this adds "5.000000".
  sign += std::to_string(place.Position().x + place.Position().y + place.Scale().x + place.Scale().y);
  if (const auto text = object.Get<TextMesh>()) sign += text->Text();
  for (const SceneObject* child : object.Children()) Look(*child, path + "/" + child->name, signs);
}

// Starts from a copy of what was heard and adds what is seen. Paths of objects are empty or begin
// with "/", so they can't meet keys such as "Time" or "Event ...".
Signs Notice() {
  World& world = World::Current();
  Signs signs = heard.said;
  signs["Time"] = std::to_string(world.timeScale);
  signs["Frames"] = std::to_string(world.frameRate);
  Look(world.Root(), "", signs);
  return signs;
}

// Needs both loops: the first finds what has changed or gone, the second what is new. From {A: 1,
// B: 1} to {A: 2, C: 1} it gives A, B and C.
std::set<std::string> Compare(const Signs& before, const Signs& after) {
  std::set<std::string> changed;
  for (const auto& [name, sign] : before)
    if (const auto same = after.find(name); same == after.end() || same->second != sign) changed.insert(name);
  for (const auto& [name, sign] : after)
    if (!before.contains(name)) changed.insert(name);
  return changed;
}

// What changes by itself meanwhile.
Task<std::set<std::string>> Watch(double seconds) {
  std::set<std::string> changed;
  Signs before = Notice();
  for (const double end = World::Current().Now().real + seconds; World::Current().Now().real < end;) {
    co_await RealSeconds(0.1);
    Signs now = Notice();
    // Each look is compared with the one before and not with the first, so a sign that changes and
    // returns to its old value is caught too.
    changed.merge(Compare(before, now));
    before = std::move(now);
  }
  co_return changed;
}

// --- Places

struct Place {
  // For a slot, isSlot makes IsCalm ask for a machine that is ready as well; the lobby has none to
  // wait for.
  std::string scene, bundle;
  bool isSlot = false;
};

Ref<slot_machine::SlotMachineDriver> Machine() {
  return World::Current().Root().Find<slot_machine::SlotMachineDriver>();
}
Ref<DebugMenuWindow> Menu() { return World::Current().Root().Find<DebugMenuWindow>(); }

// Besides the scene and its windows, the testers' menu has to be there, since ListEntries uses it
// without asking.
bool IsCalm(const Place& place) {
  const WindowManager& windows = WindowManager::Current();
  if (World::Current().scenes.Active().name != place.scene || !Menu()) return false;
  if (!windows.CanOpenWindows() || windows.IsAnyWindowOpened() || windows.WillOpenAnyWindow()) return false;
  const auto machine = Machine();
  return !place.isSlot || (machine && machine->IsReady());
}

// Half a second without anything going on.
Task<bool> CalmsDown(Place place, double patience) {
  const World& world = World::Current();
  // Moves on with each frame that isn't calm, so the half second has to be unbroken. With a
  // patience of 3, a disturbance at 2.7 seconds leaves too little time, and the answer is false.
  double calmSince = world.Now().real;
  for (const double end = calmSince + patience; world.Now().real < end; co_await NextFrame()) {
    if (!IsCalm(place)) calmSince = world.Now().real;
    if (world.Now().real > calmSince + 0.5) co_return true;
    play::TakeOfferedBet();
    // A slot of the games with quests waits for the tester's choice.
    if (const auto menu = Menu(); menu && menu->IsOpen()) menu->Choose("NoQuest/NoQuest");
  }
  co_return false;
}

// Entries lead to other scenes, start the game anew, or let the reels turn for ever: then the scene is opened
// anew.
Task<> GoTo(Place place) {
  // An entry may have started a video. After 60 seconds the way back is tried even if it still
  // plays.
  const auto isVideoOver = [] { return !World::Current().Root().Find<VideoAnimation>(); };
  co_await UntilOrAfter(60, isVideoOver);
  // The first attempt is short, as the place may be the right one already. Each later one follows
  // a loading of the scene and gets 30 seconds.
  for (int attempt = 0; attempt < 5; ++attempt) {
    co_await play::CloseAll();
    // Try leaves another speed behind, and an entry may have set its own.
    World::Current().timeScale = 1;
    if (co_await CalmsDown(place, attempt == 0 ? 3 : 30)) co_return;
    co_await UntilOrAfter(60, [] { return WindowManager::Current().CanOpenWindows(); });
    app::Game::LoadSlotScene(place.scene, place.bundle, nullptr);
    co_await Seconds(1);
  }
  throw std::runtime_error("There is no way back to " + place.scene);
}

// --- Entries

using Entries = std::map<std::string, framework::DebugMenuItemHold>;

// The first of a name keeps it, the next ones become "Name[2]", "Name[3]" and so on.
std::string Numbered(const std::string& name, int number) {
  return number == 1 ? name : name + "[" + std::to_string(number) + "]";
}

// By their ways through the menu; those of one name are numbered.
void List(const DebugMenuWindow::Item& menu, const std::string& path, Entries& entries) {
  // Counts categories too, as the first and the last are meant among all items of this list.
  size_t place = 0;
  for (const auto& item : menu.subItems) {
    // Matters for "few" alone, and not in the topmost menu, whose entries are all taken. Of five
    // entries in a category the first and the fifth remain. Categories are entered wherever they
    // stand.
    const bool isFirstOrLast = ++place == 1 || place == menu.subItems.size();
    if (item->IsCategory())
      List(*item, path + item->name + "/", entries);
    else if (!takesFew || !menu.parent || isFirstOrLast)
      for (int number = 1; !entries.emplace(Numbered(path + item->name, number), item->item).second;)
        ++number;
  }
}

// As the lists are at the moment.
Entries ListEntries() {
  const auto menu = Menu();
  menu->OpenMenu();
  menu->Close();
  // The active menu may be a category. List has to begin at the top, or the paths would lack their
  // beginnings and the same entry could pass for a new one.
  const DebugMenuWindow::Item* root = &menu->ActiveMenu();
  while (root->parent) root = root->parent;
  Entries entries;
  List(*root, "", entries);
  return entries;
}

// Judges an entry by two looks, one before it acts and one after. What moved without it is left
// out, so that an animation isn't taken for its effect.
Task<> Try(std::string path, framework::DebugMenuItemHold entry) {
  std::printf("%s\n", path.c_str());
  std::fflush(stdout);
  // Read now, because the entry may be gone with its scene by the time the errors are judged.
  const std::string caption = entry.Get()->Caption();
  World& world = World::Current();
  co_await RealSeconds(0.1);  // the menu has closed
  // So that each speed is a change.
  world.timeScale = 1.1;
  world.frameRate = 61;
  // Taken after the speeds are set, or those would count as changes of the entry.
  std::set<std::string> ignored = co_await Watch(0.4);
  ignored.insert(restless.begin(), restless.end());
  // From here on everything counts for the entry, so the look is fresh and the errors of earlier
  // ones are dropped.
  const Signs before = Notice();
  heard.errors.clear();
  auto* const action = entry.Get<framework::IDebugMenuItemAction>();
  if (!action) co_return void(problems.insert(path + " is gone with its scene"));
  world.Guard([&] { action->Act(); });

  bool isNoticed = false;
  // Looks every 0.2 seconds for up to 6, and stops at the first change that isn't ignored.
  for (const double end = world.Now().real + 6; !isNoticed && world.Now().real < end;) {
    co_await RealSeconds(0.2);
    // True as soon as one changed sign isn't among the ignored. If {"/Reels", "Sound"} changed and
    // "/Reels" is ignored, "Sound" is enough. No change at all counts as included, thus as nothing
    // noticed. Both sets are sorted, as includes demands.
    isNoticed = !std::ranges::includes(ignored, Compare(before, Notice()));
  }
  if (!isNoticed) problems.insert(path + " does nothing");
  // An error may come later than the first change.
  co_await RealSeconds(1);
  // Some are there to log an error.
  const auto isHeard = [](std::string_view error) { return heard.errors.starts_with(error); };
  if (!heard.errors.empty() && !isHeard(caption) && std::ranges::none_of(answers, isHeard))
    problems.insert(path + " logs " + heard.errors);
}

// Tries one entry in each round and lists them anew for the next, since an entry may have replaced
// the scene and with it the menu. Entries that turn up on the way are tried as well.
Task<> TryAllIn(Place place) {
  std::set<std::string> tried;
  co_await GoTo(place);
  // Needs the calm that GoTo has brought, or what belongs to the opening of the scene would be
  // ignored for all entries.
  restless = co_await Watch(5);
  for (;;) {
    co_await GoTo(place);
    const auto entries = ListEntries();
    // The search itself marks the entry as tried: insert fails for known names and succeeds for
    // the first new one, where the search stops. With A, B and C the rounds give A, then B, then
    // C, and the fourth finds none.
    const auto next =
        std::ranges::find_if(entries, [&](const auto& entry) { return tried.insert(entry.first).second; });
    if (next == entries.end()) break;
    co_await Try(next->first, next->second);
  }
  std::printf("%s: %zu entries\n", place.scene.c_str(), tried.size());
}

}  // namespace

int main(int count, char** arguments) {
  game::Options options;
  options.project = count > 1 ? arguments[1] : "velmora";
  options.headless = options.isTester = true;
  options.seed = 1;
  const game::FreshFolder folder;
  options.folder = folder.path;
  const game::LocalBackend backend(options);
  options.server = backend.Url();
  Arguments slots(arguments + std::min(count, 2), arguments + count);
  // Taken out wherever it stands, before the rest is read as slots. "few" alone thus leaves the
  // list empty, and the default places are tried.
  takesFew = std::erase(slots, "few") > 0;
  if (slots.empty()) slots = {"Lobby", options.project == "duskwater" ? "Indians" : "Starter"};

  std::string lines = "allow /./\nbackend set level 100\nbackend set money 1000000\n";
  // A set, as several windows may share one switch, which then gets a single line.
  std::set<std::string> events;
  for (const ui::WindowClass& window : ui::WindowClasses())
    if (!window.eventSwitch.empty()) events.insert(window.eventSwitch);
  for (const std::string& event : events) lines += "backend set events." + event + " 86400\n";
  lines += "restart\ntaught\n";
  // Each place is a line of its own, such as "try Lobby".
  for (const std::string& slot : slots) lines += "try " + slot + "\n";
  PlayScript script(lines);
  script.AddWord("backend", game::BackendWord(backend.Url()));
  script.AddWord("taught", game::LeaveOutTutorials);
  script.AddWord("try", [](Arguments words) {
    Follow(World::Current());
    // Refers into words, which ends with this call, while the task goes on. The Place given to
    // TryAllIn therefore has its own copies of the names.
    const std::string& name = words.at(0);
    if (name == "Lobby") {
      const app::LobbyScene lobby = app::LobbyOf(app::CurrentProject());
      return TryAllIn({lobby.name, lobby.bundle});
    }
    const auto* const slot = app::SlotGameSlotsInfo::Current().GetInfo(name);
    if (!slot) throw std::invalid_argument("There is no slot " + name);
    return TryAllIn({slot->sceneName, slot->bundleName, true});
  });
  do game::Game(options).Run(script);
  while (script.WantsRestart());
  // A script that breaks off, as when GoTo finds no way back, counts as a problem beside those of
  // the entries.
  if (!script.Error().empty()) problems.insert(script.Error());
  for (const std::string& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
  return problems.empty() ? 0 : 1;
}
