/*
 * Plays the upgradeable wheel through a server and a client of its own for each test, comparing
 * replies with each other and with the balance. Switches put upgrades, levels or the next sector
 * in place beforehand. A refused command shows as a null reply. The expected values rely on how
 * sectors are numbered: the remainder by 4 is the colour, and the quotient is the place among that
 * colour's three sums.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct UpgradeWheelTest : testing::Test {
  Server server;
  TestClient client{server.Url()};
  const std::string wheel;

  // The user has to exist before the session starts, since session.start is signed with the token
  // that user.create returned.
  explicit UpgradeWheelTest(Project project = Project::Cobbleton, std::string name = "x_slots.fortuneWheel.")
      : server{{.seed = 1, .project = project}}, wheel(std::move(name)) {
    client.CreateUser();
    client.StartSession();
  }
  Json Describe() { return client.Ask(wheel + "configuration"); }
  // An empty type is left out of the request, so the server picks the turn itself.
  Json Spin(const char* type = "") {
    return client.Ask(wheel + "spin", *type ? Json::Object{{"type", type}} : Json::Object());
  }
  Json Upgrade(int color) { return client.Ask(wheel + "upgrade", Json::Object{{"color", color}}); }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
};

TEST_F(UpgradeWheelTest, AFreeTurnComesOnceADayAndAPaidOneCountsFiveTimes) {
  const int64_t money = Money();
  const Json sectors = Describe()["sectors"];
  const auto sumAt = [&](int sector) { return sectors.Items()[size_t(sector)]["coins"].Integer(); };
  EXPECT_TRUE(Spin("paid").IsNull()) << "none was bought";
  server.Switch("set upgradeWheel.next 7");
  EXPECT_EQ(Spin("free")["timeToNextSpin"], 86400);
  EXPECT_TRUE(Spin("free").IsNull());
  // A type other than "paid", such as this one, asks for the free turn and has to wait for it too.
  EXPECT_TRUE(Spin("ad").IsNull());
  EXPECT_EQ(Money(), money + sumAt(7));

  // Who has paid once has a needle more, which points two sectors before the main one.
  client.Buy("xwheel_spin");
  server.Switch("set upgradeWheel.next 1");
  const Json result = Spin("paid");
  // The payers' needle comes first in the reply: (1 + 12 - 2) % 12 is 11.
  EXPECT_EQ(result["sectors"].Integers(), (std::vector{11, 1}));
  EXPECT_EQ(result["totalReward"], 5 * (sumAt(11) + sumAt(1)));
  EXPECT_EQ(Money(), money + sumAt(7) + 40'000 + result["totalReward"].Integer()) << "with what was bought";
}

TEST_F(UpgradeWheelTest, NobodyWaitsLongerThanADayWhateverTheirClockWas) {
  client.time = "2026-06-01T12:00:00.0000000+02:00";
  Spin("free");
  client.time = "2026-05-01T12:00:00.0000000+02:00";
  // The free turn was due on 2 June. Asking also stores the shortened wait, or the next day would
  // still show a full one.
  EXPECT_EQ(Describe()["timeToNextSpin"], 86400);
  client.time = "2026-05-02T12:00:00.0000000+02:00";
  EXPECT_EQ(Describe()["timeToNextSpin"], 0);
}

TEST_F(UpgradeWheelTest, AnUpgradeCostsTheLevelAndRaisesAllSumsOfItsColor) {
  const Json before = Describe();
  EXPECT_TRUE(Upgrade(2).IsNull()) << "there are none";
  server.Switch("set wheelUpgrades 4");
  EXPECT_EQ(Describe()["colors"].Items()[2]["upgradeAttempts"], 2) << "1 + 2 of the 4";
  Upgrade(2);
  const Json after = Upgrade(2);
  EXPECT_EQ(after["upgradesLeft"], 1);
  EXPECT_TRUE(Upgrade(2).IsNull()) << "the third one costs 3";
  EXPECT_TRUE(Upgrade(4).IsNull());
  EXPECT_TRUE(Upgrade(-1).IsNull());
  const auto sumsOf = [](const Json& wheel, size_t sector) {
    return wheel["sectors"].Items()[sector]["coins"].Integer();
  };
  // Two upgrades bring colour 2 to level 3, which pays (3 + 4) / 5 of its first sums: 300 becomes
  // 420. Multiplying both sides avoids fractions.
  for (size_t i = 0; i < 12; ++i)
    EXPECT_EQ(sumsOf(after, i) * 5, sumsOf(before, i) * (i % 4 == 2 ? 7 : 5)) << i;
  const Json& level = after["payTables"].Items()[2]["payTable"].Items()[0];
  EXPECT_EQ(level["level"], 3);
  EXPECT_EQ(level["sectors"].Items()[1], after["sectors"].Items()[6]["coins"]);
}

TEST_F(UpgradeWheelTest, ItsSumsGrowWithThePlayer) {
  const auto sum = [&] { return Describe()["sectors"].Items()[2]["coins"].Integer(); };
  const int64_t first = sum();
  server.Switch("set level 31");
  // (31 + 4) / 5 is 7. Level 24 makes 300 * 28 / 5 = 1680, of which two digits are kept.
  EXPECT_EQ(sum(), 7 * first);
  server.Switch("set level 24");
  EXPECT_EQ(sum(), 1600) << "1.68K would be small on its glass";
}

struct MillWheelTest : UpgradeWheelTest {
  MillWheelTest() : UpgradeWheelTest(Project::Duskwater, "y_slots.fortuneWheel.") {}
};

TEST_F(MillWheelTest, TurnsThatWerePaidComeFirst) {
  client.Buy("xwheel_spin");
  EXPECT_EQ(Spin()["timeToNextSpin"], 0);
  EXPECT_EQ(Spin()["timeToNextSpin"], 86400);
  EXPECT_TRUE(Spin().IsNull());
}

TEST_F(MillWheelTest, GiftsAndTheHolidaysReelsBringUpgrades) {
  server.Switch(R"(set adminBonus {"fwUpgrades":2})");
  client.Ask("adminBonus.claim");
  int64_t upgrades = 2;
  server.Switch("set events.holiday 3600");
  EXPECT_EQ(client.Ask("event.configuration")["configuration"]["paytable"].Members().size(), 9u);
  server.Switch("set running.holiday.spins.2 40");
  for (int i = 0; i < 40; ++i)
    for (const Json& icon : client.Ask("event.spin", Json::Object{{"multiplier", 2}})["reward"].Items())
      if (icon["icon"].Text().starts_with("fw_upgrades")) upgrades += icon["amount"].Integer();
  // Makes sure that the reels did bring some, as the next check would also hold with the gift
  // alone.
  EXPECT_GT(upgrades, 2);
  EXPECT_EQ(Describe()["upgradesLeft"], upgrades);
}

}  // namespace
}  // namespace backend
