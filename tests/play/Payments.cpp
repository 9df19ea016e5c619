// Buys coins while the game and its server are killed, mostly between a payment and the moment when the
// player has got it. In the end each payment must have given its coins once, and no log may tell a receipt:
//
//   build/play/payments [KILLS] [WINDOW CARD]
//
// The window is the bank, or that of an event whose cards have the class CARD, such as
// "GatchaWindow GatchaWindowBuyView".
#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <random>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "backend/Game.h"
#include "backend/Shop.h"

using namespace std::chrono_literals;

namespace {

struct Files {
  Files() { std::filesystem::create_directories(folder); }
  ~Files() { std::filesystem::remove_all(folder); }

  std::string window = "BankWindow", card = "BankWindowSlot";  // where the player buys
  int cards = 6;
  const std::string folder =
      std::filesystem::temp_directory_path() / ("payments." + std::to_string(getpid()));
  const std::string state = folder + "/server.json", orders = state + ".orders";
  const std::string script = folder + "/script", log = folder + "/log";
};

std::string Read(const std::string& path) {
  std::ostringstream text;
  text << std::ifstream(path).rdbuf();
  return text.str();
}

// The game with the server that it brings.
pid_t StartGame(const Files& files, const std::string& script) {
  std::ofstream(files.script) << script;
  const std::string program =
      std::filesystem::read_symlink("/proc/self/exe").replace_filename("game").string();
  std::string words[] = {program,  "--headless", "--folder", files.folder,
                         "--show", files.window, "--script", files.script};
  std::vector<char*> arguments;
  for (auto& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  for (const int output : {STDOUT_FILENO, STDERR_FILENO})
    posix_spawn_file_actions_addopen(&actions, output, files.log.c_str(), O_WRONLY | O_CREAT | O_APPEND,
                                     0600);
  pid_t process = 0;
  const int error = posix_spawn(&process, program.c_str(), &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  if (error != 0) throw std::system_error(error, std::generic_category(), program);
  return process;
}

bool HasEnded(pid_t process) { return waitpid(process, nullptr, WNOHANG) != 0; }

pid_t ServerOf(pid_t game) {
  pid_t server = 0;
  const std::string number = std::to_string(game);
  std::ifstream("/proc/" + number + "/task/" + number + "/children") >> server;
  return server;
}

// Buys on and on, takes what it gets, and doesn't mind what fails.
std::string BuyAll(const Files& files) {
  std::string script = "allow /./\nuntil " + files.window + " \"$1.99\"\nwait 0.5\n";
  for (int i = 0; i < 50; ++i)
    script += "tap " + files.card + "/Buy[" + std::to_string(i % files.cards) +
              "]\ntap Phone/Buy\nuntil Take\nwait 0.5\ntap Take\ngone ThanksWindow\n";
  return script;
}

bool IsPaymentOpen(const Files& files) {
  const std::string orders = Read(files.orders);
  const size_t last = orders.rfind('\n', orders.size() - std::min<size_t>(orders.size(), 2));
  return !orders.empty() && !orders.substr(last + 1).contains("isConsumed");
}

// Plays until something is paid, and a moment longer. A server that is killed alone is started again by the
// game, which may go on for a while.
void PlayAndKill(const Files& files, std::mt19937& random) {
  const pid_t game = StartGame(files, BuyAll(files));
  std::this_thread::sleep_for(std::chrono::milliseconds(random() % 500));
  const auto end = std::chrono::steady_clock::now() + 10s;
  while (!IsPaymentOpen(files) && std::chrono::steady_clock::now() < end && !HasEnded(game))
    std::this_thread::sleep_for(20us);
  std::this_thread::sleep_for(std::chrono::microseconds(random() % 1500));
  if (random() % 2 == 0) {
    if (const pid_t server = ServerOf(game)) kill(server, SIGKILL);
    std::this_thread::sleep_for(std::chrono::milliseconds(random() % 300));
  }
  kill(game, SIGKILL);
  waitpid(game, nullptr, 0);
}

struct Books {
  int64_t payments = 0, coins = 0, balance = 0, open = 0;
  std::vector<std::string> secrets = {};
};
// What was paid, and what the player has.
Books ReadBooks(const Files& files) {
  constexpr int64_t firstCoins = 10'000;
  const backend::Game server({.state = files.state});
  Books books{.coins = firstCoins, .balance = server.players.FindNewest().value().Money()};
  for (const auto& [token, order] : server.orders.All()) {
    ++books.payments;
    books.coins +=
        backend::Products::CardOf(backend::Products::Get(order["productId"].Text()))["coins"].Integer();
    books.open += !order["isConsumed"].Truth();
    books.secrets.insert(books.secrets.end(), {token, order["signature"].Text()});
  }
  return books;
}

std::string WithCommas(int64_t number) {
  std::string text = std::to_string(number);
  for (int i = int(text.size()) - 3; i > 0; i -= 3) text.insert(size_t(i), ",");
  return text;
}

}  // namespace

int main(int count, char** arguments) try {
  const int kills = count > 1 ? std::stoi(arguments[1]) : 10;
  Files files;
  if (count > 3) {
    files.window = arguments[2];
    files.card = arguments[3];
    files.cards = 3;
  }
  std::mt19937 random(std::random_device{}());
  Books before;
  int hits = 0;
  for (int i = 0; i < kills; ++i) {
    PlayAndKill(files, random);
    before = ReadBooks(files);
    hits += before.open > 0;
  }
  // Whoever is left in peace gets what is still open, and sees it.
  const pid_t game =
      StartGame(files, "allow /./\nuntil Balance \"" + WithCommas(before.coins) + "\"\nwait 5\n");
  int status = 0;
  waitpid(game, &status, 0);
  const Books after = ReadBooks(files);
  std::printf("%d kills, %d of them with a payment on its way; %lld payments in all\n", kills, hits,
              static_cast<long long>(after.payments));
  if (after.payments == 0) throw std::runtime_error("Nothing was bought");
  if (after.balance != after.coins)
    throw std::runtime_error("The player has " + WithCommas(after.balance) + " coins instead of " +
                             WithCommas(after.coins));
  if (status != 0) throw std::runtime_error("The game doesn't show the coins");
  if (after.open != 0) throw std::runtime_error("The store still has open payments");
  const std::string log = Read(files.log);
  for (const std::string& secret : after.secrets)
    if (log.contains(secret)) throw std::runtime_error("The log tells a receipt");
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
