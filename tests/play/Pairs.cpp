// Lets the network, the server, the phone or the event fail at the very moment when something is paid, taken
// or sold. In the end the game has to show what the server has, each reward has come once, nothing was paid
// twice, and nothing that was paid for is lost. The play scripts are the table of situations: each tap that
// changes the player's coins is tried with each trouble.
//
//   build/play/pairs [--project NAME] [--jobs N] [--seed N [--count N]] [--only PATTERN] [--taps FILE]
//                    [--logs FOLDER] [SCRIPT...]
//
// All pairs of all scripts take half an hour on a quiet machine; a seed draws ten, or as many as said. The
// pattern is of "COMMAND, TROUBLE". First all scripts are played to find the taps; a file keeps them for the
// next run. The folder gets the log of each pair that went wrong.
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <random>
#include <regex>
#include <set>
#include <stdexcept>

#include "GetOut.h"
#include "Scripts.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "backend/Server.h"
#include "backend/TestClient.h"
#include "backend/records/Clock.h"
#include "backend/records/Json.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/touch/TouchItem.h"
#include "framework/json/Json.h"
#include "game/FreshFolder.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "ui/windows/WindowService.h"

using namespace engine;
using play::Lines;
using Arguments = PlayScript::Arguments;

namespace {

std::string project = "velmora";
std::string logs;  // a folder for those of each last run

// --- The troubles

// "$" is the command. What follows the tap goes on from there.
struct Trouble {
  const char* name;
  const char* before;
  const char* after;
  const char* later = "";  // happens without trouble, too
  const char* last = "";   // once it is known what the player has
};
// The server gets the command when the player has moved on. What the game offers then must be there.
constexpr const char *late = "backend late $ 4\nbackend once $\n", *playable = "out 60\ncounts\n";
constexpr Trouble troubles[] = {
    {"refused", "backend fail $ 500\n", "wait 5\n"},
    {"refused, tried again", "backend fail $ 500\nbackend once $\n", "wait 3\nagain\n"},
    {"never arrives", "backend drop $\n", "wait 20\n"},
    {"answer lost", "backend lose $\nbackend once $\n", "wait 20\n"},
    {"answer lost, tried again", "backend lose $\nbackend once $\n", "wait 3\nagain\n"},
    {"answer is nonsense", "backend break $\nbackend once $\n", "wait 5\n"},
    {"answer is late, left meanwhile", "backend delay $ 4\n", "wait 0.5\nkey Escape\nwait 1\nkey Escape\n"},
    {"answer is too late", "backend delay $ 25\nbackend once $\n", "wait 30\n"},
    {"reaches the server too late", "backend late $ 25\nbackend once $\n", "wait 30\n"},
    {"session lost", "backend fail $ 401\nbackend once $\n", "wait 5\n"},
    {"pressed twice", "backend delay $ 2\n", "again\n"},
    {"game killed before", "backend drop $\n", "wait 0.2\ndie\n"},
    {"game killed after", "backend lose $\n", "wait 0.2\ndie\n"},
    {"answer lost, event over", "backend lose $\n", "wait 1\n", "pause 1209600\n"},
    {"refused, event over", "backend fail $ 500\n", "wait 1\n", "pause 1209600\n"},
    {"event over before the answer", "backend delay $ 3\n", "wait 0.2\n", "pause 1209600\n"},
    {"event over before it arrives", "backend late $ 3\nbackend once $\n", "wait 0.2\n", "pause 1209600\n"},
    {"clock set back before the answer", "backend delay $ 3\n", "wait 0.5\nclock -86400\nwait 5\n"},
    {"clock set ahead before the answer", "backend delay $ 3\n", "wait 0.5\nclock 86400\nwait 5\n"},
    {"answer lost, then refused", "backend lose $\nbackend once $\n",
     "wait 3\nbackend fail $ 500\nagain\nwait 5\n"},
    {"answer lost twice", "backend lose $\n", "wait 3\nagain\nwait 5\n"},
    {"answer lost, then killed when tried again", "backend lose $\nbackend once $\n",
     "wait 3\nbackend lose $\nagain\nwait 0.2\ndie\n"},
    {"answer lost, then another device", "backend lose $\nbackend once $\n", "wait 1\n", "other\n"},
    {"refused, then another device", "backend fail $ 500\nbackend once $\n", "wait 1\n", "other\n"},
    {"late, in the lobby by then", late, "wait 0.3\nlobby\nwait 8\n", "", playable},
    {"late, in a slot by then", late, "wait 0.3\nlobby\nenter\nwait 8\n", "", playable},
    {"late, in another window by then", late, "wait 0.3\nbank\nwait 20\n", "", playable},
    {"late, away for a while", late, "wait 0.3\npause 90\nwait 8\n", "", playable},
    {"late, another player by then", late, "wait 0.3\naccount\nwait 8\naccount\nwait 5\n", "", playable},
};

std::string With(std::string text, const std::string& command) {
  for (size_t at; (at = text.find('$')) != text.npos;) text.replace(at, 1, command);
  return text;
}

// --- What the player has

// Moments aren't counted: they differ by a trouble's length.
int64_t Sum(const backend::Json& value) {
  constexpr int64_t someMoment = 1'500'000'000, lastMoment = 2'500'000'000;
  const int64_t number = value.Integer();
  int64_t sum = value.Truth() ? 1 : number > someMoment && number < lastMoment ? 0 : number;
  for (const auto& item : value.Items()) sum += Sum(item);
  for (const auto& [name, member] : value.Members()) sum += Sum(member);
  return sum;
}

struct Possessions {
  int64_t coins = 0;
  std::string others = {};  // as in ", 3 cards"
};

// The server writes a line whenever a player's record changes.
backend::Json RecordOnServer() {
  const std::string uid = app::User::UserData() ? app::User::UserData()->uid : "";
  std::ifstream file(World::Current().folder + "/server.json");
  constexpr std::streamoff enough = 1 << 17;
  if (file.seekg(0, std::ios::end).tellg() > enough)
    file.seekg(-enough, std::ios::end);
  else
    file.seekg(0);
  std::string last;
  for (std::string line; std::getline(file, line);)
    if (line.starts_with("{\"" + uid + "\"")) last = std::move(line);
  if (uid.empty() || last.empty()) return {};
  return backend::Json::Parse(last, 1000)[uid];
}

Possessions OnServer() {
  const backend::Json record = RecordOnServer();
  Possessions has{record["money"].Integer()};
  const auto add = [&](const backend::Json& from, std::initializer_list<const char*> names) {
    for (const char* name : names)
      if (const int64_t count = Sum(from[name])) has.others += ", " + std::to_string(count) + " " + name;
  };
  add(record, {"items", "cards", "claimedCollections", "collectionPacks", "crystals", "footballMatches",
               "journeys", "keysGold", "keysSilver", "pickGames", "plantBoxes", "stars", "waitingBoosters",
               "waitingDice", "wheelUpgrades"});
  add(record["park"], {"boosters", "collected", "finds", "open", "tokens"});
  return has;
}
int64_t CoinsOnServer() { return OnServer().coins; }

// --- Which taps are tried

struct Case {
  size_t line;
  std::string command;
};

// What a script does with coins: "step" tells where it is.
struct Sent {
  size_t step;
  std::string command;
};
struct Heard {
  size_t step = 0;
  std::string has;
  std::vector<Sent> open;  // commands on their way
  std::string file;        // a line for each command that has changed what the player has
};
Heard heard;
play::CommandListener listener;

bool OnlyAsks(const std::string& command) {
  for (const char* word :
       {".config", ".get", "profile", ".slots", "session.", ".status", ".list", "track", ".stat", ".promos",
        ".setOption", ".setData", ".products", "remote", "Push", "systemCommands."})
    if (command.contains(word)) return true;
  return false;
}

std::string Everything() {
  const Possessions has = OnServer();
  return std::to_string(has.coins) + has.others;
}

void NoteAnswer(const std::string& answered) {
  const bool isPayment = answered == "purchase.confirm";
  const std::string before = std::exchange(heard.has, Everything());
  if (heard.has != before || isPayment)
    for (const Sent& sent : heard.open)
      if (!OnlyAsks(sent.command) && (!isPayment || sent.command == answered))
        std::ofstream(heard.file, std::ios::app) << sent.step << " " << sent.command << "\n";
  const auto sent = std::ranges::find(heard.open, answered, &Sent::command);
  if (sent != heard.open.end()) heard.open.erase(sent);
}

Task<> NoteStep(Arguments arguments) {
  heard.step = std::stoul(arguments.at(0));
  heard.has = Everything();
  listener.onSent = [](const std::string& command) { heard.open.push_back({heard.step, command}); };
  listener.onAnswered = NoteAnswer;
  listener.Join();
  co_return;
}

// --- What the player does then

// Touches the button once more, if it is still there. "Buy[2]" is the third of them.
Task<> Again(Arguments arguments) {
  std::string name = arguments.at(0);
  size_t index = 0;
  if (const size_t bracket = name.rfind('['); name.ends_with(']') && bracket != name.npos) {
    index = std::stoul(name.substr(bracket + 1));
    name.resize(bracket);
  }
  for (int i = 0; i < 10; ++i) {
    std::vector<Ref<TouchItem>> items;
    for (const auto& item : World::Current().Root().FindAll<TouchItem>())
      if (item->Owner().IsAt(name)) items.push_back(item);
    const auto place = index < items.size() ? play::WhereToTouch(*items[index]) : std::nullopt;
    if (place) co_return co_await play::TouchAt(*place);
    co_await Seconds(0.2);
  }
}

Task<> Die(Arguments) {
  kill(getpid(), SIGKILL);
  co_return;
}

Task<> SetClock(Arguments arguments) {
  World::Current().SetUtc(World::Current().Now().utc + std::stod(arguments.at(0)));
  co_return;
}

// The same player goes on elsewhere, and this device finds itself logged out.
Task<> PlayElsewhere(std::string serverUrl) {
  const std::string& uid = app::User::UserData()->uid;
  backend::TestClient other(serverUrl, "other device");
  other.time = backend::WriteMoment(backend::Moment(World::Current().Now().utc));
  other.user = backend::Json::Object{{"uid", uid}, {"token", RecordOnServer()["token"]}};
  other.StartSession();
  if (other.Ask("user.profile").IsNull()) throw std::runtime_error("No other device gets in");
  co_return;
}

// Another player logs in, and the next time the first one.
Task<> ChangeAccount(std::string serverUrl) {
  struct Account {
    std::string uid, token;
  };
  static const PerWorld<Account> first;
  Account next = std::exchange(*first, {app::User::UserData()->uid, RecordOnServer()["token"].Text()});
  if (next.uid.empty()) {
    backend::TestClient other(serverUrl, "another player");
    other.time = backend::WriteMoment(backend::Moment(World::Current().Now().utc));
    other.CreateUser();
    next = {other.user["uid"].Text(), other.user["token"].Text()};
  }
  const Answer<app::UserServices::Profile> answer;
  app::ServiceProvider::userServices->UpdateUserIdAndTokenAsync(next.uid, next.token, answer.Success(),
                                                                answer.Failure());
  if (!co_await answer) throw std::runtime_error("Nobody can log in");
}

Task<> GoToLobby(Arguments) {
  slot_machine::BackButtonHandler::TryGoToLobby();
  co_await Seconds(4);
}

Task<> EnterSlot(Arguments) {
  static const Lines way{"Play", "Tile", "Go", "Content/1", "Row/1"};
  for (int i = 0; i < 20 && !slot_machine::FindPlayedSlot(); ++i) {
    std::optional<Vector2> place;
    for (const std::string& name : way)
      for (const auto& item : World::Current().Root().FindAll<TouchItem>())
        if (!place && item->Owner().IsAt(name)) place = play::WhereToTouch(*item);
    if (place) co_await play::TouchAt(*place);
    co_await Seconds(1);
  }
}

Task<> OpenBank(Arguments) {
  ui::WindowService::ShowBank("pairs");
  co_return;
}

bool KnowsQuest(const backend::Json& record, int64_t id) {
  const auto knows = [id](const backend::Json& part) { return KnowsQuest(part, id); };
  return (record["id"] == id && !record["goal"].IsNull()) || std::ranges::any_of(record.Items(), knows) ||
         std::ranges::any_of(record.Members(), [&](const auto& member) { return knows(member.second); });
}

// A quest that is over takes coins for nothing. The first spin may be the one that tells the game so.
Task<> Counts(Arguments) {
  constexpr double oneSpin = 12;
  const auto isKnown = [] {
    const auto machine = slot_machine::FindPlayedSlot();
    const auto quest = machine ? machine->CurrentQuest() : nullptr;
    return !quest || KnowsQuest(RecordOnServer(), quest->Id());
  };
  co_await UntilOrAfter(oneSpin, isKnown);
  if (!isKnown()) throw std::runtime_error("The slot has a quest that the server doesn't know");
}

// Rewards may wait behind a button, and questions for an answer.
Task<> TouchSomething(int turn) {
  static const Lines words{"Take", "Collect", "Ok",    "Claim",  "Refuse",
                           "Dark", "Close",   "Leave", "Accept", "Around"};
  for (const std::string& word : words)
    for (const auto& item : World::Current().Root().FindAll<TouchItem>())
      if (const auto place = item->Owner().name == word ? play::WhereToTouch(*item) : std::nullopt)
        co_return co_await play::TouchAt(*place);
  if (turn % 4 == 3) World::Current().Post([] { Touches::Key("Escape"); });
}

// Until the game shows what the server has, and a moment longer.
Task<> Settle(Arguments) {
  constexpr double patience = 90, calm = 3;
  const auto& now = World::Current().Now();
  const double end = now.real + patience;
  double since = now.real;
  for (int turn = 0;; ++turn) {
    const int64_t has = CoinsOnServer();
    const int64_t shown = app::User::UserData() ? app::User::Money() : -1;
    if (has != shown) {
      since = now.real;
      if (now.real > end)
        throw std::runtime_error("The game shows " + std::to_string(shown) + " coins, the server has " +
                                 std::to_string(has));
      co_await TouchSomething(turn);
    } else if (now.real > since + calm) {
      std::ofstream(World::Current().folder + "/has") << Everything();
      std::ofstream(World::Current().folder + "/remembered") << Sum(RecordOnServer());
      co_return;
    }
    co_await Seconds(0.5);
  }
}

// --- One run

// The game and its server in one process, which may fork between two scripts: both go on in both.
class Run {
 public:
  Run(const std::string& folder, uint64_t seed)
      : _server({.state = folder + "/server.json",
                 .bundles = std::filesystem::read_symlink("/proc/self/exe").replace_filename("bundles"),
                 .seed = seed,
                 .project = backend::ReadProject(project)}) {
    _options.project = project;
    _options.headless = true;
    _options.seed = seed;
    _options.folder = folder;
    _options.server = _server.Url();
  }

  // Empty where every line held.
  std::string Play(const std::string& text) {
    PlayScript script(text);
    play::AddWords(script, _server.Url(),
                   {{"step", NoteStep},
                    {"again", Again},
                    {"die", Die},
                    {"settle", Settle},
                    {"clock", SetClock},
                    {"lobby", GoToLobby},
                    {"enter", EnterSlot},
                    {"bank", OpenBank},
                    {"out", play::GetOut},
                    {"counts", Counts},
                    {"account", [this](Arguments) { return ChangeAccount(_server.Url()); }},
                    {"other", [this](Arguments) { return PlayElsewhere(_server.Url()); }}});
    do {
      if (script.WantsRestart()) _game.reset();
      if (!_game) _game.emplace(_options);
      _game->headlessFrame = frame;
      _game->Run(script);
    } while (script.WantsRestart());
    return script.Error();
  }

  // What only waits for the end needs few of them.
  static constexpr double longFrame = 1. / 20;
  double frame = 1. / 60;

  // Without connections and threads, or an error.
  void Hold() {
    _server.Close();
    sleep(1);  // newer versions of curl would take a connection for open that was used just now
    const auto threads = [] {
      return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {});
    };
    for (int i = 0; threads() > 1; ++i) {
      if (i == 1000) throw std::runtime_error("The game has threads that don't end");
      usleep(10'000);
    }
  }
  void GoOn() {
    _server.Open();
    frame = longFrame;
  }
  void End() { _game.reset(); }  // as when the player leaves

 private:
  game::Options _options;
  backend::Server _server;
  std::optional<game::Game> _game;
};

// Plays in a process of its own, which may be killed. Empty where every line held.
std::string PlayApart(const std::string& text, const std::string& folder,
                      const std::function<std::string()>& play) {
  const std::string result = folder + "/result", log = folder + "/log";
  std::ofstream(result, std::ios::trunc) << "The game died";
  std::fflush(nullptr);
  const pid_t process = fork();
  if (process == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (!std::freopen(log.c_str(), "a", stderr) || !std::freopen(log.c_str(), "a", stdout)) _exit(1);
    std::string error;
    try {
      error = play();
    } catch (const std::exception& thrown) {
      error = thrown.what();
    }
    std::ofstream(result, std::ios::trunc) << error;
    std::fflush(nullptr);
    _exit(0);
  }
  int status = 0;
  waitpid(process, &status, 0);
  const bool diedAsTold = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL && text.contains("\ndie\n");
  return diedAsTold ? "" : ReadFile(result);
}

void KeepLog(const std::string& folder) {
  if (logs.empty()) return;
  std::filesystem::copy_file(folder + "/log", logs + "/" + std::to_string(getpid()) + ".log",
                             std::filesystem::copy_options::overwrite_existing);
}

std::string PlayApart(const std::string& text, const std::string& folder, uint64_t seed = 1) {
  return PlayApart(text, folder, [&] {
    Run run(folder, seed);
    if (!text.contains("tap")) run.frame = Run::longFrame;
    return run.Play(text);
  });
}

// A game that has come up to a tap. All that may follow begins there, one after another.
class Held {
 public:
  explicit Held(const std::string& text) : _run(_folder.path, 1), _error(_run.Play(text)) {
    _run.Hold();
    std::filesystem::copy(_folder.path, _kept.path, std::filesystem::copy_options::recursive);
  }

  // Leaves what came of it in the folder.
  std::string Play(const std::string& text, const std::string& folder) {
    if (!_error.empty()) return _error;
    using enum std::filesystem::copy_options;
    const std::string error = PlayApart(text, _folder.path, [&] {
      _run.GoOn();
      const std::string error = _run.Play(text);
      _run.End();
      return error;
    });
    std::filesystem::copy(_folder.path, folder, recursive);
    // The server goes on with the files that it has open, so they are written anew and not replaced.
    for (const auto& entry : std::filesystem::directory_iterator(_folder.path))
      if (!exists(std::filesystem::path(_kept.path) / entry.path().filename())) remove_all(entry.path());
    std::filesystem::copy(_kept.path, _folder.path, recursive | overwrite_existing);
    return error;
  }

 private:
  const game::FreshFolder _folder, _kept;
  Run _run;
  const std::string _error;
};

// What has come of a tap and its trouble.
struct End {
  std::string error;
  std::string has = {};
  std::string remembered = {};  // all numbers of the server's record in one
  bool operator==(const End& other) const { return error == other.error && has == other.has; }
};

// The store keeps its payments until the game has got what they bring.
bool IsPaymentOpen(const std::string& folder) {
  std::map<std::string, std::string> orders;
  std::ifstream file(folder + "/server.json.orders");
  for (std::string line; std::getline(file, line);) orders[line.substr(0, line.find(':'))] = line;
  return std::ranges::any_of(orders,
                             [](const auto& order) { return !order.second.contains("\"isConsumed\":true"); });
}

std::string LinesBefore(const Lines& lines, const Case& each) {
  std::string text = "allow /^/\n";
  for (size_t i = 0; i < each.line; ++i) text += lines[i] + "\n";
  return text;
}

// Goes on at the tap, taps it so many times, lets the trouble happen, and looks what the player has then,
// also at the next start.
End Try(Held& held, const Lines& lines, const Case& each, const Trouble& trouble, int taps = 1,
        uint64_t seed = 1, bool comesBack = false) {
  const game::FreshFolder folder;
  std::string text = "allow /^/\n";
  const std::string last = comesBack ? "" : trouble.last;
  const std::string& tap = lines[each.line];
  std::string after = With(trouble.after, each.command);
  if (const size_t at = after.find("again\n"); at != after.npos) after.insert(at + 5, tap.substr(3));
  text += "backend ok " + each.command + "\n";  // the script may have a trouble of its own there
  if (taps > 0) text += With(trouble.before, each.command) + tap + "\n" + after;
  if (taps == 0 && comesBack) text += "die\n";
  for (int i = 1; i < taps; ++i) text += "wait 5\nagain" + tap.substr(3) + "\n";
  text += std::string(trouble.later) + "backend ok\nwait 5\nsettle\n" + last;
  End end{seed == 1 ? held.Play(text, folder.path)
                    : PlayApart(LinesBefore(lines, each) + text, folder.path, seed)};
  const bool isPaid = tap.contains("Phone/");
  const bool startsAnew = comesBack || isPaid || after.contains("die") || *trouble.later;
  const auto note = [&] {
    if (!end.error.empty()) return;
    end.has = ReadFile(folder.path + "/has");
    end.remembered = ReadFile(folder.path + "/remembered");
  };
  if (!last.empty()) note();  // they have played on, and pay for it
  if (end.error.empty() && startsAnew)
    end.error = PlayApart("allow /^/\nwait 10\nsettle\nwait 5\nsettle\n", folder.path, seed);
  if (last.empty()) note();
  if (end.error.empty() && IsPaymentOpen(folder.path)) end.error = "A payment is still open";
  KeepLog(folder.path);
  return end;
}

constexpr const char* chance = "can't be told, since the server draws";

// How often the tap has counted, in words; an error where it can't be told.
class Judge {
 public:
  Judge(Held& held, const Lines& lines, const Case& each) : _held(held), _lines(lines), _case(each) {}

  std::string Explain(const End& end, const Trouble& trouble) {
    if (!end.error.empty()) return end.error;
    const bool isPaid = _lines[_case.line].contains("Phone/Buy");
    std::string others;
    const bool isTappedTwice = std::string_view(trouble.after).contains("again");
    for (const int taps : {1, 0, 2}) {
      if (taps == 2 && !isTappedTwice) break;
      const End& well = Know(trouble.later, taps, 1);
      if (taps == 1 && !well.error.empty()) return "Without trouble, too: " + well.error;
      if (well != end) {
        others += " (" + well.has + well.error + ")";
        continue;
      }
      if (taps == 0 && isPaid) return "It was paid for and never came";
      // What didn't come must still be there to be had.
      if (taps == 0 && well.remembered != end.remembered)
        return "Nothing came, but the server remembers more";
      return "";
    }
    // Where the server draws, one more question changes what comes.
    for (const int taps : {1, 2})
      if (Know(trouble.later, taps, 1) != Know(trouble.later, taps, 2)) return chance;
    return end.has + "; tapped once, never and twice without trouble:" + others;
  }

 private:
  const End& Know(const std::string& later, int taps, uint64_t seed) {
    const auto [known, isNew] = _known.try_emplace({later, taps, seed});
    if (isNew) known->second = Try(_held, _lines, _case, {"", "", "wait 3\n", later.c_str()}, taps, seed);
    return known->second;
  }

  Held& _held;
  const Lines& _lines;
  const Case _case;
  std::map<std::tuple<std::string, int, uint64_t>, End> _known;
};

std::vector<Case> FindCases(const Lines& lines) {
  const game::FreshFolder folder;
  heard.file = folder.path + "/heard";
  std::ofstream(heard.file) << "";
  const std::string error = PlayApart(play::WithSteps(lines), folder.path);
  if (!error.empty()) {
    KeepLog(folder.path);
    throw std::runtime_error("The script itself fails. " + error);
  }
  std::vector<Case> cases;
  std::set<std::string> known;
  std::istringstream file(ReadFile(heard.file));
  for (Case each; file >> each.line >> each.command;) {
    const std::string& line = lines[each.line];
    const std::string kind = line.contains("Phone/") ? "paid " : "";
    if (line.starts_with("tap") && known.insert(kind + each.command).second) cases.push_back(each);
  }
  return cases;
}

// --- All of them, or some

struct Options {
  Lines scripts;
  std::optional<uint64_t> seed;  // draws
  size_t count = 10;             // pairs
  size_t jobs = 1;               // at once
  std::regex only{""};
  std::string taps;  // a file
};

Options Read(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string word = arguments[i];
    if (!word.starts_with("--")) {
      options.scripts.push_back(word);
      continue;
    }
    if (++i == count) throw std::invalid_argument(word + " needs a value");
    if (word == "--project")
      project = arguments[i];
    else if (word == "--seed")
      options.seed = std::stoull(arguments[i]);
    else if (word == "--count")
      options.count = std::stoull(arguments[i]);
    else if (word == "--jobs")
      options.jobs = std::max(1ul, std::stoul(arguments[i]));
    else if (word == "--only")
      options.only = arguments[i];
    else if (word == "--logs")
      std::filesystem::create_directories(logs = arguments[i]), play::isAlone = true;
    else if (word == "--taps")
      options.taps = arguments[i];
    else
      throw std::invalid_argument("There is no option " + word);
  }
  if (options.scripts.empty()) options.scripts = play::ScriptsOf(project);
  std::ranges::sort(options.scripts);
  return options;
}

// Does the work of each number below the count in a process of its own, so many at once. Gives what each
// returned.
std::vector<std::string> ShareOut(size_t count, size_t atOnce,
                                  const std::function<std::string(size_t)>& work) {
  const game::FreshFolder folder;
  const auto file = [&](size_t i) { return folder.path + "/" + std::to_string(i); };
  std::fflush(nullptr);
  size_t running = 0;
  for (size_t i = 0; i < count || running > 0;) {
    if (i == count || running == atOnce) {
      wait(nullptr);
      --running;
      continue;
    }
    if (fork() == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      if (!std::freopen("/dev/null", "w", stderr)) _exit(1);  // games talk much
      try {
        std::ofstream(file(i)) << work(i);
      } catch (const std::exception& error) {  // which mustn't leave here: the folder is the first process's
        std::printf("%s\n", error.what());
      }
      std::fflush(nullptr);
      _exit(0);
    }
    ++running;
    ++i;
  }
  std::vector<std::string> results;
  for (size_t i = 0; i < count; ++i) results.push_back(ReadFile(file(i)));
  return results;
}

// A tap of a script, and the troubles that it is to meet.
struct Trial {
  std::string file;
  Lines lines;
  Case tap;
  std::vector<Trouble> troubles;
};

// What couldn't be taken may come then, or go on waiting where it is, as for whoever left without a tap.
std::string ExplainNextVisit(Held& held, const Trial& trial, const Trouble& trouble, Judge& judge) {
  const End end = Try(held, trial.lines, trial.tap, trouble, 1, 1, true);
  const std::string wrong = judge.Explain(end, trouble);
  const bool isPaid = trial.lines[trial.tap.line].contains("Phone/");
  if (wrong.empty() || isPaid || !end.error.empty()) return wrong;
  return end == Try(held, trial.lines, trial.tap, trouble, 0, 1, true) ? "" : wrong;
}

// How many were wrong.
int CountWrong(const Trial& trial) {
  Held held(LinesBefore(trial.lines, trial.tap));
  Judge judge(held, trial.lines, trial.tap);
  int failures = 0;
  for (const Trouble& trouble : trial.troubles) {
    std::string wrong = judge.Explain(Try(held, trial.lines, trial.tap, trouble), trouble);
    if (!wrong.empty() && wrong != chance) wrong = ExplainNextVisit(held, trial, trouble, judge);
    std::printf("%s, line %zu, %s, %s: %s\n", trial.file.c_str(), trial.tap.line + 1,
                trial.tap.command.c_str(), trouble.name, wrong.empty() ? "ok" : wrong.c_str());
    if (!logs.empty() && !wrong.empty()) std::printf("  its log: %d.log\n", getpid());
    failures += !wrong.empty() && wrong != chance;
  }
  return failures;
}

struct Found {
  std::string file;
  Case tap;
};

std::vector<Found> ReadTaps(std::istream& text) {
  std::vector<Found> taps;
  for (Found each; text >> each.file >> each.tap.line >> each.tap.command;) taps.push_back(each);
  return taps;
}

// Plays the scripts, so many at once, unless an earlier run has written down what it found.
std::vector<Found> FindTaps(const Options& options, const Lines& scripts) {
  if (std::ifstream known(options.taps); known) return ReadTaps(known);
  std::string all;
  for (const std::string& found : ShareOut(scripts.size(), options.jobs, [&](size_t i) {
         std::string text;
         try {
           for (const Case& each : FindCases(play::ReadLines(scripts[i])))
             text += scripts[i] + " " + std::to_string(each.line) + " " + each.command + "\n";
         } catch (const std::exception& error) {
           std::printf("%s: %s\n", scripts[i].c_str(), error.what());
         }
         return text;
       }))
    all += found;
  if (!options.taps.empty()) std::ofstream(options.taps) << all;
  std::istringstream text(all);
  return ReadTaps(text);
}

// Each command once, by the first script that has it; payments in all.
std::vector<Trial> FindTrials(const Options& options, const Lines& scripts, std::set<std::string>& known) {
  std::vector<Trial> trials;
  for (const auto& [file, tap] : FindTaps(options, scripts)) {
    const Lines lines = play::ReadLines(file);
    const bool isPaid = lines.at(tap.line).contains("Phone/");
    if (!known.insert((isPaid ? file : "") + tap.command).second) continue;
    Trial trial{file, lines, tap, {}};
    for (const Trouble& trouble : troubles)
      if (std::regex_search(tap.command + ", " + trouble.name, options.only))
        trial.troubles.push_back(trouble);
    if (!trial.troubles.empty()) trials.push_back(trial);
  }
  return trials;
}

// A few pairs of each script that is drawn.
std::vector<Trial> DrawTrials(const Options& options) {
  constexpr size_t some = 2;
  std::mt19937_64 random(*options.seed);
  Lines scripts = options.scripts;
  std::ranges::shuffle(scripts, random);
  std::vector<Trial> drawn;
  std::set<std::string> known;
  for (const std::string& file : scripts) {
    std::vector<Trial> pairs;
    for (const Trial& trial : FindTrials(options, {file}, known))
      for (const Trouble& trouble : trial.troubles)
        pairs.push_back({trial.file, trial.lines, trial.tap, {trouble}});
    std::ranges::shuffle(pairs, random);
    pairs.resize(std::min({pairs.size(), some, options.count - drawn.size()}));
    std::ranges::move(pairs, std::back_inserter(drawn));
    if (drawn.size() == options.count) break;
  }
  return drawn;
}

// True when nothing is wrong.
bool RunAll(const Options& options) {
  std::set<std::string> known;
  const std::vector<Trial> trials =
      options.seed ? DrawTrials(options) : FindTrials(options, options.scripts, known);
  size_t count = 0;
  for (const Trial& trial : trials) count += trial.troubles.size();
  std::printf("%zu taps, %zu pairs\n", trials.size(), count);
  int failures = 0;
  for (const std::string& wrong :
       ShareOut(trials.size(), options.jobs, [&](size_t i) { return std::to_string(CountWrong(trials[i])); }))
    failures += wrong.empty() ? 1 : std::stoi(wrong);  // it may have died
  std::printf("%zu pairs, %d wrong\n", count, failures);
  return failures == 0 && count > 0;
}

}  // namespace

int main(int count, char** arguments) try {
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  return RunAll(Read(count, arguments)) ? 0 : 1;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
