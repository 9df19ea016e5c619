// Lets all that the game asks of its server, and all that it downloads, fail for good, and then plays as
// somebody who has no back key and pays for nothing. They must soon be at a slot that spins. The play scripts
// are its table: each command is refused, isn't answered, or reaches the server late, from the first tap on
// that sends it; a bundle is missing from the start on.
//
//   build/play/way_out [--project NAME] SCRIPT...
//   build/play/way_out [--project NAME] SCRIPT LINE TROUBLE...   one case, as the outcomes name it; tells
//   each tap
#include <dlfcn.h>
#include <pthread.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>
#include <thread>

#include "GetOut.h"
#include "Scripts.h"
#include "app/services/ISlotGameInterface.h"
#include "engine/World.h"
#include "engine/touch/TouchItem.h"
#include "events/kit/TimedEvent.h"
#include "game/FreshFolder.h"
#include "slot_machine/machine/SlotMachineDriver.h"

static bool isCopy = false;  // of the process that was started

// A copy has none of the threads that ran before; their work is done.
extern "C" int pthread_join(pthread_t thread, void** result) {
  static const auto join = reinterpret_cast<decltype(&pthread_join)>(dlsym(RTLD_NEXT, "pthread_join"));
  return isCopy ? 0 : join(thread, result);
}

using namespace engine;
using play::isAlone;
using play::Lines;
using play::longest;
using play::TouchAt;
using play::WhereToTouch;
using Arguments = PlayScript::Arguments;

namespace {

// --- What a script does

// By their numbers. In place of one before the first, the game starts.
Lines lines;
std::string script;  // its file

void Read(const std::string& file) {
  script = file;
  lines = play::ReadLines(file);
  lines.insert(lines.begin(), "restart");
}

bool IsTap(const std::string& line) { return line.starts_with("tap"); }
bool IsStart(const std::string& line) { return line.starts_with("restart"); }

// What the game needed after each tap and each start.
struct Heard {
  size_t step = 0;
  std::map<size_t, std::set<std::string>> commands, bundles;
  struct Event {
    size_t step;           // where it ran first
    std::string question;  // none where slots need the answer
    std::string bundle;
  };
  std::map<std::string, Event> events;  // by how their commands begin
};
Heard heard;

// Without these no slot can be played.
bool IsOfSlots(const std::string& command) {
  static const Lines deeds{"configuration", "spin", "choose", "slots", "map"};
  return std::ranges::any_of(deeds, [&](const auto& deed) { return command == app::SlotCommand(deed); });
}

void HearCommand(const std::string& command) {
  if (IsOfSlots(command)) return;
  for (const char* beginning : {"user.create", "session.start", "user.profile"})
    if (command == beginning && IsStart(lines[heard.step])) return;
  heard.commands[heard.step].insert(command);
}

void HearBundle(const Log::Line& logged) {
  constexpr std::string_view before = "from bundle: ";
  const size_t at = logged.message.find(before);
  if (at != std::string::npos && !logged.message.ends_with(" hud"))
    heard.bundles[heard.step].insert(logged.message.substr(at + before.size()));
}

play::CommandListener listener;
const PerWorld<Connection> hearing;

Task<> NoteStep(Arguments arguments) {
  heard.step = std::stoul(arguments.at(0));
  *hearing = World::Current().log.Written.Connect(HearBundle);
  listener.onSent = HearCommand;
  listener.Join();
  for (const events::TimedEvent* event : events::TimedEvent::All()) {
    const std::string& question = event->names.configuration;
    if (event->Running())
      heard.events.try_emplace(question.substr(0, event->Id().size() + 1), heard.step,
                               IsOfSlots(question) ? "" : question, event->BundleName());
  }
  co_return;
}

// --- What the player does then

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

struct Case {
  size_t line;          // the tap or the start that needs it
  std::string trouble;  // the local server's

  std::string Name() const { return std::to_string(line) + " " + trouble; }
};

std::string project = "velmora";
std::map<size_t, std::vector<Case>> casesOfTaps;
bool isWell = true;
constexpr int lockedIn = 3;  // how a copy of this process ends

Task<> TryHere(Arguments arguments);
const play::Words words{{"step", NoteStep}, {"out", play::GetOut}, {"press", Press}, {"try", TryHere}};

std::string Play(const std::string& text) {
  const game::FreshFolder folder;
  return play::Play(text, project, folder.path, words);
}

// Others run beside the one that is played.
void ForgetOtherEvents() {
  const auto isPlayed = [](const auto& event) {
    for (const auto& [line, commands] : heard.commands)
      for (const std::string& command : commands)
        if (command.starts_with(event.first) && !command.contains(".config") && IsTap(lines[line]))
          return true;
    return false;
  };
  if (std::ranges::any_of(heard.events, isPlayed))
    std::erase_if(heard.events, [&](const auto& event) { return !isPlayed(event); });
}

// The start asks for all events at once, before any command can be heard.
void AddQuestionsOfStart() {
  for (const auto& [prefix, event] : heard.events) {
    if (event.question.empty()) continue;
    size_t start = event.step;
    while (!IsStart(lines[start])) --start;
    for (auto& [line, commands] : heard.commands)
      if (IsStart(lines[line])) commands.erase(event.question);
    heard.commands[start].insert(event.question);
  }
}

bool IsOfEvent(const std::string& command) {
  return command == "purchase.confirm" || std::ranges::any_of(heard.events, [&](const auto& event) {
           return command.starts_with(event.first);
         });
}
bool IsBundleOfEvent(const std::string& bundle) {
  return std::ranges::any_of(heard.events, [&](const auto& event) {
    return !event.second.bundle.empty() && bundle.starts_with(event.second.bundle);
  });
}

// A script of an event is about that one. What all others need is tried once in a run of this program.
std::vector<Case> FindCases() {
  heard = {};
  std::string text = "allow /./\n";
  for (size_t i = 0; i < lines.size(); ++i) {
    const std::string step = "step " + std::to_string(i) + "\n";
    text += (IsTap(lines[i]) ? step : "") + lines[i] + "\n" + (IsStart(lines[i]) ? step : "");
  }
  if (const std::string error = Play(text); !error.empty()) {
    std::printf("%s itself fails. %s\n", script.c_str(), error.c_str());
    isWell = false;
    return {};
  }
  ForgetOtherEvents();
  AddQuestionsOfStart();

  static std::set<std::string> known;
  std::set<std::string> ofEvent;
  std::vector<Case> cases;
  for (const auto& [line, commands] : heard.commands)
    for (const std::string& command : commands) {
      const bool isPaid = lines[line].contains("Phone/");
      const std::string when = IsStart(lines[line]) ? "start " : isPaid ? "paid " : "";
      if (!heard.events.empty() && !IsOfEvent(command)) continue;
      if (!(IsOfEvent(command) ? ofEvent : known).insert(when + command).second) continue;
      cases.push_back({line, "fail " + command + " 500"});
      cases.push_back({line, "hang " + command});
      cases.push_back({line, "late " + command + " 4"});  // the player has moved on by then
    }
  for (const auto& [line, bundles] : heard.bundles)
    for (const std::string& bundle : bundles)
      if ((heard.events.empty() || IsBundleOfEvent(bundle)) && known.insert(bundle).second)
        cases.push_back({line, "hang " + bundle + ".bundle"});
  return cases;
}

std::string Join(const Lines& text) {
  std::string all;
  for (const std::string& line : text) all += line + "\n";
  return all;
}

void Report(const Case& each, const std::string& error) {
  std::printf("%s %s: %.0f s%s\n", script.c_str(), each.Name().c_str(), longest,
              error.empty() ? "" : (", " + error).c_str());
  std::fflush(stdout);
  isWell &= error.empty();
}

std::string PatienceWith(const Case& each) {
  return !each.trouble.starts_with("fail") && !each.trouble.ends_with(".bundle") ? "out 60" : "out 20";
}

// What is missing from the start on may have taken its button along, and with it all that the script would
// do.
void TryFromStart(const Case& each) {
  const bool isBundle = each.trouble.ends_with(".bundle");
  const std::string trouble = "backend " + each.trouble, out = PatienceWith(each);
  Lines text{"allow /./"};
  if (isBundle) text.push_back(trouble);
  for (size_t i = isBundle ? 0 : 1; i < each.line; ++i) {
    text.push_back(lines[i]);
    if (isBundle && lines[i].starts_with("backend ok")) text.push_back(trouble);
  }
  if (!isBundle) text.insert(text.end(), {"backend ok", trouble});
  text.push_back(lines[each.line]);
  const size_t way = text.size();
  text.push_back(out);
  const auto tap = std::find_if(lines.begin() + long(each.line), lines.end(), IsTap);
  if (IsStart(lines[each.line]) && tap != lines.end())
    text.insert(text.end(), {"press " + tap->substr(3), out});
  longest = 0;
  std::string error = Play(Join(text));
  size_t last = 0;
  if (std::sscanf(error.c_str(), "Line %zu", &last) == 1 && last <= way) {
    text.resize(last - 1);
    text.push_back(out);
    error = Play(Join(text));
  }
  Report(each, error);
}

// The server forgets these when it starts anew.
std::string SwitchesBefore(size_t line) {
  std::string text = "allow /./\n";
  const auto isLast = [&](size_t i) { return std::none_of(&lines[i], &lines[line], IsTap); };
  for (size_t i = 0; i < line; ++i)
    if (lines[i].starts_with("backend ") && !lines[i].starts_with("backend set") &&
        (!lines[i].starts_with("backend next") || isLast(i)))
      text += lines[i] + "\n";
  return text;
}

Task<std::string> PlayOn(std::string text) {
  PlayScript script(text);
  play::AddWords(script, words);
  script.Play();
  co_await Until([&] { return !script.IsPlaying(); });
  co_return script.Error();
}

// But for the bundles, which don't change.
void CopyFiles(const std::filesystem::path& from, const std::filesystem::path& to) {
  using namespace std::filesystem;
  for (const auto& old : directory_iterator(to))
    if (old.path().filename() != "bundles") remove_all(old);
  for (const auto& file : directory_iterator(from))
    if (file.path().filename() != "bundles") copy(file, to / file.path().filename(), copy_options::recursive);
}

// But for the one that guards the server.
void WaitForOtherThreads() {
  const auto count = [] { return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {}); };
  while (count() > 2) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// Plays the cases of a tap from where the script stands, each in a copy of this process. Afterwards the
// server and the files are as they were.
Task<> TryHere(Arguments arguments) {
  const size_t line = std::stoul(arguments.at(0));
  const std::string folder = World::Current().folder;
  const game::FreshFolder before;
  CopyFiles(folder, before.path);
  for (const Case& each : std::exchange(casesOfTaps[line], {})) {
    std::fflush(nullptr);
    WaitForOtherThreads();
    const pid_t process = fork();
    if (process == 0) {
      isCopy = true;
      longest = 0;
      co_await PlayOn(SwitchesBefore(line) + "backend ok\nbackend " + each.trouble + "\n" + lines[line]);
      const std::string error = co_await PlayOn("allow /./\n" + PatienceWith(each));
      Report(each, error);
      _exit(error.empty() ? 0 : lockedIn);
    }
    int status = 0;
    waitpid(process, &status, 0);
    const bool hasEnded = WIFEXITED(status) && (WEXITSTATUS(status) == 0 || WEXITSTATUS(status) == lockedIn);
    if (!hasEnded) Report(each, "The game ended with " + std::to_string(status));
    isWell &= status == 0;
    CopyFiles(before.path, folder);
    play::server->Restart();
  }
  co_await PlayOn(SwitchesBefore(line));
}

void TryAll() {
  casesOfTaps.clear();
  for (const Case& each : FindCases())
    if (IsTap(lines[each.line]) && !each.trouble.ends_with(".bundle"))
      casesOfTaps[each.line].push_back(each);
    else
      TryFromStart(each);
  std::string text = "allow /./\n";
  const size_t last = casesOfTaps.empty() ? 0 : casesOfTaps.rbegin()->first;
  for (size_t i = 1; i <= last; ++i)
    text += (casesOfTaps.contains(i) ? "try " + std::to_string(i) + "\n" : "") + lines[i] + "\n";
  // Where the server has forgotten too much, the script can't go on.
  if (Play(text).empty()) return;
  for (const auto& [line, cases] : std::exchange(casesOfTaps, {}))
    for (const Case& each : cases) TryFromStart(each);
}

}  // namespace

int main(int count, char** arguments) {
  Lines options(arguments + 1, arguments + count);
  if (options.size() > 1 && options[0] == "--project") {
    project = options[1];
    options.erase(options.begin(), options.begin() + 2);
  }
  isAlone = options.size() > 2 && std::isdigit(options[1][0]);
  if (isAlone) {
    Case each{std::stoul(options[1]), options[2]};
    for (size_t i = 3; i < options.size(); ++i) each.trouble += " " + options[i];
    Read(options[0]);
    TryFromStart(each);
    return isWell ? 0 : 1;
  }
  for (const std::string& file : options) {
    Read(file);
    TryAll();
  }
  return isWell ? 0 : 1;
}
