/*
 * Tests the rules of slots on tiny machines written as JSON, and the simulation on a slot of the
 * game. StopOn gives each reel a single icon, so the outcome is certain whatever the generator
 * draws, while the test of thrills picks its offsets itself through StopAt. The simulations run
 * with a fixed seed, so that their figures repeat.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <memory>

#include "Simulation.h"
#include "Slot.h"

namespace backend {

// One line over five reels of one icon each, so that a stop shows just these.
static Stop StopOn(std::vector<int> icons) {
  Json rules = Json::Parse(R"({"name": "Test", "rows": 1, "lines": [[0, 0, 0, 0, 0]], "bets": {"1": 1},
      "wild": 9, "scatter": 200, "bonus": 100, "freeSpins": [0, 0, 0, 8],
      "payTable": {"1": [0, 0, 0, 5, 20, 100], "2": [0, 0, 2, 3, 4, 5], "9": [0, 0, 0, 50, 60, 70], "200": []}})");
  // One icon is enough for a strip because the window has one row, and Draw can then return just
  // the offset 0.
  for (const int icon : icons) rules["reels"].Add(std::vector{icon});
  Random random;
  return Slot(rules).Play(random, false).front();
}

TEST(SlotTest, PaysEqualIconsFromTheLeft) {
  const struct {
    std::vector<int> icons;
    int matches;
    int64_t reward;
  } cases[] = {{{1, 1, 1, 2, 1}, 3, 5},          {{1, 1, 2, 1, 1}, 0, 0},   {{2, 1, 1, 1, 1}, 0, 0},
               {{9, 1, 9, 1, 2}, 4, 20},         {{9, 9, 9, 1, 2}, 3, 50},   // the wilds alone pay more
               {{9, 9, 9, 9, 9}, 5, 70},         {{9, 2, 200, 2, 2}, 2, 2},  // a wild is no scatter
               {{200, 200, 200, 200, 200}, 0, 0}};
  // In {9, 1, 9, 1, 2} the first wild leaves the icon open, 1 settles it, and 2 ends the line
  // after four matches, which pay 20. The single leading wild pays nothing by itself.
  for (const auto& [icons, matches, reward] : cases) {
    const Stop stop = StopOn(icons);
    EXPECT_EQ(stop.reward, reward) << testing::PrintToString(icons);
    // Lines without a reward aren't kept, so {1, 1, 2, 1, 1} expects 0 matches although two icons
    // agree.
    EXPECT_EQ(stop.lines.empty() ? 0 : stop.lines.front().matches, matches) << testing::PrintToString(icons);
  }
}

TEST(SlotTest, TheIconZeroIsLikeOthers) {
  // Without a wild in the rules the search starts from -1, so icon 0 isn't taken for an unset one.
  // Two of them pay entry 2 of the table, which is 3.
  const Slot slot(Json::Parse(R"({"name": "Test", "rows": 1, "lines": [[0, 0, 0]], "bets": {"1": 1},
      "payTable": {"0": [0, 0, 3, 5]}, "reels": [[0], [0], [1]]})"));
  Random random;
  EXPECT_EQ(slot.Play(random, false).front().reward, 3);
}

TEST(SlotTest, GivesFreeSpinsForThreeScattersOrMore) {
  EXPECT_EQ(StopOn({200, 1, 200, 1, 1}).freeSpins, 0);
  EXPECT_EQ(StopOn({200, 1, 200, 1, 200}).freeSpins, 8);
  EXPECT_EQ(StopOn({200, 200, 200, 200, 200}).freeSpins, 8);
}

TEST(SlotTest, ThrillsWhenOneScatterIsMissing) {
  Json rules = Json::Parse(R"({"name": "Test", "rows": 1, "lines": [[0, 0, 0, 0, 0]], "bets": {"1": 1},
      "scatter": 200, "freeSpins": [0, 0, 0, 8], "payTable": {"1": [0, 0, 0, 5, 20, 100]},
      "reels": [[200, 1], [200, 1], [200, 1], [1], [200, 1]]})");
  const Slot slot(rules);
  // These offsets show 200, 200, 1, 1, 1: two scatters of the three needed, with the strip of reel
  // 3 holding none.
  const Thrill two = slot.FindThrill(slot.StopAt({0, 0, 1, 0, 1}, false), false);
  EXPECT_EQ(two.reels, std::vector({2, 4})) << "the others can't bring one, or come before";
  EXPECT_EQ(two.icons, std::set{200});
  const Thrill one = slot.FindThrill(slot.StopAt({0, 1, 1, 0, 1}, false), false);
  EXPECT_TRUE(one.reels.empty() && one.icons.empty());
}

TEST(SlotTest, TheFirstSlotGivesBackWhatItShould) {
  const std::string report = Simulate({.seed = 1}, "Starter", 100'000);
  // Skips the 7 characters of "player ", and std::stod stops at the space before the percent sign.
  const double returned = std::stod(report.substr(report.find("player ") + 7));
  EXPECT_GT(returned, 92) << report;
  EXPECT_LT(returned, 97) << report;
}

TEST(SlotTest, TheProgramReadsAllOptionsBeforeItSimulates) {
  // The link leads to the running test program, so the server is expected in the same directory.
  const auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("backend_server");
  // The seed stands last, so a program that simulated as soon as it met --simulate would not have
  // read it yet.
  const std::string line = program.string() + " --simulate Starter 1000 --seed 1";
  const std::unique_ptr<FILE, int (*)(FILE*)> output(popen(line.c_str(), "r"), pclose);
  std::string report(1000, ' ');
  // Takes at most 1000 bytes, so a longer report would fail the comparison below.
  report.resize(fread(report.data(), 1, report.size(), output.get()));
  EXPECT_EQ(report, Simulate({.seed = 1}, "Starter", 1000));
}

}  // namespace backend
