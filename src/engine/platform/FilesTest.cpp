/*
 * Checks that named files and preferences are written, read, deleted and recovered as expected.
 * The first group of tests runs twice, with a folder on the disk and with an empty folder name, so
 * both ways of keeping files have to behave alike. The second group needs the disk: its runs build
 * a fresh world over the same folder, so what a later run sees must have come through the files
 * there. The folder has to be set on the world before Files or Preferences are used.
 */
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Files.h"
#include "Preferences.h"
#include "backend/records/FullDisk.h"
#include "engine/TestWorld.h"

namespace engine {
namespace {

// The same on the disk and, for tests, in memory.
struct FilesTest : testing::TestWithParam<bool> {
  // The process id keeps test programs that run at the same time out of each other's folder.
  const std::string folder =
      GetParam() ? testing::TempDir() + "FilesTest." + std::to_string(getpid()) : std::string();
  // A run that broke off may have left files behind, and they would upset tests that expect none.
  FilesTest() { std::filesystem::remove_all(folder); }
  ~FilesTest() { std::filesystem::remove_all(folder); }
};
INSTANTIATE_TEST_SUITE_P(, FilesTest, testing::Bool());

TEST_P(FilesTest, FilesAreReplacedReadAndDeleted) {
  TestWorld world;
  world.folder = folder;
  world.SetUtc(1e9 + 0.5);
  EXPECT_FALSE(Files::Read("events/sales.json"));
  Files::Write("events/sales.json", "a longer first one");
  // The text is shorter than the first one, so a rest of the old text would show. Its length is
  // given because the zero byte would otherwise end it.
  Files::Write("events/sales.json", {"\0\n", 2});
  Files::Write("empty", "");
  EXPECT_EQ(Files::Read("events/sales.json"), std::string("\0\n", 2));
  // An empty file reads as an empty text, which is not the same as the missing value of a file
  // that isn't there.
  EXPECT_EQ(Files::Read("empty"), "");
  // The half second is dropped: a clock at 1e9 + 0.5 gives a file time of exactly 1e9.
  EXPECT_EQ(Files::ChangedAt("events/sales.json"), 1e9);
  if (!folder.empty()) {  // a session is nobody else's business
    using enum std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(folder + "/empty").permissions(), owner_read | owner_write);
  }
  EXPECT_TRUE(Files::Delete("events/sales.json"));
  EXPECT_FALSE(Files::Delete("events/sales.json"));
  EXPECT_FALSE(Files::Exists("events/sales.json"));
  // The front part of a name is no file, even if its folder stays on the disk.
  EXPECT_FALSE(Files::Exists("events"));
}

TEST_P(FilesTest, AFullDiskKeepsTheOldFileAndNoRestOfTheNewOne) {
  TestWorld world;
  world.folder = folder;
  Files::Write("file", "old");
  if (folder.empty()) return;
  {
    const backend::FullDisk disk(100);
    EXPECT_THROW(Files::Write("file", std::string(100'000, 'x')), std::system_error);
  }
  EXPECT_EQ(Files::Read("file"), "old");
  // The new text is first written beside the old file under this name, and a failed write has to
  // clear it away.
  EXPECT_FALSE(Files::Exists("file.new"));
}

TEST_P(FilesTest, NoNameLeadsOutOfTheFolder) {
  TestWorld world;
  world.folder = folder;
  // "a/../../x" goes down once and up twice, so it ends outside; "a/.." ends at the folder itself,
  // which is no file. The last name holds a zero byte, where the system would cut it short.
  const std::string names[] = {"", ".", "..", "../x", "a/../../x", "/etc/hostname", "a/..", {"a\0b", 3}};
  for (const std::string& name : names) {
    EXPECT_THROW(Files::Write(name, ""), std::invalid_argument) << name;
    EXPECT_THROW(Files::Read(name), std::invalid_argument) << name;
    EXPECT_THROW(Files::Delete(name), std::invalid_argument) << name;
  }
}

TEST_P(FilesTest, PreferencesReadAsWhatIsAskedFor) {
  TestWorld world;
  world.folder = folder;
  Preferences::SetText("name", "\"Zoë\"\n");
  // This number needs 61 bits. A double has 53, so a detour through one would lose the final 1.
  Preferences::SetInteger("coins", (1ll << 60) + 1);
  Preferences::SetFloat("volume", 1);
  EXPECT_EQ(Preferences::GetText("name"), "\"Zoë\"\n");
  // A text that is no number gives the default, just as a missing entry does.
  EXPECT_EQ(Preferences::GetInteger("name", 7), 7);
  EXPECT_EQ(Preferences::GetInteger("missing", 7), 7);
  EXPECT_EQ(Preferences::GetFloat("volume"), 1);
  Preferences::Delete("name");
  EXPECT_FALSE(Preferences::Has("name"));
}

struct PreferencesTest : testing::Test {
  const std::string folder = testing::TempDir() + "PreferencesTest." + std::to_string(getpid());
  ~PreferencesTest() { std::filesystem::remove_all(folder); }

  // Plays one run of the game. The world is gone when this returns, so the next run knows just
  // what was saved.
  void Run(const std::function<void(TestWorld&)>& game) const {
    TestWorld world;
    world.folder = folder;
    game(world);
  }
};

TEST_F(PreferencesTest, TheyOutliveTheRun) {
  Run([](TestWorld& world) {
    Preferences::SetText("name", "\"Zoë\"\n");
    Preferences::SetInteger("coins", (1ll << 60) + 1);
    Preferences::SetFloat("volume", 1);
    world.Pause(true);
    // Pausing has saved the first name. This run ends without Quit, so the second name must not
    // reach the disk.
    Preferences::SetText("name", "lost");
  });
  Run([](TestWorld& world) {
    EXPECT_EQ(Preferences::GetText("name"), "\"Zoë\"\n");
    EXPECT_EQ(Preferences::GetInteger("coins"), (1ll << 60) + 1);
    EXPECT_EQ(Preferences::GetFloat("volume"), 1);
    Preferences::Delete("name");
    world.Quit();
  });
  Run([](TestWorld& world) {
    EXPECT_FALSE(Preferences::Has("name"));
    EXPECT_TRUE(Preferences::Has("coins"));
    Preferences::DeleteAll();
    world.Quit();
  });
  Run([](TestWorld&) { EXPECT_FALSE(Preferences::Has("coins")); });
}

TEST_F(PreferencesTest, WhatIsMadeUpEndsWithTheRun) {
  Run([](TestWorld& world) {
    Preferences::SetText("player", "u15");
    Preferences::StopSaving();
    Preferences::SetText("seen", "yes");
    // Saving still reports success after StopSaving, although "seen" stays in memory. What was set
    // before the stop is kept for the next run.
    EXPECT_TRUE(Preferences::Save());
    EXPECT_EQ(Preferences::GetText("seen"), "yes");
    world.Quit();
  });
  Run([](TestWorld&) {
    EXPECT_EQ(Preferences::GetText("player"), "u15");
    EXPECT_FALSE(Preferences::Has("seen"));
  });
}

TEST_F(PreferencesTest, WhatTheDiskRefusedIsSavedLater) {
  // A folder stands where the new file has to be written, so the save fails.
  const std::string obstacle = folder + "/preferences.txt.new";
  std::filesystem::create_directories(obstacle);
  Run([&](TestWorld& world) {
    Preferences::SetInteger("coins", 1);
    Preferences::Save();
    EXPECT_NE(world.TakeErrors(), "");
    std::filesystem::remove(obstacle);
    // Nothing has changed since the failed save, so this one writes only if the refused change
    // still counts as unsaved.
    Preferences::Save();
  });
  Run([](TestWorld&) { EXPECT_EQ(Preferences::GetInteger("coins"), 1); });
}

TEST_F(PreferencesTest, ACopyStandsInForADamagedFile) {
  const std::string file = folder + "/preferences.txt";
  // The third damage changes one character and leaves the shape of the text whole, so only a check
  // of the contents can notice it.
  const std::function<void()> damages[] = {
      [&] { std::filesystem::resize_file(file, 0); },
      [&] { std::filesystem::resize_file(file, std::filesystem::file_size(file) - 1); },
      [&] { std::fstream(file).seekp(-3, std::ios::end) << '7'; },  // within a value
      [&] { std::filesystem::remove(file); },
  };
  Run([](TestWorld& world) {
    Preferences::SetText("player", "u15");
    world.Quit();
  });
  for (const auto& damage : damages) {
    damage();
    Run([](TestWorld& world) {
      EXPECT_EQ(Preferences::GetText("player"), "u15");
      world.Quit();
    });
    // The run must also have put a full file back, though it changed no preference. The next
    // damage starts from that file.
    EXPECT_TRUE(std::filesystem::exists(file) && std::filesystem::file_size(file) > 0);
  }
}

TEST_F(PreferencesTest, ADamagedFileKeepsWhatStandsBeforeTheDamage) {
  std::filesystem::create_directories(folder);
  // There is no copy in this folder, so the whole first line counts, the cut entry is dropped and
  // the damage is reported.
  std::ofstream(folder + "/preferences.txt") << "\"volume\" \"1\"\n\"name\" \"cut o";
  Run([](TestWorld& world) {
    EXPECT_EQ(Preferences::GetFloat("volume"), 1);
    EXPECT_FALSE(Preferences::Has("name"));
    EXPECT_NE(world.TakeErrors(), "");
  });
}

}  // namespace
}  // namespace engine
