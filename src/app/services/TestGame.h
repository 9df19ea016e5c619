#pragma once

#include <unistd.h>

#include <filesystem>

#include "Projects.h"
#include "ServiceProvider.h"
#include "backend/Server.h"
#include "engine/TestWorld.h"
#include "engine/platform/Bundle.h"
#include "engine/platform/Http.h"
#include "framework/backend/NetworkServiceSettings.h"

namespace app {

// A run of the game for tests, with its own content. The test starts the services. Another project than the
// first one, such as "cobbleton", needs a server of that project.
struct TestRun {
  TestRun(const std::string& folder, const backend::Server& server, const std::string& project = "velmora") {
    engine::Http::UseGameTime(true);
    world.folder = folder;
    world.assets.Mount("", OpenContent(project));
    world.assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")
        ->SetServerUrl(server.Url());
  }
  bool IsReadyWithin(double seconds) {
    for (const double end = world.Now().real + seconds; world.Now().real < end; world.Step(0.1))
      if (ServiceProvider::IsInitialized()) return true;
    return false;
  }

  engine::TestWorld world;
};

// A run whose services have started, and a player on the local backend. Another TestGame on the same server
// is the next run of the same player.
class TestGame : private TestRun {
 public:
  explicit TestGame(const backend::Server& server, const std::string& project = "velmora")
      : TestRun(Folder(server), server, project) {
    ServiceProvider::Initialize();
    EXPECT_TRUE(IsReadyWithin(60));
  }
  ~TestGame() { world.Quit(); }

  using TestRun::world;

  // Where the server's player keeps their files, until this process ends.
  static std::string Folder(const backend::Server& server) {
    static const Folders folders;
    const std::string folder = folders.path + "/" + server.Name();
    std::filesystem::create_directories(folder);
    return folder;
  }

 private:
  struct Folders {
    ~Folders() { std::filesystem::remove_all(path); }
    const std::string path = testing::TempDir() + "TestGame." + std::to_string(getpid());
  };
};

}  // namespace app
