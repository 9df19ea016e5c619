// Lets troubles meet all that is sold. In the end the server's books must say that each payment was given
// once, to who has paid, and that none is left open; what can be had once was sold once; and the game shows
// the coins that the player has, and never more. The play scripts are the table of sales: each place where
// one pays in the phone's store is tried with each trouble, and whoever has paid tries to buy the same again.
//
//   build/play/sales [--project NAME] [--jobs N] [--seed N [--count N]] [--only PATTERN] [--logs FOLDER]
//                    [SCRIPT...]
//
// All take some minutes; a seed draws ten, or as many as said. The pattern is of "SCRIPT:LINE TROUBLE". The
// folder gets the log of each that went wrong.
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <random>
#include <regex>
#include <set>
#include <stdexcept>

#include "CloseAll.h"
#include "Scripts.h"
#include "Touch.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "backend/TestClient.h"
#include "backend/records/Clock.h"
#include "engine/UntilOrAfter.h"
#include "engine/platform/Device.h"
#include "framework/frame/CoroutineHelper.h"
#include "game/FreshFolder.h"
#include "game/Showcase.h"
#include "ui/windows/WindowClasses.h"
#include "ui/windows/WindowManager.h"

using namespace engine;
using backend::Json;
using play::Lines;
using Arguments = PlayScript::Arguments;

namespace {

struct Trouble {
  const char* name;
  const char* before;
  const char* after;  // "again" tries to buy the same once more
};
constexpr Trouble troubles[] = {
    {"at once", "", "wait 1\nagain\n"},
    {"confirmed late", "backend fail purchase.confirm 500\n", "wait 1\nagain\nbackend ok\nwait 12\nagain\n"},
    {"long on the store's sheet", "pause 90\n", "wait 1\nagain\n"},
    {"another account logs in", "backend fail purchase.confirm 500\n",
     "wait 1\naccount\nbackend ok\nwait 12\nrestart\n"},
    {"a guest logs in", "backend fail purchase.confirm 500\n",
     "wait 1\naccount guest\nbackend ok\nwait 12\nrestart\n"},
    {"game killed", "backend drop purchase.confirm\n",
     "wait 0.3\nrestart\nreopen\nagain\nbackend ok\nagain\n"},
    {"game killed, store slow", "backend drop purchase.confirm\n",
     "wait 0.3\nbackend ok\nbackend delay phone/orders 4\nrestart\nreopen\nagain\nagain\n"},
    {"answer lost", "backend lose purchase.confirm\nbackend once purchase.confirm\n", "wait 20\nagain\n"},
    {"no answer for a while", "backend hang purchase.confirm\n",
     "wait 20\nagain\nbackend ok\nwait 20\nagain\n"}};

// What all three games sell, beside what their scripts buy.
constexpr struct {
  const char *window, *button;
} shops[] = {{"BankWindow", "BankWindowSlot/Buy[5]"},
             {"BuyVipStatusWindow", "Offer/Buy"},
             {"PigBonusWindow", "PigBonusWindowContent/Buy"},
             {"DiscountEventWindow", "Opened/Buy"},
             {"GatchaWindow", "Offer1/Buy"}};

// --- The server's books

// The last record of each key. The server writes a line whenever one changes.
std::map<std::string, Json> ReadRecords(const std::string& file) {
  std::map<std::string, std::string> last;
  std::ifstream text(file);
  for (std::string line; std::getline(text, line);)
    if (line.starts_with("{\"") && line.ends_with('}')) last[line.substr(2, line.find('"', 2) - 2)] = line;
  std::map<std::string, Json> records;
  for (const auto& [key, line] : last) records[key] = Json::Parse(line, 1000)[key];
  return records;
}
std::map<std::string, Json> ReadOrders(const std::string& folder) {
  return ReadRecords(folder + "/server.json.orders");
}
std::map<std::string, Json> ReadPlayers(const std::string& folder) {
  return ReadRecords(folder + "/server.json");
}

std::string BuyerOf(const Json& order) {
  const std::string payload = Json::Parse(order["receipt"].Text())["developerPayload"].Text();
  return payload.substr(0, payload.find(','));
}

// What is wrong; empty when nothing is.
std::string Check(const std::string& folder, bool buyerMayTakeItAlong) {
  static const std::regex onlyOnce(
      "coins_first|promo_starter|vip|vip_sale|challenge_key|(discount|endless)_.*");
  const auto players = ReadPlayers(folder);
  const std::string before = ReadFile(folder + "/orders-before");
  std::map<std::string, int> sold;
  for (const auto& [token, order] : ReadOrders(folder)) {
    const std::string product = order["productId"].Text(), owner = order["player"].Text();
    if (!order["isConsumed"].Truth()) return product + " is still open in the store";
    const auto given = std::ranges::count_if(
        players, [&](const auto& player) { return !player.second["purchases"][token].IsNull(); });
    if (given != 1) return product + " was given " + std::to_string(given) + " times";
    if (players.at(owner)["purchases"][token].IsNull()) return product + " isn't where the order says";
    if (owner != BuyerOf(order) && !buyerMayTakeItAlong) return product + " went to somebody else";
    if (!before.contains(token) && ++sold[product] > 1 && std::regex_match(product, onlyOnce))
      return product + " was sold twice";
  }
  return sold.empty() ? "Nothing was bought" : "";
}

// --- What the game shows

int64_t CoinsOnServer(const app::SlotUserProfile& player) {
  return ReadPlayers(World::Current().folder)[player.uid]["money"].Integer();
}

std::string tooManyCoins;  // what was wrong when the game showed some that the server hadn't given

// Looks at each change, for the next profile soon puts it right.
Task<> WatchCoins() {
  for (int64_t shown = 0;; co_await NextFrame()) {
    const auto* player = app::User::UserData();
    if (!player || player->money == shown) continue;
    shown = player->money;
    if (const int64_t has = CoinsOnServer(*player); shown > has && tooManyCoins.empty())
      tooManyCoins =
          "The game showed " + std::to_string(shown) + " coins when the server had " + std::to_string(has);
  }
}
void Watch() {
  static const PerWorld<TaskHandle> watching;
  if (!watching->IsRunning()) *watching = framework::CoroutineHelper::Start(WatchCoins());
}

// --- What the player does

// What the player was about to buy: the window, and the button there.
struct Sale {
  std::string window, button;
} sale;

Task<> NoteSale(Arguments arguments) {
  Watch();
  const ui::WindowManager& windows = ui::WindowManager::Current();
  sale = {"", arguments.at(0)};
  for (const ui::WindowClass& each : ui::WindowClasses())
    if (windows.IsWindowTop(each.type)) sale.window = each.name;
  std::string tokens;
  for (const auto& [token, order] : ReadOrders(World::Current().folder)) tokens += token + "\n";
  std::ofstream(World::Current().folder + "/orders-before") << tokens;
  co_return;
}

// "Buy[2]" is the third of them.
std::optional<Vector2> FindButton(std::string name) {
  size_t index = 0;
  if (const size_t bracket = name.rfind('['); name.ends_with(']') && bracket != name.npos) {
    index = std::stoul(name.substr(bracket + 1));
    name.resize(bracket);
  }
  std::vector<Ref<TouchItem>> items;
  for (const auto& item : World::Current().Root().FindAll<TouchItem>())
    if (item->Owner().IsAt(name)) items.push_back(item);
  return index < items.size() ? play::WhereToTouch(*items[index]) : std::nullopt;
}

// Takes what has come and reads what is said.
Task<> TouchSomething(int turn = 0) {
  for (const char* word : {"Take", "LastAnswer", "Collect", "Ok", "Claim", "Dark", "Refuse", "Leave"})
    if (const auto place = FindButton(word)) co_return co_await play::TouchAt(*place);
  if (turn % 4 == 3) World::Current().Post([] { Touches::Key("Escape"); });
}

// Buys the same once more, if it is still for sale.
Task<> Again(Arguments) {
  for (int i = 0; i < 10; ++i) {
    if (const auto place = FindButton(sale.button)) {
      co_await play::TouchAt(*place);
      co_await Seconds(1);
      if (const auto pay = FindButton("Phone/Buy")) co_await play::TouchAt(*pay);
      co_return co_await Seconds(1);
    }
    co_await TouchSomething();
    co_await Seconds(0.3);
  }
}

Task<> UntilReady() {
  co_await UntilOrAfter(30, [] { return ui::WindowManager::Current().CanOpenWindows(); });
  co_await Seconds(1);
}

Task<> Open(Arguments arguments) {
  const auto window = std::ranges::find(ui::WindowClasses(), arguments.at(0), &ui::WindowClass::name);
  co_await UntilReady();
  co_await game::StartEventOf(*window, game::BackendWord(play::server->Url()));
  co_await play::CloseAll();
  window->show();
  co_await Seconds(1.5);
}

// Comes back to the shop after a start.
Task<> Reopen(Arguments) {
  Watch();
  const auto window = std::ranges::find(ui::WindowClasses(), sale.window, &ui::WindowClass::name);
  co_await UntilReady();
  if (window != ui::WindowClasses().end() && !ui::WindowManager::Current().IsWindowOpened(window->type))
    World::Current().Guard(window->show);
  co_await Seconds(1.5);
}

// Somebody else goes on playing on this device. A guest is one who has no account in any network.
Task<> ChangeAccount(Arguments arguments) {
  const bool isGuest = !arguments.empty();
  if (!isGuest)
    co_await game::BackendWord(play::server->Url())({"set", "social", R"({"fb":{"id":"somebody"}})"});
  backend::TestClient other(play::server->Url(), Device::Id());
  other.time = backend::WriteMoment(backend::Moment(World::Current().Now().utc));
  other.CreateUser();
  app::ServiceProvider::userServices->UpdateUserIdAndTokenAsync(other.user["uid"].Text(),
                                                                other.user["token"].Text(), nullptr, nullptr);
  co_await Seconds(3);
}

// Until the store has no open payment and the game shows what the server has, and a moment longer.
Task<> Settle(Arguments) {
  Watch();
  constexpr double patience = 90, calm = 3;
  const auto& now = World::Current().Now();
  const double end = now.real + patience;
  double since = now.real;
  for (int turn = 0; now.real < since + calm; ++turn) {
    const std::string& folder = World::Current().folder;
    const auto* player = app::User::UserData();
    const int64_t shown = player ? player->money : -1;
    const int64_t has = player ? CoinsOnServer(*player) : 0;
    const bool isOpen = std::ranges::any_of(
        ReadOrders(folder), [](const auto& order) { return !order.second["isConsumed"].Truth(); });
    if (shown != has || isOpen) {
      since = now.real;
      if (now.real > end)
        throw std::runtime_error(isOpen ? "A payment stays open"
                                        : "The game shows " + std::to_string(shown) +
                                              " coins, the server has " + std::to_string(has));
      co_await TouchSomething(turn);
    }
    co_await Seconds(0.5);
  }
  if (!tooManyCoins.empty()) throw std::runtime_error(tooManyCoins);
}

// --- All sales

struct Trial {
  std::string name;
  Lines lines;         // until one pays
  std::string button;  // that has led there
  Trouble trouble;
};

std::string project = "velmora", logs;

std::vector<Trial> FindTrials(const std::string& script) {
  std::vector<Trial> trials;
  std::string button;
  Lines before;
  for (const std::string& line : play::ReadLines(script)) {
    std::istringstream words(line);
    std::string word, name;
    words >> word >> name;
    const std::string place =
        std::filesystem::path(script).stem().string() + ":" + std::to_string(before.size() + 1) + " ";
    if (word == "tap" && name == "Phone/Buy")
      for (const Trouble& trouble : troubles)
        trials.push_back({place + trouble.name, before, button, trouble});
    if (word == "tap" && !name.starts_with("Phone/")) button = name;
    before.push_back(line);
  }
  return trials;
}

std::vector<Trial> FindTrialsInShops() {
  std::vector<Trial> trials;
  for (const auto& [window, button] : shops)
    for (const Trouble& trouble : troubles)
      trials.push_back({std::string(window) + " " + trouble.name,
                        {"ready", "backend set level 10", "restart", std::string("open ") + window,
                         std::string("tap ") + button},
                        button,
                        trouble});
  return trials;
}

// What is wrong; empty when nothing is.
std::string Try(const Trial& trial) {
  const game::FreshFolder folder;
  std::string text = "allow /^/\n";
  for (const std::string& line : trial.lines) text += line + "\n";
  text += "backend ok\nuntil Phone/Buy\nnote " + trial.button + "\n" + trial.trouble.before +
          "tap Phone/Buy\n" + trial.trouble.after + "backend ok\nsettle\n";
  const std::string error = play::Play(text, project, folder.path,
                                       {{"ready", [](Arguments) { return UntilReady(); }},
                                        {"open", Open},
                                        {"note", NoteSale},
                                        {"again", Again},
                                        {"reopen", Reopen},
                                        {"account", ChangeAccount},
                                        {"settle", Settle}});
  const bool isGuest = std::string_view(trial.trouble.after).contains("guest");
  return error.empty() ? Check(folder.path, isGuest) : error;
}

struct Options {
  Lines scripts;
  std::optional<uint64_t> seed;
  size_t count = 10, jobs = 1;
  std::regex only{""};
  bool hasShops = false;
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
    const std::string value = arguments[i];
    if (word == "--project")
      project = value;
    else if (word == "--seed")
      options.seed = std::stoull(value);
    else if (word == "--count")
      options.count = std::stoul(value);
    else if (word == "--jobs")
      options.jobs = std::max(1ul, std::stoul(value));
    else if (word == "--only")
      options.only = value;
    else if (word == "--logs")
      logs = value;
    else
      throw std::invalid_argument("There is no option " + word);
  }
  options.hasShops = options.scripts.empty();
  if (options.scripts.empty()) options.scripts = play::ScriptsOf(project);
  std::ranges::sort(options.scripts);
  return options;
}

// Each in a process of its own, whose log is kept where it was wrong. Gives how many were.
int RunAll(const std::vector<Trial>& trials, size_t atOnce) {
  const game::FreshFolder folder;
  int wrong = 0;
  size_t running = 0;
  const auto wait = [&] {
    int status = 0;
    ::wait(&status);
    wrong += status != 0;
    --running;
  };
  for (const Trial& trial : trials) {
    if (running == atOnce) wait();
    std::fflush(nullptr);
    if (fork() == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      const std::string log = (logs.empty() ? folder.path : logs) + "/" + std::to_string(getpid());
      if (!std::freopen(log.c_str(), "w", stderr)) _exit(1);  // games talk much
      const std::string error = Try(trial);
      const std::string note = logs.empty() || error.empty() ? "" : " (" + log + ")";
      std::printf("%s: %s%s\n", trial.name.c_str(), error.empty() ? "ok" : error.c_str(), note.c_str());
      std::fflush(nullptr);
      _exit(!error.empty());
    }
    ++running;
  }
  while (running > 0) wait();
  return wrong;
}

}  // namespace

int main(int count, char** arguments) try {
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  const Options options = Read(count, arguments);
  std::vector<Trial> trials = options.hasShops ? FindTrialsInShops() : std::vector<Trial>();
  for (const std::string& script : options.scripts)
    std::ranges::move(FindTrials(script), std::back_inserter(trials));
  std::erase_if(trials, [&](const Trial& trial) { return !std::regex_search(trial.name, options.only); });
  if (options.seed) {
    std::mt19937_64 random(*options.seed);
    std::ranges::shuffle(trials, random);
    trials.resize(std::min(trials.size(), options.count));
  }
  const int wrong = RunAll(trials, options.jobs);
  std::printf("%zu sales, %d wrong\n", trials.size(), wrong);
  return wrong == 0 && !trials.empty() ? 0 : 1;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
