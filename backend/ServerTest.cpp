/*
 * Plays the game's client against real servers in the same process, over HTTP. A typical test
 * enters as a player, steers the server with switch lines, sends commands and compares codes,
 * replies and the balance before and after. The client's time is set by hand, so hours and days
 * pass without waiting. Tests that need files of their own, for bundles, slots or saved players,
 * write them to a folder that lives as long as the test.
 */
#include <gtest/gtest.h>
#include <poll.h>

#include <chrono>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <limits>
#include <set>

#include "Commands.h"
#include "Paths.h"
#include "Server.h"
#include "TestClient.h"
#include "records/FullDisk.h"
#include "slots/Simulation.h"
#include "slots/Theme.h"

namespace backend {

// Each test gets a new server without a state file, so no player or switch carries over, and the
// seed makes the draws repeat. The server must stand before the client, which takes its address
// from it.
struct ServerTest : testing::Test {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};
  // Asks the server for the balance, so that sums made from replies are held against what the
  // record says.
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
};

// Keeps the player's books from the replies alone and compares them with the server's balance
// after each of 500 spins.
TEST_F(ServerTest, EverySpinAddsUp) {
  client.Enter();
  const Json rules = client.Ask("slot.configuration", Json::Object{{"slot", "Starter"}})["configuration"];
  // At bet 1 a spin costs one coin for each line.
  const auto cost = int64_t(rules["paylineMap"].Items().size());
  // The first spins are made to give free spins, a respin and a bonus game, so that the branches
  // below are reached whatever the draws are.
  server.Switch("next Starter free respin choice");
  int64_t money = Money(), freeSpinsLeft = 0;
  for (int i = 0; i < 500; ++i) {
    const Json reply = client.Spin();
    const bool free = reply["isFreeSpinResult"].Truth();
    // The reply before tells whether this spin is free.
    ASSERT_EQ(free, freeSpinsLeft > 0);
    if (!free) money -= cost;
    // Free spins turn other strips, so the icons have to be looked up in the right ones.
    const Json& strips = rules[free ? "reelMapFreeSpin" : "reelMap"];
    // A respin puts more than one spin into a reply; the cost is taken once, the rewards of all
    // are added.
    for (const Json& spin : reply["spins"].Items()) {
      int64_t reward = 0;
      for (const Json& line : spin["sequences"].Items()) reward += line["reward"].Integer();
      ASSERT_EQ(spin["reward"], reward);
      money += reward;
      for (size_t reel = 0; reel < 5; ++reel) {
        const auto& strip = strips.Items()[reel].Items();
        for (size_t row = 0; row < 3; ++row) {
          // A strip is a ring: at offset 19 of 20 icons, the three rows show icons 19, 0 and 1.
          ASSERT_EQ(spin["map"].Items()[reel].Items()[row],
                    strip[(spin["offsets"].Items()[reel].Integer() + row) % strip.size()]);
        }
      }
    }
    // A spin can also bring notifications with a reward, and these coins are in the balance too.
    // Those without one add 0.
    for (const Json& levelUp : reply["notifications"].Items()) money += levelUp["reward"].Integer();
    for (int pick = 0; !reply["choices"].Members().empty() && pick < 3; ++pick) {
      const int64_t coins = client.Pick(pick)["coins"].Integer();
      // Only the third pick pays. The coins that the first two name are not in the balance, so
      // adding them would break the sum.
      if (pick == 2) money += coins;
    }
    freeSpinsLeft = reply["freeSpinsLeft"].Integer();
    // Comparing within the loop stops the test at the first spin that doesn't add up.
    ASSERT_EQ(Money(), money);
  }
}

// A refused command must leave no trace: the state is taken as text before a row of bad commands
// and compared after them.
TEST_F(ServerTest, RefusesWhatIsWrongAndKeepsTheState) {
  client.Enter();
  // One coin less than a spin at bet 5 costs, while bets up to 4 could still be paid.
  server.Switch("set money 49");
  // Profile and slot configuration together show a change of money, free spins or an open game.
  const auto state = [&] {
    return client.Ask("user.profile").Write() +
           client.Ask("slot.configuration", Json::Object{{"slot", "Starter"}}).Write();
  };
  const std::string before = state();

  // All but the token is as in a good spin, so the refusal can only come from the token.
  Json wrongToken = client.SpinOf(1);
  wrongToken["token"] = "other";
  const Json wrongSignature =
      Json::Object{{"uid", client.user["uid"]}, {"device_id", "device"}, {"sign", "other"}};
  // A bet of 3 would cost 30 of the 49 coins, so it isn't money that it fails for. Bad signatures
  // have a code of their own, 454.
  const struct {
    const char* command;
    Json arguments;
    int code;
  } cases[] = {{"slot.spin", client.SpinOf(3), 411},
               {"slot.spin", client.SpinOf(5), 411},  // costs 50
               {"slot.spin", client.SpinOf(-1), 411},
               {"slot.spin", wrongToken, 411},
               {"slot.spin", client.SpinOf(1, "Nowhere"), 411},
               {"slot.choose", client.SpinOf(1), 411},
               {"purchase.confirm", Json::Object{{"purchaseData", ""}}, 411},
               {"purchase.confirm", Json::Object{{"purchaseData", "{}"}}, 411},
               {"session.start", wrongSignature, 454},
               {"user.create", wrongSignature, 454}};
  for (const auto& [command, arguments, code] : cases)
    EXPECT_EQ(client.CodeOf(command, arguments), code) << command << arguments.Write();

  // Tries a session that the server never gave out. The real one must be back before state() is
  // called, or its questions would be refused as well.
  const std::string session = std::exchange(client.session, "u1.other");
  EXPECT_EQ(client.CodeOf("slot.spin", client.SpinOf(1)), 401);
  client.session = session;
  EXPECT_EQ(state(), before);
}

// A bonus game has three picks. One is made before the game starts anew and two after, and the
// server has to remember where the player was.
TEST_F(ServerTest, PlaysABonusGameOverARestartOfTheGame) {
  client.Enter();
  server.Switch("next Starter respin choice");
  // The respin comes in the same reply as the spin that brought it.
  EXPECT_EQ(client.Spin()["spins"].Items().size(), 2u);
  EXPECT_FALSE(client.Spin()["choices"]["bonusGame"].IsNull());
  // No spin is taken while picks are still open.
  EXPECT_EQ(client.CodeOf("slot.spin", client.SpinOf(1)), 411);

  const int64_t money = Money();
  client.Pick(0);
  client.StartSession();
  const Json state = client.Ask("slot.configuration", Json::Object{{"slot", "Starter"}})["state"];
  EXPECT_FALSE(state["choices"]["bonusGame"].IsNull());
  // Three picks less the one made before the new session.
  EXPECT_EQ(state["extra"]["starter.bonusGameStepsLeft"], 2);
  client.Pick(1);
  // The balance was read before the first pick, so the check below also shows that the earlier
  // picks paid nothing.
  const int64_t coins = client.Pick(1)["coins"].Integer();
  EXPECT_GT(coins, 0);
  EXPECT_EQ(Money(), money + coins);
  // With the last pick the bonus game is over, and spins are taken again.
  EXPECT_EQ(client.CodeOf("slot.spin", client.SpinOf(1)), 0);
}

TEST_F(ServerTest, ATesterChoosesWhatTheNextSpinGives) {
  client.Enter();
  server.Switch("next Starter win 12");
  // Twelve total bets at 10 coins each are 120; the win may be larger.
  EXPECT_GE(client.Spin()["spins"].Items()[0]["reward"].Integer(), 120);
  // The JSON goes with the first of the two results. So the losing spin brings the bonus game's
  // reward and the notification, and the winning one after it is an ordinary spin.
  server.Switch(
      R"(next Starter lose win {"extra":{"x.bonusGame":{"reward":50}},"notifications":[{"type":"ad"}]})");
  const int64_t money = Money();
  const Json reply = client.Spin();
  EXPECT_EQ(reply["spins"].Items()[0]["extra"]["x.bonusGame"]["reward"], 50);
  EXPECT_EQ(reply["notifications"].Items().front()["type"].Text(), "ad");
  // The lines pay nothing, so the balance falls by the cost of 10 and rises by the 50 of the added
  // reward.
  EXPECT_EQ(Money(), money - 10 + 50);
  EXPECT_GT(client.Spin()["spins"].Items()[0]["reward"].Integer(), 0);
  server.Switch("next Starter free more");
  client.Spin();
  const Json more = client.Spin();
  // Ten free spins, less the one that is being played, and ten more that it wins: 10 - 1 + 10 =
  // 19.
  EXPECT_EQ(more["freeSpinsLeft"], 19);
  EXPECT_EQ(more["notifications"].Items().back()["type"], "freeSpinsOnFreeSpins");
  // A number has a meaning only after "win", and what stands in braces must be JSON.
  for (const char* line : {"next Starter 12", "next Starter lose 12", "next Starter {extra}"})
    EXPECT_THROW(server.Switch(line), std::invalid_argument) << line;
}

// The icons have to come back as they were shown, also when the reels that showed them are no
// longer in use. After the last free spin the ordinary strips are back, and offsets read against
// those would give other icons. Ten rounds make it unlikely that both agree by chance.
TEST_F(ServerTest, ASlotOpensWithTheIconsThatWereLastShown) {
  client.Enter();
  for (int spin = 0; spin < 10; ++spin) {
    server.Switch("set slots.Starter.freeSpinsLeft 1");  // the last one, whose reels are others
    server.Switch("next Starter lose");
    const Json shown = client.Spin()["spins"].Items().back()["map"];
    const Json state = client.Ask("slot.configuration", Json::Object{{"slot", "Starter"}})["state"];
    EXPECT_EQ(state["map"], shown);
  }
}

// Follows one account over three devices. The code tells an idle client what happened: 450 when
// another device has taken over, 401 when its own device has started a newer session.
TEST_F(ServerTest, KnowsItsPlayers) {
  client.CreateUser();
  const Json user = client.user;
  // The same device asks again and must get the same account, not a second one.
  client.CreateUser();  // the reply was lost
  EXPECT_EQ(client.user, user);
  client.StartSession();

  TestClient otherDevice(server.Url(), "other");
  otherDevice.user = user;
  // The second start replaces a session of the same device, and still the first client has to be
  // told of another device.
  for (int start = 0; start < 2; ++start) {
    otherDevice.StartSession();
    EXPECT_EQ(client.CodeOf("user.profile"), 450);
  }
  EXPECT_EQ(otherDevice.CodeOf("user.profile"), 0);
  TestClient thirdDevice(server.Url(), "third");
  thirdDevice.user = user;
  thirdDevice.StartSession();
  // Both earlier devices are told the same, not only the one that played last.
  for (TestClient* idle : {&client, &otherDevice}) EXPECT_EQ(idle->CodeOf("user.profile"), 450);
  // Keeps the older of two sessions of one device, to come back with it after the newer one has
  // begun.
  const std::string session = thirdDevice.session;
  thirdDevice.StartSession();
  thirdDevice.session = session;
  EXPECT_EQ(thirdDevice.CodeOf("user.profile"), 401) << "it is the same device, and may begin anew";
  // The account has moved on to other devices by now, so the first device gets a new one here,
  // unlike at the repeated call above.
  client.CreateUser();
  EXPECT_NE(client.user["uid"], user["uid"]);
  // Devices without a name would all look like one device, so none of them gets an account.
  TestClient withoutDevice(server.Url(), "");
  withoutDevice.CreateUser();
  EXPECT_TRUE(withoutDevice.user.IsNull()) << "it would be somebody else's account";
}

// They choose among few things, and mustn't count as others once they are reckoned with.
TEST_F(ServerTest, OddNumbersChooseNothing) {
  // Sends numbers at the edges of 64 and 32 bits as ids, fields, levels and bets, and expects each
  // to be refused with 411.
  client.Enter();
  // Opens the features first. Otherwise a command could be refused because its event isn't
  // running, which would say nothing about its numbers.
  for (const char* line : {"set level 20", "set events.garden 3600", "set events.treasureHunt 3600",
                           "set events.cardPick 3600", "set events.holiday 3600", "set events.gatcha 3600"})
    server.Switch(line);
  const struct {
    const char* command;
    std::vector<const char*> arguments;
  } cases[] = {{"achievement.claim", {"id"}},
               {"mission.claim", {"id"}},
               {"eventPlant.upgradePlant", {"level", "fromField"}},
               {"eventPlant.movePlant", {"level", "fromField", "toField"}},
               {"eventPlant.openBox", {"type"}},
               {"eventTreasureHunt.makeStep", {"col", "row"}},
               {"eventPrizeTime.chooseItem", {"id"}},
               {"event.spin", {"multiplier"}},
               {"eventGatcha.claimReward", {"idPuzzle"}},
               {"slot.spin", {"bet"}}};
  constexpr int64_t most = std::numeric_limits<int64_t>::max(), mostOfInt = std::numeric_limits<int>::max();
  // The last one is 4294967297, which is 2^32 + 1: cut down to 32 bits it would be 1, a choice
  // that may well exist. The lowest values are written as -most - 1, since their positive
  // counterparts don't fit the type.
  for (const int64_t odd : {most, -most - 1, mostOfInt, -mostOfInt - 1, 2 * mostOfInt + 3})
    for (const auto& [command, names] : cases) {
      // Starts from the arguments of a good spin, so that for "slot.spin" nothing but the bet is
      // odd.
      Json arguments = client.SpinOf(1);
      for (const char* const name : names) arguments[name] = odd;
      EXPECT_EQ(client.CodeOf(command, arguments), 411) << command << " " << odd;
    }
}

// The claim is made at noon, two hours ahead of UTC, and the next one is due an hour later.
TEST_F(ServerTest, CountsTimeByTheClientsClock) {
  client.Enter();
  EXPECT_EQ(client.Ask("hourlyBonus.claim")["timeLeft"], 3600);
  client.time = "2026-05-01T12:59:00.0000000+02:00";
  EXPECT_EQ(client.Ask("hourlyBonus.configuration")["timeLeft"], 60);
  EXPECT_EQ(client.CodeOf("hourlyBonus.claim"), 411);
  // The same as 13:00 at +02:00, written in another zone. If zones were ignored, this would look
  // like an hour before noon, and the claim would be refused.
  client.time = "2026-05-01T11:00:00.0000000Z";
  EXPECT_EQ(client.CodeOf("hourlyBonus.claim"), 0);
}

// The phone has called the player to them, and they come when the doubling is over.
TEST_F(ServerTest, CoinsOfTheHourStayDoubledUntilTheyAreTaken) {
  // The bonus is claimed at 12:00 and is ready again at 13:00, while the doubling runs until
  // 13:30. At 13:40 the doubling is over, but these coins were ready in time and stay doubled.
  client.Enter();
  client.Ask("hourlyBonus.claim");
  server.Switch("set hourlyBonus.x2Until 1777635000");  // half past one
  client.time = "2026-05-01T13:40:00+02:00";
  const Json doubled = client.Ask("hourlyBonus.configuration");
  EXPECT_EQ(doubled["coins"], 1000);
  EXPECT_GT(doubled["x2TimeLeft"].Integer(), 0);
  const int64_t before = Money();
  const Json next = client.Ask("hourlyBonus.claim");
  EXPECT_EQ(Money(), before + 1000);
  // The coins after these are ready only when the doubling has ended, so they are back at 500,
  // half of what was just paid.
  EXPECT_EQ(next["coins"], 500);
  EXPECT_EQ(next["x2TimeLeft"], 0);
}

// A phone whose clock was ten days ahead for one visit, and is right again.
TEST_F(ServerTest, NobodyWaitsForADayThatOnlyTheirClockKnew) {
  // Claims something under the wrong clock, sets the clock right and checks that the wait is then
  // an ordinary one: not ten days, but not nothing either.
  client.Enter();
  // The wheel needs a level, and the daily VIP bonus a VIP time that lasts beyond all the dates
  // used here.
  for (const char* line : {"set level 10", "set vip.until 1900000000"}) server.Switch(line);
  const std::string now = client.time;
  const struct {
    // The moment of the next claim, counted from the right clock: an hour later for the hourly
    // bonus, a day later for the others.
    const char *question, *claim, *next;
  } cases[] = {{"hourlyBonus.configuration", "hourlyBonus.claim", "2026-05-01T13:00:00+02:00"},
               {"fortuneWheel.configuration", "fortuneWheel.spin", "2026-05-02T12:00:00+02:00"},
               {"vip.configuration", "vip.bonusClaim", "2026-05-02T12:00:00+02:00"}};
  for (const auto& [question, claim, next] : cases) {
    client.time = "2026-05-11T12:00:00+02:00";
    EXPECT_EQ(client.CodeOf(claim), 0) << claim;
    client.time = now;
    // The question comes first, as in the game: the server hears the right time before the claim
    // is tried.
    client.Ask(question);
    // Without this check, a server that simply forgot the wait would pass.
    EXPECT_EQ(client.CodeOf(claim), 411) << claim;
    client.time = next;
    EXPECT_EQ(client.CodeOf(claim), 0) << claim;
  }
}

// The reward for coming back has to outlast other commands: the spin is activity too, yet the
// reward is still there after it.
TEST_F(ServerTest, WhoComesBackHasTheirRewardUntilTheyTakeIt) {
  client.Enter();
  // A month before the client's own time.
  server.Switch(R"(set lastActivityAt "2026-04-01T12:00:00Z")");
  server.Switch("next Starter lose");
  client.Spin();  // in a game that has run all the time
  const int64_t money = Money();
  EXPECT_EQ(client.Ask("loginBonus.info")["reward"]["money"], 20'000);
  EXPECT_EQ(client.CodeOf("loginBonus.get"), 0);
  // Taken once, it is gone: a second claim is refused, and the question below shows no reward.
  EXPECT_EQ(client.CodeOf("loginBonus.get"), 411);
  EXPECT_TRUE(client.Ask("loginBonus.info")["reward"].IsNull());
  EXPECT_EQ(Money(), money + 20'000);
}

// Visits come after gaps of about 4, 5 and 6 days. Together they are more than two weeks, so a
// reward here would mean that the time is counted from the first visit and not from the latest.
TEST_F(ServerTest, WhoLooksInNowAndThenHasNotBeenAway) {
  client.Enter();
  for (const char* day : {"2026-05-05T12:00:00Z", "2026-05-10T12:00:00Z", "2026-05-16T12:00:00Z"}) {
    client.time = day;
    EXPECT_TRUE(client.Ask("loginBonus.info")["reward"].IsNull()) << day;
  }
  // Eight days after the last visit, which is long enough.
  client.time = "2026-05-24T12:00:00Z";
  EXPECT_FALSE(client.Ask("loginBonus.info")["reward"].IsNull());
}

// Covers three kinds of turns: "paid" uses up a stock, "ad" goes beside it, and "free" depends on
// the date.
TEST_F(ServerTest, TheWheelTurnsOnceADayAndForEachSpinThatWasPaid) {
  client.Enter();
  EXPECT_EQ(client.CodeOf("fortuneWheel.spin", Json::Object{{"type", "free"}}), 411) << "too early";
  EXPECT_TRUE(client.Ask("fortuneWheel.configuration").Members().empty());
  // So much experience lifts the player to a level that has the wheel; before it the configuration
  // is empty.
  server.Switch("set exp 1000000");
  server.Switch("set fortuneWheel.paidSpins 1");
  // The order matters, as each row builds on those before it. The single paid turn is used up at
  // once. The free one is refused until the date changes: not yet at 23:59:59, but at 00:00:00.
  // Setting the clock back to the day before gives no further turn.
  const struct {
    const char* time;
    const char* type;
    int code;
  } cases[] = {{"2026-05-01T12:00:00Z", "paid", 0},   {"2026-05-01T12:00:00Z", "paid", 411},
               {"2026-05-01T12:00:00Z", "ad", 0},     {"2026-05-01T12:00:00Z", "free", 411},
               {"2026-05-01T23:59:59Z", "free", 411}, {"2026-05-02T00:00:00Z", "free", 0},
               {"2026-05-01T12:00:00Z", "free", 411}, {"2026-05-03T00:00:00Z", "free", 0}};
  for (const auto& [time, type, code] : cases) {
    client.time = time;
    EXPECT_EQ(client.CodeOf("fortuneWheel.spin", Json::Object{{"type", type}}), code) << time << type;
  }
}

// Plays eleven days of May, leaving out the 3rd, and follows the multiplier and the place in the
// row.
TEST_F(ServerTest, EachDayInARowTheWheelGivesMore) {
  client.Enter();
  server.Switch("set exp 1000000");
  // A purchase here and a login to a network in the next line: for such a player three sectors are
  // expected below.
  server.Switch(R"(set purchases {"a":{}})");
  server.Switch(R"(set socials [{"network":"vk","isLoggedIn":true}])");
  // The missing 3rd breaks the row, so the 4th starts again at 1. The seventh day in a row, the
  // 10th, gives 5 times the coins, and after it the row begins anew.
  const struct {
    const char* day;
    double multiplier;
    int next;  // in the row, as the wheel says after the spin
  } days[] = {{"01", 1, 1}, {"02", 1.2, 2}, {"04", 1, 1}, {"05", 1.2, 2}, {"06", 1.5, 3},
              {"07", 2, 4}, {"08", 2.5, 5}, {"09", 3, 6}, {"10", 5, 7},   {"11", 1, 1}};
  for (const auto& [day, multiplier, next] : days) {
    client.time = "2026-05-" + std::string(day) + "T12:00:00Z";
    // Has to be read before the spin, because the result names sectors by their index in this
    // list.
    const Json before = client.Ask("fortuneWheel.configuration");
    // Before the turn the day isn't counted yet. After a gap or a full row it is 0 already at this
    // point, not only after the spin.
    EXPECT_EQ(before["currentDay"], next - 1) << day;
    const int64_t money = Money();
    const Json result = client.Ask("fortuneWheel.spin", Json::Object{{"type", "free"}});
    int64_t coins = 0;
    for (const int sector : result["sectors"].Integers())
      coins += before["sectors"].Items()[size_t(sector)].Integer();
    EXPECT_EQ(result["sectors"].Items().size(), 3u);
    // The multiplier applies to the sum, which is rounded once: 1,003 coins at 1.2 are 1,203.6, so
    // 1,204 are paid.
    EXPECT_EQ(result["totalReward"], std::llround(double(coins) * multiplier)) << day;
    EXPECT_EQ(Money(), money + result["totalReward"].Integer());
    const Json after = client.Ask("fortuneWheel.configuration");
    EXPECT_EQ(after["currentDay"], next) << day;
    // From noon to midnight, as the next free turn comes with the date and not 24 hours after the
    // last.
    EXPECT_EQ(after["timeToNextSpin"], 12 * 3600);
  }
  server.Switch("set fortuneWheel.paidSpins 1");
  client.time = "2026-05-12T12:00:00Z";
  client.Ask("fortuneWheel.spin", Json::Object{{"type", "paid"}});
  client.time = "2026-05-13T12:00:00Z";
  // The row is the 11th, the 12th and now the 13th, so this would be the third day, worth 1.5. Had
  // the paid turn not counted, the 12th would be a gap and the multiplier 1.
  EXPECT_EQ(client.Ask("fortuneWheel.configuration")["multiplier"], 1.5) << "a paid turn counts as a visit";
}

// There the server's day changes at 19:00.
TEST_F(ServerTest, TheWheelsRowIsThatOfThePlayersOwnDays) {
  client.Enter();
  server.Switch("set level 10");
  const Json freeSpin = Json::Object{{"type", "free"}};
  int daysInRow = 0;
  // By UTC these evenings fall on the 1st, the 3rd and the 3rd of May, so the server's own days
  // would show a gap and then the same day twice. By the player's days they are three in a row.
  for (const char* evening :
       {"2026-05-01T18:30:00-05:00", "2026-05-02T19:30:00-05:00", "2026-05-03T18:30:00-05:00"}) {
    client.time = evening;
    // One free turn for each evening, and a second try is refused.
    for (const int code : {0, 411}) EXPECT_EQ(client.CodeOf("fortuneWheel.spin", freeSpin), code) << evening;
    EXPECT_EQ(client.Ask("fortuneWheel.configuration")["currentDay"], ++daysInRow);
  }
  // Both are 23:30 UTC on the 3rd, but at +13:00 the calendar already shows the 4th. That new date
  // gives a turn, and going back to the 3rd gives none.
  client.time = "2026-05-04T12:30:00+13:00";  // the same moment
  EXPECT_EQ(client.CodeOf("fortuneWheel.spin", freeSpin), 0) << "it is tomorrow there";
  client.time = "2026-05-03T18:30:00-05:00";
  EXPECT_EQ(client.CodeOf("fortuneWheel.spin", freeSpin), 411) << "nobody has two by flying to and fro";

  // Three days are today somewhere.
  int turns = 0;
  // The three are one moment, 11:00 UTC on June 2nd, with the dates June 1st, 2nd and 3rd. Going
  // round ten times may bring one turn for each date, but no more. The configuration is asked each
  // time, as a question must not free a turn either.
  for (int i = 0; i < 10; ++i)
    for (const char* moment :
         {"2026-06-01T23:00:00-12:00", "2026-06-02T11:00:00Z", "2026-06-03T01:00:00+14:00"}) {
      client.time = moment;
      client.Ask("fortuneWheel.configuration");
      turns += client.CodeOf("fortuneWheel.spin", freeSpin) == 0;
    }
  EXPECT_LE(turns, 3);
}

// The gift is set before there is a player, and the first one to enter gets it.
TEST_F(ServerTest, ANewcomersGiftIsPaidOnce) {
  server.Switch("set giftAtStart 5000");
  client.Enter();
  EXPECT_EQ(client.Ask("user.getInitialMoney")["initMoney"], 5000);
  const int64_t money = Money();
  // The second claim is answered too, but must pay nothing: the balance rises by 5,000 and not by
  // 10,000.
  for (int claim = 0; claim < 2; ++claim) client.Ask("user.applyInitialMoney");
  EXPECT_EQ(Money(), money + 5000);
  EXPECT_EQ(client.Ask("user.getInitialMoney")["initMoney"], 0);
}

// With a calendar, as where people play, a newcomer has a gift without any switch. The amount is
// left open.
TEST(ServerInPlayTest, NewcomersAreGivenCoins) {
  const Server server{{.seed = 1, .hasCalendar = true}};
  TestClient client(server.Url());
  client.Enter();
  EXPECT_GT(client.Ask("user.getInitialMoney")["initMoney"].Integer(), 0);
}

// Sends the switch over HTTP, since server.Switch() goes past the check that is meant here. The
// balance is asked as well, so that a 403 whose line was carried out all the same would be
// noticed.
TEST(ServerInPlayTest, OnlyTestersSwitchAnything) {
  for (const bool hasTesters : {false, true}) {
    const Server server{{.seed = 1, .hasCalendar = true, .hasTesters = hasTesters}};
    TestClient client(server.Url());
    client.Enter();
    EXPECT_EQ(client.http.Post("/switch", "set money 5", "text/plain")->status, hasTesters ? 200 : 403);
    EXPECT_EQ(client.Ask("user.profile")["money"] == 5, hasTesters);
  }
}

// Ending an event pays what it still owes. This one never ran, so ending it must pay nothing,
// neither the first time nor when repeated.
TEST_F(ServerTest, AnEventThatNeverBeganOwesNothing) {
  client.Enter();
  const int64_t money = Money();
  for (int time = 0; time < 2; ++time) {
    server.Switch("set events.garden 0");
    EXPECT_EQ(Money(), money);
  }
}

// A saved record can hold other tasks than the missions now have.
TEST_F(ServerTest, MissionsBeginAnewWhenTheirTasksHaveChanged) {
  client.Enter();
  server.Switch("set level 3");
  // One task is stored where three are expected.
  server.Switch(R"(set missions {"day": 20574, "tasks": [{"slot": "Starter", "progress": 5}]})");
  // The id points beyond the stored task; the claim must be refused and not read past the end of
  // the list.
  EXPECT_EQ(client.CodeOf("mission.claim", Json::Object{{"id", 2}}), 411);
  EXPECT_EQ(client.Ask("mission.configuration")["missions"].Items().size(), 3u);
}

// A set keeps equal names once, so three names for three missions mean that no slot is used twice.
// The slots are checked for nine days, because one day could come out right by chance.
TEST_F(ServerTest, EachMissionIsInASlotOfItsOwn) {
  client.Enter();
  server.Switch("set level 3");
  for (int day = 1; day < 10; ++day) {
    client.time = "2026-05-0" + std::to_string(day) + "T12:00:00Z";
    std::set<std::string> slots;
    const Json missions = client.Ask("mission.configuration")["missions"];
    for (const Json& mission : missions.Items()) slots.insert(mission["slot"].Text());
    EXPECT_EQ(slots.size(), 3u);
  }
}

// When the day changes, what was reached but not taken moves into the gift that the lobby hands
// over.
TEST_F(ServerTest, MissionsThatNobodyTookInTimeComeAsAGift) {
  client.Enter();
  server.Switch("set level 3");
  client.Ask("mission.configuration");
  // One task is claimed, one is not, and the last doesn't say; the three cases a record can hold.
  server.Switch(
      R"(set missions.tasks [{"progress":20,"isClaimed":true},{"progress":10,"isClaimed":false},{"progress":200}])");
  client.time = "2026-05-02T12:00:00+02:00";
  // Asks twice, with a question for the missions in between, so that a gift that grew with each
  // look would show. The coins stay at 3 * (40 + 50 + 120) = 630.
  for (int question = 0; question < 2; ++question) {
    const Json gift = client.Ask("adminBonus.configuration")["adminBonus"];
    EXPECT_EQ(gift["money"], 3 * (40 + 50 + 120));
    EXPECT_EQ(gift["collectionPacks"], 2);
    client.Ask("mission.configuration");
  }
}

// When a reply gets lost, the game sends the same command again under the same id. The server must
// give the old answer and not play a second spin.
TEST_F(ServerTest, WhatArrivesTwiceIsDoneOnce) {
  client.Enter();
  server.Switch("next Starter lose lose");
  const int64_t money = Money();
  // Builds the pack by hand, to have control over the id.
  const auto send = [&](int id) {
    const Json spin =
        Json::Object{{"cmd", "slot.spin"}, {"id", id}, {"time", client.time}, {"data", client.SpinOf(1)}};
    const Json pack = Json::Object{{"time", client.time}, {"commands", Json::Array{spin}}};
    return client.http.Post("/", {{"Cookie", "sid=" + client.session}}, pack.Write(), "")->body;
  };
  const std::string answer = send(500);
  // The whole text has to be the same, and the balance below shows that only one spin of 10 was
  // paid. Id 501 is a new command and costs another 10.
  EXPECT_EQ(send(500), answer);
  EXPECT_EQ(Money(), money - 10);
  send(501);
  EXPECT_EQ(Money(), money - 20);
}

// The game gives up after 15 seconds, and asks for the balance.
TEST_F(ServerTest, ASpinThatTheGameHasGivenUpIsNotPlayed) {
  // A spin that arrives after 10 seconds is within the game's patience, so it is played and costs
  // 10. One that takes 25 seconds is too late and costs nothing.
  for (const auto& [delay, cost] : std::vector<std::pair<std::string, int>>{{"10", 10}, {"25", 0}}) {
    client.time = "2026-05-01T12:00:00Z";
    client.Enter();
    server.Switch("next Starter lose");
    const int64_t money = Money();
    server.Switch("late slot.spin " + delay);
    // A late command is never answered, so in both cases the game has to learn from the balance
    // what became of it.
    EXPECT_TRUE(client.Spin().IsNull());
    server.Switch("ok");
    // The first moment is just after the game has given up, the second after even the slower spin
    // has arrived. The balance must be the same at both, or the game would show a wrong one.
    for (const char* later : {"2026-05-01T12:00:16Z", "2026-05-01T12:00:26Z"}) {
      client.time = later;
      EXPECT_EQ(Money(), money - cost) << delay;
    }
    client.time = "2026-05-01T11:00:00Z";  // a clock may be set back
    server.Switch("next Starter lose");
    // The hour that the clock went back must not make a new spin look like one that was given up.
    EXPECT_FALSE(client.Spin().IsNull());
  }
}

// Reports wait on the disk for the game's next start, and keep their numbers.
TEST_F(ServerTest, WhoseClockIsChangedIsNotLockedOut) {
  // Commands carry the time they were made and packs the time they were sent. Both reports come
  // with times that don't fit the clock of the commands after them, and these must still be
  // answered.
  client.Enter();
  // Writes the pack by hand, because both times and the id have to be chosen. The id stays the
  // same, as a report keeps its number.
  const auto report = [&](const std::string& made, const std::string& sent) {
    const std::string pack =
        R"({"time": ")" + sent +
        R"(", "commands": [{"cmd": "systemCommands.trackException", "id": 5000, "time": ")" + made +
        R"(", "data": {}}]})";
    const auto reply = client.http.Post("/", {{"Cookie", "sid=" + client.session}}, pack, "application/json");
    EXPECT_TRUE(Json::Parse(reply->body)["fatalError"].IsNull());
  };
  // Made an hour before it is sent, as one that has waited on the disk.
  report("2026-05-01T09:00:00Z", "2026-05-01T10:00:09Z");
  client.time = "2026-05-01T09:59:00Z";
  EXPECT_EQ(client.CodeOf("user.profile"), 0) << "set back by a minute";
  report("2026-05-01T11:00:00Z", "2026-05-01T11:00:00Z");
  EXPECT_EQ(client.CodeOf("user.profile"), 0) << "set ahead while this was on its way";
}

// One pack holds a command that is switched to fail, one that works and one that doesn't exist.
// Each gets its own answer, in the order sent and with its id, and an error doesn't stop those
// after it.
TEST_F(ServerTest, AnswersEachCommandOfAPackAndRefusesUnknownOnes) {
  server.Switch("fail news.get 302");
  const auto reply = client.http.Post(
      "/",
      R"({"commands":[{"cmd":"news.get","id":5},{"cmd":"news.update","id":7},{"cmd":"news.gte","id":9}]})",
      "application/json");
  // The whole text is compared, so the order of the keys counts as well.
  EXPECT_EQ(reply->body, R"({"commands":[{"code":302,"id":5,"message":"Switched to fail","status":"error"},)"
                         R"({"data":{},"id":7,"status":"ok"},)"
                         R"({"code":411,"id":9,"message":"Nobody answers this command","status":"error"}]})");
  server.Switch(R"(answer news.update {"text": "New!"})");
  EXPECT_EQ(client.Ask("news.update")["text"], "New!");
  // A body that can't be read still gets an HTTP answer of 200.
  EXPECT_EQ(client.http.Post("/", "no JSON", "")->status, 200);

  Json pack;
  // Too many commands are refused as one pack, with a fatalError in place of 5,000 answers.
  for (int i = 0; i < 5000; ++i) pack["commands"].Add(Json::Object{{"cmd", "news.get"}});
  EXPECT_EQ(Json::Parse(client.http.Post("/", pack.Write(), "")->body)["fatalError"]["code"], 411);
}

// A handler as a feature might have it: it reads the player, a parameter of the address and the
// body. The check stands before Pay, so a refused visit costs nothing.
static Page BuyTicket(Visit& visit) {
  if (visit.player.Money() < 100) throw CommandError(WrongRequest, "Too poor");
  visit.player.Pay(-100);
  return {.body = visit.Parameter("film") + visit.body};
}
// A static, since a server goes through all paths when it is built; this one has to be known
// before the fixture makes its server.
static const Paths cinema{{"POST", "/cinema/[a-z]+", BuyTicket}};

TEST_F(ServerTest, FeaturesHavePathsOfTheirOwn) {
  client.Enter();
  const auto buy = [&](const std::string& session) {
    return client.http.Post("/cinema/ticket?film=Nos%20feratu", {{"Cookie", "sid=" + session}}, "!", "");
  };
  // The parameter arrives decoded, with %20 as a blank, and the body's "!" follows it.
  EXPECT_EQ(buy(client.session)->body, "Nos feratu!");
  EXPECT_EQ(Money(), 9'900);
  // A session that isn't known gets 400, and the balance at the end shows that nobody has paid for
  // it.
  EXPECT_EQ(buy("u1.other")->status, 400);
  // The switch names the path as the feature wrote it, as a pattern, and not the address that was
  // asked for.
  server.Switch("fail /cinema/[a-z]+ 503");
  EXPECT_EQ(buy(client.session)->status, 503);
  // Still only the first ticket is paid: a path that is switched to fail doesn't reach its
  // handler.
  EXPECT_EQ(Money(), 9'900);
}

// Goes through the troubles one by one. The balance tells them apart: "fail", "drop" and "hang"
// leave it as it was, while "lose" carries the spin out and only keeps the answer back.
TEST_F(ServerTest, GoesWrongAsAsked) {
  client.Enter();
  // The client soon gives up on a server that stays silent, so a hanging command holds up the test
  // only briefly.
  client.http.set_read_timeout(std::chrono::milliseconds(200));
  const int64_t money = Money();

  server.Switch("fail slot.spin 500");
  EXPECT_EQ(client.CodeOf("slot.spin", client.SpinOf(1)), 500);
  server.Switch("ok");
  for (const char* line : {"drop slot.spin", "hang *"}) {
    server.Switch(line);
    EXPECT_TRUE(client.Spin().IsNull()) << line;
    server.Switch("ok");
  }
  EXPECT_EQ(Money(), money);

  // Here "lose" is the result of the spin, so that its cost alone changes the balance. In the next
  // line it is the trouble in which the answer gets lost.
  server.Switch("next Starter lose");
  server.Switch("lose slot.spin");
  EXPECT_TRUE(client.Spin().IsNull());
  EXPECT_EQ(Money(), money - 10);

  server.Switch("break slot.spin");
  // Ends the trouble of one command only; the one set after it must still work.
  server.Switch("ok slot.spin");
  server.Switch("break user.profile");
  // The answer is no JSON, so the client fails while parsing it.
  EXPECT_THROW(client.Ask("user.profile"), std::invalid_argument);

  // A name alone, a missing code, an unknown word, a missing key, a value that isn't JSON, an
  // unknown result and an unknown slot. Over HTTP the error becomes a 400.
  for (const char* line : {"fail", "fail slot.spin", "nonsense x", "set", "set money much",
                           "next Starter luck", "next Nowhere win"})
    EXPECT_EQ(client.http.Post("/switch", line, "")->status, 400) << line;
}

// An Origin header is what marks a page. The body would be a valid switch line, so the unchanged
// 10,000 coins show that it wasn't followed.
TEST_F(ServerTest, ListensToNoPageInABrowser) {
  client.Enter();
  for (const char* path : {"/switch", "/phone/invite", "/phone/buy"})
    EXPECT_EQ(client.http.Post(path, {{"Origin", "http://a.example"}}, "set money 5", "")->status, 403);
  EXPECT_EQ(Money(), 10'000);
}

TEST_F(ServerTest, ReadsNoRequestWithoutEnd) {
  size_t sent = 0;
  // The body is made piece by piece and its length isn't announced, so the server can't refuse it
  // beforehand and has to stop while reading.
  client.http.Post(
      "/",
      [&](size_t, httplib::DataSink& sink) {
        const std::string part(1 << 20, 'x');
        sent += part.size();
        // Ends the upload after 100 MB, so that the test comes to an end even if the server goes
        // on reading.
        if (sent > 100 << 20) sink.done();
        return sink.write(part.data(), part.size());
      },
      "");
  // The server stops reading after 16 MB. The client counts more than that, as some of it waits in
  // buffers, hence the wide margin.
  EXPECT_LT(sent, 50 << 20);
  client.Enter();
  // A single value can be too long as well. It is refused as a command, and the one after it is
  // answered.
  EXPECT_EQ(client.CodeOf("user.setDevicePush", Json::Object{{"device_notify", std::string(6000, 'x')}}),
            411);
  EXPECT_EQ(client.CodeOf("news.get"), 0);
}

// Two megabytes are more than a pack may have, but less than what the server reads of one request.
// So it can read to the end, answer 413 and keep the connection for the next request.
TEST_F(ServerTest, RefusesWhatIsTooLongAndListensOn) {
  client.http.set_keep_alive(true);
  const auto refusal = client.http.Post("/", std::string(2 << 20, 'x'), "");
  ASSERT_TRUE(refusal);
  EXPECT_EQ(refusal->status, 413);
  // Remembers the socket, to see below whether the next request used the same one or the client
  // had to connect again.
  const int connection = client.http.socket();
  const auto answer = client.http.Get("/ping");
  ASSERT_TRUE(answer);
  EXPECT_EQ(answer->status, 200);
  if (refusal->get_header_value("Connection") != "close")  // as newer versions of the library say
    EXPECT_EQ(client.http.socket(), connection);
}

TEST_F(ServerTest, TwoServersDontShareAPort) {
  const std::string url = server.Url();
  // The port follows the last colon, as the one after "http" comes before it.
  const int port = std::stoi(url.substr(url.rfind(':') + 1));
  // Sharing must fail loudly: otherwise the system would spread the clients over both servers.
  EXPECT_THROW(Server({.port = port}), std::runtime_error);
  // Makes connections, so that there is something for the system to remember when the server
  // closes.
  client.Enter();
  server.Close();
  EXPECT_NO_THROW(server.Open());  // at once, though the system still remembers the client's connection
}

TEST_F(ServerTest, IdleConnectionsStayOpen) {
  client.http.set_keep_alive(true);
  client.http.Get("/ping");
  // Waits for the other side to hang up, for 5.5 seconds of real time. The result 0 means that the
  // time ran out and nothing happened, so the connection is still open.
  pollfd connection{.fd = client.http.socket(), .events = POLLRDHUP, .revents = 0};
  EXPECT_EQ(poll(&connection, 1, 5500), 0);  // the library's own patience is 5 s
}

// Reads the addresses from the game's own settings, so a button added there is tested without a
// change here. The path is relative, so the test has to run in the project's folder.
TEST_F(ServerTest, EachButtonLeadsToAPage) {
  std::ifstream file("content/settings/SlotGameUrls.json");
  for (std::string line; std::getline(file, line);) {
    // Looks for a value that begins with a slash, after the colon that ends the key. From a line
    // such as "Help": "/pages/help", it takes /pages/help; lines without such a value are passed
    // over.
    const size_t begin = line.find("\"/", line.find(':'));
    if (begin == line.npos) continue;
    const std::string path = line.substr(begin + 1, line.rfind('"') - begin - 1);
    const auto page = client.http.Get(path);
    ASSERT_TRUE(page) << path;
    EXPECT_EQ(page->status, 200) << path;
    EXPECT_NE(page->body.find("<h1>"), std::string::npos) << path;
  }
  // An unknown page has to be a 404, or the checks above would hold for any address.
  EXPECT_EQ(client.http.Get("/pages/nowhere")->status, 404);
}

// With the header the reply comes at once and only tells what would have happened, so even a delay
// of 30 seconds costs the test no time.
TEST_F(ServerTest, TellsAGameWithItsOwnClockInsteadOfWaiting) {
  const httplib::Headers gameTime{{"X-Game-Time", "1"}};
  // "drop" and "lose" look the same from outside: in both cases no answer would come.
  const struct {
    const char* line;
    const char* header;
    const char* value;
  } cases[] = {{"delay * 30", "X-Delay", "30.000000"},
               {"hang *", "X-Hang", "1"},
               {"drop *", "X-Drop", "1"},
               {"lose *", "X-Drop", "1"}};
  for (const auto& [line, header, value] : cases) {
    server.Switch(line);
    const auto reply = client.http.Post("/", gameTime, R"({"commands":[{"cmd":"news.get","id":1}]})", "");
    ASSERT_TRUE(reply);
    EXPECT_EQ(reply->get_header_value(header), value);
    // Ends each trouble before the next line; they would add up otherwise.
    server.Switch("ok");
  }
  // What is fetched by GET goes another way through the server than packs do, and must tell the
  // same.
  server.Switch("hang ping");
  EXPECT_EQ(client.http.Get("/ping", gameTime)->get_header_value("X-Hang"), "1");
}

// The server's own delay is the least that any answer takes, except under "/phone/", which stands
// for the device itself.
TEST_F(ServerTest, SlowLineHoldsUpAllButThePhone) {
  Server far{{.delay = 0.3}};
  httplib::Client http(far.Url());
  const auto delayOf = [&](const char* path) {
    return http.Get(path, {{"X-Game-Time", "1"}})->get_header_value("X-Delay");
  };
  EXPECT_EQ(delayOf("/manifest_v1.json"), "0.300000");
  EXPECT_EQ(delayOf("/phone/store"), "");
  // The larger of the two delays counts, not their sum: 2 against 0.3 gives 2, and 0.1 against 0.3
  // stays 0.3.
  far.Switch("delay ping 2");
  EXPECT_EQ(delayOf("/ping"), "2.000000");
  far.Switch("delay ping 0.1");
  EXPECT_EQ(delayOf("/ping"), "0.300000");
}

// Money and experience are at the largest number that 64 bits hold, and then comes a win. The
// balance must stay there instead of turning negative, and the level stops at 10,000.
TEST_F(ServerTest, NoRecordIsTooLargeToPlayWith) {
  client.Enter();
  for (const char* line :
       {"set money 9223372036854775807", "set exp 9223372036854775807", "next Starter win"})
    server.Switch(line);
  EXPECT_EQ(client.Spin()["user"]["level"], 10'000);
  EXPECT_EQ(Money(), std::numeric_limits<int64_t>::max());
  // Money is a number, so a key below it can't be set.
  EXPECT_THROW(server.Switch("set money.much 5"), std::invalid_argument);
}

// Without a player the line is checked all the same and then kept for the first one, who starts
// with 50 coins instead of the usual ones.
TEST_F(ServerTest, RecordsCanBeSetBeforeThereIsAPlayer) {
  EXPECT_THROW(server.Switch("set money much"), std::invalid_argument);
  server.Switch("set money 50");
  client.Enter();
  EXPECT_EQ(Money(), 50);
}

// Gives each test an empty folder. The process number in its name keeps test programs that run
// side by side out of each other's files.
struct ServerFilesTest : testing::Test {
  void SetUp() override { create_directories(folder); }
  void TearDown() override { remove_all(folder); }
  std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / ("backend" + std::to_string(getpid()));
};

TEST_F(ServerFilesTest, ServesBundles) {
  // Each stream lives only for its line, so the bytes are written and the file is closed before
  // the server starts.
  std::ofstream(folder / "lobby.bundle") << "bytes";
  std::ofstream(folder / "hud.bundle") << "";
  std::filesystem::create_directory(folder / "promos");
  // The same file name as above in another folder: the manifest has to tell them apart by the
  // path, as "promos/lobby".
  std::ofstream(folder / "promos/lobby.bundle") << "sale";
  std::ofstream(folder / "lobby.json") << R"({"directDependencies":["hud"],"meta":{"category":"Start"}})";
  const Server server({.bundles = folder});
  httplib::Client http(server.Url());

  // The bundles come sorted by name: hud, lobby, promos/lobby. The empty one counts as well.
  const Json manifest = Json::Parse(http.Get("/android/manifest_v3.json?uid=u1")->body);
  ASSERT_EQ(manifest["bundles"].Items().size(), 3u);
  EXPECT_EQ(manifest["bundles"].Items()[2]["name"].Text(), "promos/lobby");
  EXPECT_EQ(http.Get("/android/" + manifest["bundles"].Items()[2]["url"].Text())->body, "sale");
  // Dependencies and meta come from the JSON file beside the bundle. The meta is written as a text
  // that itself holds JSON, hence the escaped quotes.
  EXPECT_EQ(manifest["bundles"].Items()[1].Write(),
            R"({"directDependencies":["hud"],"hash":"4b3a6218bb3e3a7303e8a171a60fcf92",)"
            R"("md5":"4b3a6218bb3e3a7303e8a171a60fcf92","meta":"{\"category\":\"Start\"}","name":"lobby",)"
            R"("size":5,"url":"lobby.bundle"})");
  EXPECT_EQ(http.Get("/android/lobby.bundle?uid=u1")->body, "bytes");
  // A range counts from 0 and includes its end, so 1-2 of "bytes" is "yt".
  EXPECT_EQ(http.Get("/android/lobby.bundle", {{"Range", "bytes=1-2"}})->body, "yt");  // a download goes on
  EXPECT_EQ(http.Get("/android/other.bundle")->status, 404);
}

// Sends its whole game with the spin.
struct CoinTheme : Theme {
  // Puts the reward into the spin's extra, from where it is paid along with the lines.
  void OnSpin(Turn&, Round& round) const override {
    round.spin.front().extra["coin.bonusGame"] = Json::Object{{"reward", 7}};
  }
  void OnOpen(Turn&, Json& configuration, Json&) const override { configuration["extra"]["coin.sides"] = 2; }
  // Three times the usual cost, so that a test can see that the theme's price is taken and not the
  // plain bet.
  int64_t CostOf(const Turn& turn) const override { return 3 * turn.TotalBet(); }
};
// Makes the theme known under the name that a slot's file gives as its "theme". As a static, it is
// there before a server reads its slots.
static const Theme::Registration<CoinTheme> coinTheme("coin");

TEST_F(ServerFilesTest, ANewSlotIsAFile) {
  // Each reel has a single icon, so each spin shows two of them and pays 5: nothing is left to
  // chance. With the theme's 7 coins, a spin that costs 3 brings 12.
  std::ofstream(folder / "Coin.json") << R"({"name": "Coin", "theme": "coin", "rows": 1, "bets": {"1": 1},
      "payTable": {"1": [0, 0, 5]}, "lines": [[0, 0]], "reels": [[1], [1]]})";
  // Opens at level 5 only, with a bet of 100, which matters for the last check.
  std::ofstream(folder / "Late.json") << R"({"name": "Late", "level": 5, "bets": {"100": 1},
      "lines": [[0]], "reels": [[1, 1, 1]]})";
  // Takes what it doesn't name from Coin, such as reels and lines, but has a pay table of its own
  // that gives 6 instead of 5.
  std::ofstream(folder / "Alike.json")
      << R"({"like": "Coin", "name": "Alike", "vip": true, "payTable": {"1": [0, 0, 6]}})";
  Server server({.slots = folder});
  // Alike is a VIP slot, so the room has to be open before its player enters.
  server.Switch(R"(set vipRoom {"isOpen": true})");
  // A device of its own, hence another player: the balance checked for Coin isn't touched by this
  // spin.
  TestClient other(server.Url(), "other device");
  other.Enter("Alike");
  EXPECT_EQ(other.Ask("slot.spin", other.SpinOf(1, "Alike"))["spins"].Items()[0]["reward"], 6);
  EXPECT_EQ(other.Ask("slot.slots")["vipSlots"].Items()[0]["name"].Text(), "Alike");

  TestClient client(server.Url());
  client.Enter("Coin");
  const Json reply = client.Ask("slot.spin", client.SpinOf(1, "Coin"));
  EXPECT_EQ(reply["spins"].Items()[0]["extra"]["coin.bonusGame"]["reward"], 7);
  EXPECT_EQ(reply["user"]["money"], 10'000 - 3 + 5 + 7);
  const Json rules = client.Ask("slot.configuration", Json::Object{{"slot", "Coin"}})["configuration"];
  EXPECT_EQ(rules["extra"]["coin.sides"], 2);
  const std::string report = Simulate({.slots = folder}, "Coin", 10);
  // 12 coins for 3 are 400 %, and the 5 of the lines alone are 166.67 %.
  EXPECT_NE(report.find("return to player 400.00 % (lines 166.67"), report.npos) << report;
  // Late offers more, but isn't open at the next level, so its bet of 100 doesn't count.
  EXPECT_EQ(reply["user"]["nextLevelMaxBet"], 1);
}

// Plays on one server, ends it and asks a second one that has the same state file. Free spins,
// options and the session must all be there.
TEST_F(ServerFilesTest, GoesOnAfterARestart) {
  const Options options{.state = folder / "players", .seed = 1};
  Json user, before;
  std::string session;
  const Json starter = Json::Object{{"slot", "Starter"}};
  {
    // The block ends the first server before the second one opens the same file.
    Server server(options);
    TestClient client(server.Url());
    client.Enter();
    server.Switch("next Starter free");
    // Wins the free spins at bet 2, so the configuration compared later also holds a bet other
    // than the lowest.
    client.Spin(2);
    client.Ask("user.setOption", Json::Object{{"key", "HadNoMoney"}, {"value", "true"}});
    session = client.session;
    before = client.Ask("slot.configuration", starter);
    EXPECT_EQ(before["state"]["freeSpinsLeft"], 10);
  }
  const Server server(options);
  TestClient client(server.Url());
  // This client doesn't enter: it goes on with the old session, as a game does that kept running
  // while the server was restarted.
  client.session = session;
  EXPECT_EQ(client.Ask("slot.configuration", starter), before);
  EXPECT_EQ(client.Ask("user.getOptions").Write(), R"({"options":[{"key":"HadNoMoney","value":"true"}]})");
}

// A spin that can't be saved must not count, or the player would lose it at the next start.
TEST_F(ServerFilesTest, WhatAFullDiskCannotKeepIsNotDone) {
  const Server server({.state = folder / "players", .seed = 1});
  TestClient client(server.Url());
  client.Enter();
  const Json before = client.Ask("user.profile");
  {
    // The disk is full as long as this object lives, so the block's end makes room again.
    const FullDisk disk(0);
    EXPECT_EQ(client.CodeOf("slot.spin", client.SpinOf(1)), 507) << "the game tells the player why";
  }
  // Neither the cost nor a win of the failed spin may be left in memory.
  EXPECT_EQ(client.Ask("user.profile"), before);
  // The failure must not stick: with room on the disk the same spin is played.
  EXPECT_EQ(client.CodeOf("slot.spin", client.SpinOf(1)), 0);
}

}  // namespace backend
