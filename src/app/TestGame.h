#pragma once

#include <unistd.h>

#include <filesystem>

#include "ServiceProvider.h"
#include "backend/Server.h"
#include "engine/Bundle.h"
#include "engine/Http.h"
#include "engine/TestWorld.h"
#include "framework/NetworkServiceSettings.h"

namespace app {

// A run of the game for tests: its own content, its services, and a player on the local backend. One on the
// same server is the next run of the same player.
class TestGame {
 public:
  explicit TestGame(backend::Server& server) {
    engine::Http::UseGameTime(true);
    world.folder = Folder(server);
    world.assets.Mount("", engine::OpenFolder("content"));
    world.assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")
        ->SetServerUrl(server.Url());
    ServiceProvider::Initialize();
    for (int i = 0; i < 600 && !ServiceProvider::IsInitialized(); ++i) world.Step(0.1);
    EXPECT_TRUE(ServiceProvider::IsInitialized());
  }
  ~TestGame() { world.Quit(); }

  engine::TestWorld world;

 private:
  // Where the players of this process keep their files, until it ends.
  struct Folders {
    ~Folders() { std::filesystem::remove_all(path); }
    const std::string path = testing::TempDir() + "TestGame." + std::to_string(getpid());
  };
  static std::string Folder(const backend::Server& server) {
    static const Folders folders;
    const std::string folder = folders.path + "/" + server.Url().substr(server.Url().rfind(':') + 1);
    std::filesystem::create_directories(folder);
    return folder;
  }
};

}  // namespace app
