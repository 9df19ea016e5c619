#include <SDL.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <filesystem>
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

static std::string PlayersFolder() {
  char* const path = SDL_GetPrefPath("", "slots");
  if (!path) throw std::runtime_error(SDL_GetError());
  const std::string folder = path;
  SDL_free(path);
  return folder;
}

// Each project has players of its own, and what they paid for belongs to it alone.
static void GoToFolderOfProject(game::Options& options) {
  if (options.project != "velmora") options.folder += "/" + options.project;
}

// A run that is to leave no traces happens in a copy of the player's files, which goes with it.
static std::unique_ptr<game::FreshFolder> UseCopyIf(bool isTrial, game::Options& options) {
  if (!isTrial) return {};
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

static int Play(game::Options options) {
  const game::FreshFolder fresh;
  if (options.folder.empty()) options.folder = fresh.path;
  GoToFolderOfProject(options);
  const game::FolderLock lock(options.folder);
  const auto copy = UseCopyIf(!options.offline.empty(), options);
  const auto server = StartServer(options);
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
  const game::FolderLock lock(options.folder);
  // What is played offline is made up, and whoever is shown a window gets a level and an event for it.
  // Testers have tools there that change the player.
  const bool isShow = !options.show.empty() && !options.isTester;
  const auto copy = UseCopyIf(!options.offline.empty() || isShow, options);
  const auto server = StartServer(options);
  game::Game(options).Run();
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
