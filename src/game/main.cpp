#include <SDL.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <fstream>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "FolderLock.h"
#include "FreshFolder.h"
#include "Game.h"
#include "LocalBackend.h"
#include "Taught.h"
#include "engine/content/PlayScript.h"
#include "engine/platform/Files.h"
#include "phone/Phone.h"
#include "phone/PhoneNotifications.h"

// Where it can't be made, the start finds out.
static std::string PlayersFolder() {
  char* const path = SDL_GetPrefPath("", "slots");
  const char* const home = std::getenv("HOME");
  if (!path) return std::string(home ? home : "") + "/slots";
  const std::string folder = path;
  SDL_free(path);
  return folder;
}

// Each project has players of its own, and what they paid for belongs to it alone.
static void GoToFolderOfProject(game::Options& options) {
  if (options.project != "velmora") options.folder += "/" + options.project;
}

// What is played offline is made up, and whoever is shown a window gets a level and an event for it. The game
// remembers what the player has seen of that, and so it happens in a copy of the player's files, which goes
// with the run. A script may go on where another one ended, and testers have tools that change the player.
static std::unique_ptr<game::FreshFolder> CopyForTrial(game::Options& options) {
  const bool isShow = !options.show.empty() && options.script.empty() && !options.isTester;
  if (options.offline.empty() && !isShow) return {};
  auto copy = std::make_unique<game::FreshFolder>();
  std::filesystem::copy(options.folder, copy->path, std::filesystem::copy_options::recursive);
  options.folder = copy->path;
  return copy;
}

// Without another server the game brings its own. Each has its own players, and so a folder for them.
static std::unique_ptr<game::LocalBackend> StartServer(game::Options& options) {
  if (!options.server.empty()) {
    std::string name = options.server;
    std::ranges::replace_if(
        name, [](unsigned char letter) { return !std::isalnum(letter); }, '-');
    options.folder += "/" + name;
    return {};
  }
  auto backend = std::make_unique<game::LocalBackend>(options);
  options.server = backend->Url();
  return backend;
}

static bool CanWriteIn(const std::string& folder) {
  const std::string name = folder + "/written";
  const std::string page(4096, ' ');
  const bool isWritten = bool(std::ofstream(name) << page << std::flush);
  std::error_code error;
  std::filesystem::remove(name, error);
  return isWritten;
}

namespace {

// What the game needs before it begins. Where nothing can be kept, it only tells the player so.
class Ground {
 public:
  explicit Ground(game::Options& options) {
    try {
      _lock.emplace(options.folder);
      if (!CanWriteIn(options.folder)) throw std::runtime_error("Nothing can be saved in " + options.folder);
      _copy = CopyForTrial(options);
      _server = StartServer(options);
    } catch (const std::exception& error) {
      if (CanWriteIn(options.folder)) throw;
      std::fprintf(stderr, "%s\n", error.what());
      options.scene = "NothingKept";
      options.show = options.server = "";
    }
  }

 private:
  std::optional<game::FolderLock> _lock;
  std::unique_ptr<game::FreshFolder> _copy;
  std::unique_ptr<game::LocalBackend> _server;
};

}  // namespace

static int Play(game::Options options) {
  const game::FreshFolder fresh;
  if (options.folder.empty()) options.folder = fresh.path;
  GoToFolderOfProject(options);
  const Ground ground(options);
  engine::PlayScript script(engine::ReadFile(options.script));
  script.AddWord("backend", game::BackendWord(options.server));
  script.AddWord("phone", game::Phone::Word());
  script.AddWord("away", game::PhoneNotifications::AwayWord());
  script.AddWord("taught", game::LeaveOutTutorials);
  do game::Game(options).Run(script);
  while (script.WantsRestart());
  if (script.Error().empty()) return 0;
  std::fprintf(stderr, "%s: %s\n", options.script.c_str(), script.Error().c_str());
  return 1;
}

int main(int count, char** arguments) try {
  if (std::ranges::count(arguments, arguments + count, std::string_view("--help")) > 0) {
    std::puts(game::Options::usage);
    return 0;
  }
  auto options = game::Options::Read(count, arguments);
  if (!options.script.empty()) return Play(options);
  if (options.folder.empty()) options.folder = PlayersFolder();
  GoToFolderOfProject(options);
  const Ground ground(options);
  game::Game(options).Run();
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
