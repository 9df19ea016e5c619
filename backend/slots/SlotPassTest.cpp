/*
 * Asks a running server who may open a slot and which bets it takes: by level, by an event's pass,
 * by the option openSlot and by VIP access. Each test arranges the player's situation with
 * server.Switch and then looks at the reply, where the code 0 means that the request was accepted.
 * The two passes below are registered for the whole test program and read testPass from the
 * player's record, which the first test fills.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"
#include "SlotPass.h"

namespace backend {
namespace {

// Two events, each of which allows one thing while it runs.
const SlotPass openToAll([](Call& call, const Slot& slot) {
  return call.player.record["testPass"]["slot"] == slot.name;
});
const SlotPass duelBets([](Call& call, const Slot& slot, int64_t bet) {
  return slot.name == "Starter" && bet == call.player.record["testPass"]["bet"].Integer();
});

TEST(SlotPassTest, EventsOpenWhatTheLevelDoesnt) {
  Server server{{.seed = 1}};  // for a bonus game would refuse the next bet
  TestClient client(server.Url());
  client.Enter();
  const auto open = [&] { return client.CodeOf("slot.configuration", Json::Object{{"slot", "Classic"}}); };
  const auto bet = [&](int coins) { return client.CodeOf("slot.spin", client.SpinOf(coins)); };
  EXPECT_EQ(open(), WrongRequest);
  EXPECT_EQ(bet(77), WrongRequest);
  server.Switch("set testPass.slot Classic");
  EXPECT_EQ(open(), 0);
  // A pass for a slot brings no bets with it, as the two kinds are kept and asked apart.
  EXPECT_EQ(bet(77), WrongRequest);
  server.Switch("set testPass.bet 77");
  server.Switch("next Starter lose");  // free spins would take any bet
  EXPECT_EQ(bet(77), 0);
  // Just the bet that the event names is added, and the ordinary bet of 1 stays valid beside it.
  EXPECT_EQ(bet(78), WrongRequest);
  EXPECT_EQ(bet(1), 0);
}

TEST(SlotPassTest, WhoHasWonFreeSpinsMayChooseThemThoughTheSlotCloses) {
  Server server{{.seed = 1}};
  TestClient client(server.Url());
  client.Enter();
  server.Switch("set events.openSlot 3600");
  client.Ask("eventOpenSlot.configuration");
  server.Switch("set running.openSlot.slotId Indiana");
  const Json open = client.Ask("slot.configuration", Json::Object{{"slot", "Indiana"}});
  client.slotToken = open["token"].Text();
  server.Switch("next Indiana free");
  client.Ask("slot.spin", client.SpinOf(1, "Indiana"));
  // The slot closes between the win and the choice, so the choice below rests on free spins won
  // while it was open.
  server.Switch("set events.openSlot 0");
  const Json::Object choice{
      {"slot", "Indiana"}, {"key", "freeSpin"}, {"value", 0}, {"token", client.slotToken}};
  EXPECT_GT(client.Ask("slot.choose", choice)["freeSpinsEarned"].Integer(), 0);
}

TEST(SlotPassTest, WhoTriesASlotNeedsNoLevel) {
  const Server server{{.openSlot = "Classic"}};
  TestClient client(server.Url());
  client.Enter();
  EXPECT_EQ(client.CodeOf("slot.configuration", Json::Object{{"slot", "Classic"}}), 0);
  // The option opens the one slot that it names and leaves the others to their usual rules.
  EXPECT_EQ(client.CodeOf("slot.configuration", Json::Object{{"slot", "Zeus"}}), WrongRequest);
}

TEST(SlotPassTest, TheVipRoomOpensItsSlotForGood) {
  Server server;
  TestClient client(server.Url());
  client.Enter();
  const auto open = [&] { return client.CodeOf("slot.configuration", Json::Object{{"slot", "RuzuDerUda"}}); };
  // Set first, so that the refusal below isn't owed to the level: money is all that changes before
  // the slot opens.
  server.Switch("set level 10");
  EXPECT_EQ(open(), WrongRequest);
  server.Switch("set money 500000");
  EXPECT_EQ(open(), 0);
  // The money that opened the room is gone again, yet the slot must stay open.
  server.Switch("set money 5");
  EXPECT_EQ(open(), 0);
}

// Nobody who plays there is thrown out when it ends.
TEST(SlotPassTest, OnTheIslandsTheVipStatusOpensTheVipSlotAndADayMore) {
  Server server{{.project = Project::Cobbleton}};
  TestClient client(server.Url());
  client.Enter();
  // A negative value puts the end of the status into the future: -hour leaves it running for
  // another hour, hour ended it an hour ago, and day + hour lies beyond the extra day.
  const auto openWhenOver = [&](Moment ago) {
    server.Switch("set vip.until " + std::to_string(ReadMoment(client.time) - ago));
    return client.CodeOf("x_slots.configuration", Json::Object{{"slot", "RuzuDerUda"}});
  };
  EXPECT_EQ(openWhenOver(-hour), 0);
  EXPECT_EQ(openWhenOver(hour), 0);
  EXPECT_EQ(openWhenOver(day + hour), WrongRequest);
}

}  // namespace
}  // namespace backend
