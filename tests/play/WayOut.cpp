// Lets all that an event asks of the server, and all that it downloads, fail once, and then plays as somebody
// who has no back key and pays for nothing. They must soon be at a slot that spins. Each play script of an
// event is its table: the trouble begins at the first tap that sends a command.
//
//   build/test/way_out [--project NAME] SCRIPT... [PART/PARTS]
#include <algorithm>
#include <cstdio>
#include <map>
#include <set>
#include <stdexcept>

#include "Scripts.h"
#include "Touch.h"
#include "app/services/ISlotGameInterface.h"
#include "engine/World.h"
#include "engine/touch/TouchItem.h"
#include "events/kit/TimedEvent.h"
#include "game/FreshFolder.h"
#include "slot_machine/machine/SlotMachineDriver.h"

using namespace engine;
using play::Lines;
using play::TouchAt;
using play::WhereToTouch;
using Arguments = PlayScript::Arguments;

namespace {

// --- What an event's script does

// What happened in a run, by the last line that was a tap or a restart.
struct Heard {
  size_t step = 0;
  std::map<size_t, std::set<std::string>> commands;
  std::map<std::string, std::string> events;  // that ran: their bundles, by how their commands begin
};
Heard heard;

play::CommandListener listener;

void NoteCommand(const std::string& command) {
  for (const char* deed : {"configuration", "spin", "choose", "slots"})
    if (command == app::SlotCommand(deed)) return;  // without these no slot can be played
  heard.commands[heard.step].insert(command);
}

Task<> NoteStep(Arguments arguments) {
  heard.step = std::stoul(arguments.at(0));
  listener.onSent = NoteCommand;
  listener.Join();
  for (const events::TimedEvent* event : events::TimedEvent::All())
    if (event->Running())
      heard.events[event->names.configuration.substr(0, event->Id().size() + 1)] = event->BundleName();
  co_return;
}

// --- Somebody without a back key

// The lower, the sooner: what leads out comes before what leads on.
int RankOf(const SceneObject& button) {
  static const Lines words{"SpinButton", "Leave", "Play", "Tile", "Go",        "Close",     "Ok", "Cancel",
                           "Later",      "Take",  "Dark", "Back", "LobbyItem", "Content/1", "Row"};
  const std::string path = button.Path();
  const auto found =
      std::ranges::find_if(words, [&](const std::string& word) { return path.ends_with(word); });
  return button.tag == "LobbyButton" ? 11 : int(found - words.begin());
}

bool IsSpinning() {
  const auto machine =
      slot_machine::SlotMachineDriver::FindSlotMachineInScene(World::Current().scenes.Active());
  return machine && !machine->IsReady();
}

// They try what they have tried least, buy nothing, and watch no video.
Task<> GetOut(Arguments) {
  constexpr double patience = 20;
  World& world = World::Current();
  std::map<std::string, int> tried;
  const double end = world.Now().real + patience;
  std::string taps;
  for (bool hasPressedSpin = false; !hasPressedSpin || !IsSpinning();) {
    if (world.Now().real > end) throw std::runtime_error("Locked in after" + taps);
    const SceneObject* best = nullptr;
    Vector2 place;
    std::pair<int, int> least{1000, 1000};
    for (const auto& item : world.Root().FindAll<TouchItem>()) {
      const SceneObject& button = item->Owner();
      const auto pixel = button.name == "Buy" || button.name == "Watch" ? std::nullopt : WhereToTouch(*item);
      const std::pair order(tried[button.Path()], RankOf(button));
      if (pixel && order < least) std::tie(best, place, least) = std::tuple(&button, *pixel, order);
    }
    hasPressedSpin = false;
    if (best) {
      ++tried[best->Path()];
      taps += " " + best->Path().substr(best->Path().rfind('/') + 1);
      hasPressedSpin = best->name == "SpinButton";
      co_await TouchAt(place);
    }
    co_await Seconds(0.5);
  }
}

// Goes back to the lobby, and touches a button if it is there.
Task<> Press(Arguments arguments) {
  SceneObject& root = World::Current().Root();
  for (const SceneObject* back : root.FindTagged("LobbyButton")) back->Get<TouchItem>()->Click();
  co_await Seconds(10);
  for (const auto& item : root.FindAll<TouchItem>())
    if (const auto place = item->Owner().IsAt(arguments.at(0)) ? WhereToTouch(*item) : std::nullopt)
      co_return co_await TouchAt(*place);
}

// --- The cases

std::string project = "velmora";

std::string Play(const std::string& text) {
  const game::FreshFolder folder;
  return play::Play(text, project, folder.path, {{"step", NoteStep}, {"out", GetOut}, {"press", Press}});
}

struct Case {
  std::string trouble;
  size_t line;  // before which it begins
};

std::vector<Case> FindCases(const Lines& lines) {
  heard = {};
  if (const std::string error = Play(play::WithSteps(lines)); !error.empty()) {
    std::fprintf(stderr, "The script itself fails. %s\n", error.c_str());
    std::exit(1);
  }
  // Others run beside the one that is played: these are only asked how they stand.
  const auto isPlayed = [&](const auto& event) {
    for (const auto& [line, commands] : heard.commands)
      for (const std::string& command : commands)
        if (command.starts_with(event.first) && !command.contains(".config") &&
            lines[line].starts_with("tap"))
          return true;
    return false;
  };
  if (std::ranges::any_of(heard.events, isPlayed))
    std::erase_if(heard.events, [&](const auto& event) { return !isPlayed(event); });
  const auto isOfEvent = [](const std::string& command) {
    return std::ranges::any_of(heard.events,
                               [&](const auto& event) { return command.starts_with(event.first); });
  };
  std::vector<Case> cases;
  std::set<std::string> known;
  for (const auto& [line, commands] : heard.commands)
    for (const std::string& command : commands) {
      const std::string kind = lines[line].contains("Phone/Buy") ? "paid " : "";
      if (lines[line].starts_with("tap") && isOfEvent(command) && known.insert(kind + command).second)
        cases.push_back({"fail " + command + " 500", line});
    }
  // The start with the event, and its first button.
  const auto restart =
      std::ranges::find_if(lines, [](const auto& line) { return line.starts_with("restart"); });
  const auto tap =
      std::find_if(restart, lines.end(), [](const auto& line) { return line.starts_with("tap"); });
  for (const auto& [prefix, bundle] : heard.events)
    if (!bundle.empty() && tap != lines.end())
      cases.push_back({"hang " + bundle + ".bundle", size_t(tap - lines.begin())});
  return cases;
}

// What is missing from the start on may have taken its button along.
std::string Try(const Lines& lines, const Case& each) {
  const bool isBundle = each.trouble.starts_with("hang");
  std::string text = "allow /./\n";
  for (size_t i = 0; i < each.line; ++i) {
    const bool isRestart = isBundle && lines[i].starts_with("restart");
    if (isRestart) text += "backend " + each.trouble + "\n";
    text += lines[i] + "\n";
    if (isRestart) break;
  }
  if (isBundle) return Play(text + "out\npress " + lines[each.line].substr(3) + "\nout\n");
  return Play(text + "backend " + each.trouble + "\n" + lines[each.line] + "\nout\n");
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 2 && arguments[1] == std::string_view("--project")) {
    project = arguments[2];
    count -= 2;
    arguments += 2;
  }
  int part = 1, parts = 1, failures = 0;
  Lines scripts(arguments + 1, arguments + count);
  if (!scripts.empty() && std::sscanf(scripts.back().c_str(), "%d/%d", &part, &parts) == 2)
    scripts.pop_back();
  for (const std::string& file : scripts) {
    const Lines lines = play::ReadLines(file);
    const std::vector<Case> cases = FindCases(lines);
    for (size_t i = size_t(part - 1); i < cases.size(); i += size_t(parts)) {
      const std::string error = Try(lines, cases[i]);
      std::printf("%s, line %zu, %s: %s\n", file.c_str(), cases[i].line + 1, cases[i].trouble.c_str(),
                  error.empty() ? "ok" : error.c_str());
      std::fflush(stdout);
      failures += !error.empty();
    }
  }
  return failures == 0 ? 0 : 1;
}
