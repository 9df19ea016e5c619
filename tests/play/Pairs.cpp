// Lets the network, the server, the phone or the event fail at the very moment when something is paid, taken
// or sold. In the end the game has to show what the server has, each reward has come once, nothing was paid
// twice, and nothing that was paid for is lost. The play scripts are the table of situations: each tap that
// changes the player's coins is tried with each trouble.
//
//   build/test/pairs [--project NAME] [--seed N [--count N]] [--only WORDS] [SCRIPT...]
//
// All pairs of all scripts take hours; a seed draws ten, or as many as said. The words are of a command or a
// trouble.
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <random>
#include <set>
#include <stdexcept>

#include "Scripts.h"
#include "Touch.h"
#include "app/player/User.h"
#include "engine/World.h"
#include "engine/touch/TouchItem.h"
#include "framework/json/Json.h"
#include "game/FreshFolder.h"

using namespace engine;
using play::Lines;
using Arguments = PlayScript::Arguments;

namespace {

std::string project = "velmora";

// --- The troubles

// "$" is the command. What follows the tap goes on from there.
struct Trouble {
  const char* name;
  const char* before;
  const char* after;
  const char* later = "";  // happens without trouble, too
};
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
};

std::string With(std::string text, const std::string& command) {
  for (size_t at; (at = text.find('$')) != text.npos;) text.replace(at, 1, command);
  return text;
}

// --- The player's coins

// The server writes a line whenever a player's record changes.
int64_t CoinsOnServer() {
  const std::string uid = app::User::UserData() ? app::User::UserData()->uid : "";
  std::ifstream file(World::Current().folder + "/server.json");
  std::string last;
  for (std::string line; std::getline(file, line);)
    if (line.starts_with("{\"" + uid + "\"")) last = std::move(line);
  if (uid.empty() || last.empty()) return 0;
  return framework::JsonObject(last).GetObject(uid).GetInt64("money");
}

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
  int64_t coins = 0;
  std::vector<Sent> open;  // commands on their way
  std::string file;        // a line for each command that has changed the coins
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

void NoteAnswer(const std::string& answered) {
  const bool isPayment = answered == "purchase.confirm";
  const int64_t before = std::exchange(heard.coins, CoinsOnServer());
  if (heard.coins != before || isPayment)
    for (const Sent& sent : heard.open)
      if (!OnlyAsks(sent.command) && (!isPayment || sent.command == answered))
        std::ofstream(heard.file, std::ios::app) << sent.step << " " << sent.command << "\n";
  const auto sent = std::ranges::find(heard.open, answered, &Sent::command);
  if (sent != heard.open.end()) heard.open.erase(sent);
}

Task<> NoteStep(Arguments arguments) {
  heard.step = std::stoul(arguments.at(0));
  heard.coins = CoinsOnServer();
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

// Rewards may wait behind a button, and questions for an answer.
Task<> TouchSomething(int turn) {
  static const Lines words{"Take", "Collect", "Ok", "Claim", "Refuse", "Dark", "Close", "Leave", "Accept"};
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
      std::ofstream(World::Current().folder + "/coins") << has;
      co_return;
    }
    co_await Seconds(0.5);
  }
}

// --- One run

// In a process of its own, which may be killed. Empty where every line held.
std::string PlayApart(const std::string& text, const std::string& folder, uint64_t seed = 1) {
  const std::string result = folder + "/result", log = folder + "/log";
  std::ofstream(result, std::ios::trunc) << "The game died";
  std::fflush(nullptr);
  const pid_t process = fork();
  if (process == 0) {
    if (!std::freopen(log.c_str(), "a", stderr) || !std::freopen(log.c_str(), "a", stdout)) _exit(1);
    std::string error;
    try {
      error = play::Play(text, project, folder,
                         {{"step", NoteStep}, {"again", Again}, {"die", Die}, {"settle", Settle}}, seed);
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

// What has come of a tap and its trouble.
struct End {
  std::string error;
  int64_t coins = 0;
  bool operator==(const End&) const = default;
};

// The store keeps its payments until the game has got what they bring.
bool IsPaymentOpen(const std::string& folder) {
  std::map<std::string, std::string> orders;
  std::ifstream file(folder + "/server.json.orders");
  for (std::string line; std::getline(file, line);) orders[line.substr(0, line.find(':'))] = line;
  return std::ranges::any_of(orders,
                             [](const auto& order) { return !order.second.contains("\"isConsumed\":true"); });
}

// Plays up to the tap, taps it so many times, lets the trouble happen, and looks what the player has then,
// also at the next start.
End Try(const Lines& lines, const Case& each, const Trouble& trouble, int taps = 1, uint64_t seed = 1,
        bool comesBack = false) {
  const game::FreshFolder folder;
  std::string text = "allow /./\n";
  for (size_t i = 0; i < each.line; ++i) text += lines[i] + "\n";
  const std::string& tap = lines[each.line];
  std::string after = With(trouble.after, each.command);
  if (const size_t at = after.find("again"); at != after.npos) after.insert(at + 5, tap.substr(3));
  text += "backend ok " + each.command + "\n";  // the script may have a trouble of its own there
  if (taps > 0) text += With(trouble.before, each.command) + tap + "\n" + after;
  if (taps == 0 && comesBack) text += "die\n";
  for (int i = 1; i < taps; ++i) text += "wait 5\nagain" + tap.substr(3) + "\n";
  text += std::string(trouble.later) + "backend ok\nwait 5\nsettle\n";
  End end{PlayApart(text, folder.path, seed)};
  const bool isPaid = tap.contains("Phone/");
  const bool startsAnew = comesBack || isPaid || after.contains("die") || *trouble.later;
  if (end.error.empty() && startsAnew)
    end.error = PlayApart("allow /./\nwait 10\nsettle\nwait 5\nsettle\n", folder.path, seed);
  if (end.error.empty()) end.coins = std::stoll(ReadFile(folder.path + "/coins"));
  if (end.error.empty() && IsPaymentOpen(folder.path)) end.error = "A payment is still open";
  return end;
}

// How often the tap has counted, in words; an error where it can't be told.
class Judge {
 public:
  Judge(const Lines& lines, const Case& each) : _lines(lines), _case(each) {}

  std::string Explain(const End& end, const Trouble& trouble) {
    if (!end.error.empty()) return end.error;
    const bool isPaid = _lines[_case.line].contains("Phone/Buy");
    std::string others;
    for (const int taps : {1, 0, 2}) {
      const End& well = Know(trouble.later, taps, 1);
      if (well == end) return taps == 0 && isPaid ? "It was paid for and never came" : "";
      others += " " + std::to_string(well.coins) + well.error;
    }
    // Where the server draws, one more question changes what comes.
    for (const int taps : {1, 2})
      if (Know(trouble.later, taps, 1) != Know(trouble.later, taps, 2)) return "";
    return std::to_string(end.coins) + " coins; tapped once, never and twice without trouble:" + others;
  }

 private:
  const End& Know(const std::string& later, int taps, uint64_t seed) {
    const auto [known, isNew] = _known.try_emplace({later, taps, seed});
    if (isNew) known->second = Try(_lines, _case, {"", "", "wait 3\n", later.c_str()}, taps, seed);
    return known->second;
  }

  const Lines& _lines;
  const Case _case;
  std::map<std::tuple<std::string, int, uint64_t>, End> _known;
};

std::vector<Case> FindCases(const Lines& lines) {
  const game::FreshFolder folder;
  heard.file = folder.path + "/heard";
  std::ofstream(heard.file) << "";
  if (const std::string error = PlayApart(play::WithSteps(lines), folder.path); !error.empty())
    throw std::runtime_error("The script itself fails. " + error);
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
  std::string only;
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
    else if (word == "--only")
      options.only = arguments[i];
    else
      throw std::invalid_argument("There is no option " + word);
  }
  const std::string folder = project == "velmora" ? "tests/play" : "tests/play/" + project;
  if (options.scripts.empty())
    for (const auto& file : std::filesystem::directory_iterator(folder))
      if (file.path().extension() == ".play") options.scripts.push_back(file.path());
  std::ranges::sort(options.scripts);
  return options;
}

class Trial {
 public:
  explicit Trial(const Options& options) : _options(options), _random(options.seed.value_or(0)) {}

  // True when nothing is wrong.
  bool Run() {
    Lines scripts = _options.scripts;
    if (_options.seed) std::ranges::shuffle(scripts, _random);
    for (const std::string& file : scripts)
      if (!_options.seed || _tried < _options.count) Play(file);
    std::printf("%zu pairs, %d wrong\n", _tried, _failures);
    return _failures == 0 && _tried > 0;
  }

 private:
  // Each command once, by the first script that has it; payments in all.
  void Play(const std::string& file) {
    const Lines lines = play::ReadLines(file);
    std::vector<std::pair<Case, Trouble>> pairs;
    for (const Case& each : FindCases(lines)) {
      const bool isPaid = lines[each.line].contains("Phone/");
      if (!_known.insert((isPaid ? file : "") + each.command).second) continue;
      for (const Trouble& trouble : troubles)
        if ((each.command + ", " + trouble.name).contains(_options.only)) pairs.emplace_back(each, trouble);
    }
    if (_options.seed) {
      constexpr size_t some = 2;
      std::ranges::shuffle(pairs, _random);
      pairs.resize(std::min({pairs.size(), some, _options.count - _tried}));
    }
    std::map<std::string, Judge> judges;
    for (const auto& [each, trouble] : pairs) {
      Judge& judge = judges.try_emplace(std::to_string(each.line) + each.command, lines, each).first->second;
      std::string wrong = judge.Explain(Try(lines, each, trouble), trouble);
      if (!wrong.empty()) wrong = ExplainNextVisit(lines, each, trouble, judge);
      std::printf("%s, line %zu, %s, %s: %s\n", file.c_str(), each.line + 1, each.command.c_str(),
                  trouble.name, wrong.empty() ? "ok" : wrong.c_str());
      ++_tried;
      _failures += !wrong.empty();
    }
  }

  // What couldn't be taken may come then, or go on waiting where it is, as for whoever left without a tap.
  static std::string ExplainNextVisit(const Lines& lines, const Case& each, const Trouble& trouble,
                                      Judge& judge) {
    const End end = Try(lines, each, trouble, 1, 1, true);
    const std::string wrong = judge.Explain(end, trouble);
    const bool isPaid = lines[each.line].contains("Phone/");
    if (wrong.empty() || isPaid || !end.error.empty()) return wrong;
    return end == Try(lines, each, trouble, 0, 1, true) ? "" : wrong;
  }

  const Options _options;
  std::mt19937_64 _random;
  std::set<std::string> _known;
  size_t _tried = 0;
  int _failures = 0;
};

}  // namespace

int main(int count, char** arguments) try {
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  return Trial(Read(count, arguments)).Run() ? 0 : 1;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
