/*
 * Tests what a journal keeps when the disk is full, its rewrite is blocked or its file is damaged.
 * What has reached the file is seen by opening it again with another Journal. A journal holds a
 * lock on its file, so the first has to be gone by then.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "FullDisk.h"
#include "Journal.h"

namespace backend {

struct JournalTest : testing::Test {
  ~JournalTest() override { remove_all(folder); }

  const std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / ("journal" + std::to_string(getpid()));
  const std::filesystem::path file = folder / "players";
};

TEST_F(JournalTest, ASaveThatFailsOnAFullDiskChangesNothing) {
  {
    Journal journal(file);
    journal.Save("u1", 1);
    {
      // Room for 3 bytes more: the line is begun and then fails, so its beginning has to be cut
      // off again.
      const FullDisk disk(file_size(file) + 3);
      EXPECT_THROW(journal.Save("u1", 2), std::system_error);
    }
    EXPECT_EQ(journal.All().at("u1"), 1);
    journal.Save("u2", 3);
  }
  EXPECT_EQ(Journal(file).All(), (Journal::Records{{"u1", 1}, {"u2", 3}}));
}

TEST_F(JournalTest, SavesGoOnWhereTheFileCantBeShortened) {
  constexpr int saves = 20;
  const std::string large(1 << 20, 'x');
  {
    Journal journal(file);
    // A folder of that name can be neither opened for writing nor unlinked, so rewrites fail and
    // the file grows past 20 MiB.
    create_directory(folder / "players.new");
    for (int i = 1; i <= saves; ++i) journal.Save("u1", large + std::to_string(i));
    EXPECT_GT(file_size(file), saves * large.size());
    remove(folder / "players.new");
    // By now a rewrite is tried at about 32 MiB, which the file would cross on its way to 40.
    for (int i = 1; i <= saves; ++i) journal.Save("u1", large + std::to_string(i));
    EXPECT_LT(file_size(file), saves * large.size());
  }
  EXPECT_EQ(Journal(file).All().at("u1"), large + std::to_string(saves));
}

TEST_F(JournalTest, AFullDiskKeepsNobodyFromTheirRecords) {
  Journal(file).Save("u1", 1);
  const FullDisk disk(0);
  EXPECT_EQ(Journal(file).All(), (Journal::Records{{"u1", 1}}));
}

TEST_F(JournalTest, WhatWasSavedCanBeReadHoweverDeepItIs) {
  Json record;
  // Deeper than the 64 levels that Parse() allows by default.
  for (int i = 0; i < 70; ++i) record = Json::Array{record};
  Journal(file).Save("u1", record);
  EXPECT_EQ(Journal(file).All().at("u1"), record);
}

TEST_F(JournalTest, ADamagedFileIsKeptAside) {
  Journal(file).Save("u1", 1);
  for (const std::string& damaged : {std::string(100, '\0'), std::string("nonsense\n{\"u1\":1}\n")}) {
    std::ofstream(file) << damaged;
    EXPECT_EQ(Journal(file).All().size(), damaged.ends_with('\n'));
    std::ifstream kept(file.string() + ".damaged");
    EXPECT_EQ(std::string(std::istreambuf_iterator(kept), {}), damaged);
  }
}

}  // namespace backend
