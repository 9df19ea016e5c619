/*
 * Packs a small folder into a bundle for each test and removes both afterwards. The tests pack the
 * content again, mount the bundle in a world, or write damaged copies next to it. Failures in
 * packing, opening or reading are expected as exceptions of the std::runtime_error family.
 */
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Bundle.h"
#include "Files.h"
#include "backend/records/FullDisk.h"
#include "engine/TestWorld.h"

namespace engine {
namespace {

struct BundleTest : testing::Test {
  const std::string folder = testing::TempDir() + "BundleTest." + std::to_string(getpid()) + "/";
  BundleTest() {
    std::filesystem::create_directories(folder + "content/Scenes");
    // 100000 blanks and two brackets make 100002 bytes, which must pack to less than 1000.
    std::ofstream(folder + "content/Scenes/Lobby.json") << std::string(100000, ' ') << "{}";
    std::ofstream(folder + "content/empty");
    PackBundle(*OpenFolder(folder + "content"), folder + "lobby");
  }
  ~BundleTest() { std::filesystem::remove_all(folder); }
};

TEST_F(BundleTest, TheSameContentGivesTheSameBytes) {
  std::filesystem::copy(folder + "content", folder + "copy", std::filesystem::copy_options::recursive);
  // Only the time of this file is set differently, and it must not get into the bundle.
  std::filesystem::last_write_time(folder + "copy/empty", {});
  PackBundle(*OpenFolder(folder + "copy"), folder + "again");
  const std::string packed = ReadFile(folder + "lobby");
  EXPECT_EQ(packed, ReadFile(folder + "again"));
  EXPECT_LT(packed.size(), 1000);
}

TEST_F(BundleTest, AFullDiskIsToldAndKeepsNoHalfBundle) {
  std::string why;
  try {
    // It goes out of scope before the handler runs, so the checks below are made without it.
    const backend::FullDisk disk(100);
    PackBundle(*OpenFolder(folder + "content"), folder + "full");
  } catch (const std::runtime_error& error) {
    why = error.what();
  }
  EXPECT_TRUE(why.contains("File too large")) << why;
  EXPECT_FALSE(std::filesystem::exists(folder + "full"));
}

TEST_F(BundleTest, ItsAssetsAreReadByTheirNames) {
  TestWorld world;
  world.assets.Mount("lobby", OpenBundle(folder + "lobby"));
  // The paths are listed in small letters, yet Read also finds them as they were written in the
  // folder.
  EXPECT_EQ(world.assets.Mounted("lobby")->Paths(), (std::vector<std::string>{"empty", "scenes/lobby.json"}));
  EXPECT_EQ(world.assets.Read("lobby:Scenes/Lobby.json")->size(), 100002);
  EXPECT_EQ(world.assets.Read("lobby:empty"), "");
  EXPECT_FALSE(world.assets.Read("lobby:missing"));
}

TEST_F(BundleTest, DamageIsAnError) {
  std::string packed = ReadFile(folder + "lobby");
  // The name has 10 letters, so this flips one bit 10 bytes past its end.
  packed[packed.find("lobby.json") + 20] ^= 1;
  std::ofstream(folder + "damaged") << packed;
  EXPECT_THROW(OpenBundle(folder + "damaged")->Read("scenes/lobby.json"), std::runtime_error);
  std::ofstream(folder + "cut") << packed.substr(0, packed.size() / 2);
  EXPECT_THROW(OpenBundle(folder + "cut"), std::runtime_error);
  EXPECT_THROW(OpenBundle(folder + "missing"), std::runtime_error);
}

}  // namespace
}  // namespace engine
