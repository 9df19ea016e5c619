/*
 * Checks how slot configurations, spin results and player profiles are read from JSON. The tests
 * parse short literal replies and compare the members that come out. For refusals, a complete
 * reply is altered in one member at a time through With, so that a throw can be put down to that
 * member.
 */
#include <gtest/gtest.h>

#include "SlotSpinResponse.h"
#include "engine/TestWorld.h"
#include "framework/values/Errors.h"

namespace app {
namespace {

using framework::Json;
using framework::JsonObject;

struct SlotRecordsTest : testing::Test {
  engine::TestWorld world;

  // A reply with one member changed; null takes it out.
  static JsonObject With(std::string_view reply, std::string_view key, const Json& value) {
    // Parsed anew on each call, so changes don't pile up from case to case.
    JsonObject changed(reply);
    // A parsed "null" lands here too, so such a case tests a member that is absent, not one that
    // holds null.
    if (value.IsNull())
      changed.Remove(key);
    else
      changed.Set(key, value);
    return changed;
  }
};

constexpr std::string_view configuration = R"({
    "slot": "Starter", "lastBet": 5, "availableBets": [1, 5], "specialIcons": {"bonus": 100, "scatter": 200},
    "paytable": [{"figure": 7, "multipliers": [0, 0, 0, 10, 50]}, {"figure": 3, "multipliers": [0, 1]}],
    "paylineMap": [[1, 1, 1], [0, 0, 0]], "paylineMapFreeSpin": [[1, 1, 1]],
    "reelMap": [[5, 6, 7], [1, 2], [3]], "reelMapFreeSpin": [[1], [2], [3]]})";

TEST_F(SlotRecordsTest, ReadsConfiguration) {
  const SlotConfiguration slot{JsonObject(configuration)};
  // The order of the reply, not the sorted order of the map.
  EXPECT_EQ(slot.payTable.ValidItemIds(), (std::vector{7, 3}));
  // The multipliers start at zero matches, so four matches take the fifth number, 50.
  EXPECT_EQ(slot.payTable.Item(7).GetRewardForMatch(4), 50);
  EXPECT_THROW(slot.payTable.Item(4), framework::KeyNotFoundError);
  EXPECT_EQ(slot.payLines.size(), 2);
  EXPECT_EQ(slot.scatterItemId, 200);
  EXPECT_EQ(slot.AvailableBets(), (std::vector{1, 5}));

  const auto reel = slot.reels->GetReel(0);
  // On the strip 5, 6, 7 index 4 goes round to place 1, icon 6. Negative indexes aren't counted
  // back from the end: -1 is expected to give 6 as well, not the last icon 7.
  for (const auto& [index, item] : {std::pair{4, 6}, {-1, 6}, {-3, 5}})
    EXPECT_EQ(reel->GetItemIdByIndex(index), item) << index;
  // Starts at the last place and goes on from the top: places 2, 0, 1.
  EXPECT_EQ(reel->GetItems(2, 3), (std::vector{7, 5, 6}));
}

TEST_F(SlotRecordsTest, RefusesWhatCantBePlayed) {
  // Each of these members is required; taking out any one must make the constructor throw.
  for (auto key :
       {"paytable", "paylineMap", "paylineMapFreeSpin", "reelMap", "reelMapFreeSpin", "specialIcons"})
    EXPECT_THROW(SlotConfiguration(With(configuration, key, nullptr)), framework::Error) << key;
  // One empty reel spoils the configuration even though the other has an icon.
  EXPECT_THROW(SlotConfiguration(With(configuration, "reelMap", *Json::Parse("[[1],[]]"))), framework::Error);
  EXPECT_THROW(
      SlotConfiguration(With(configuration, "paytable", *Json::Parse(R"([{"figure":1},{"figure":1}])"))),
      framework::Error);

  constexpr std::string_view spin = R"({"offsets": [0, 4], "map": [[1, 2], [3, 4]], "reward": 5})";
  // The unchanged reply must be accepted, or the throws below would prove nothing about the
  // changed member.
  EXPECT_NO_THROW(SlotSpinResult(JsonObject{spin}));
  // In turn: one offset for two reels, no offsets, no map, a fractional reward, and a cell with a
  // reel but no row.
  for (const auto& [key, value] :
       std::initializer_list<std::pair<std::string_view, std::string_view>>{{"offsets", "[1]"},
                                                                            {"offsets", "null"},
                                                                            {"map", "null"},
                                                                            {"reward", "1.5"},
                                                                            {"intrigueIcons", "[[1]]"}})
    EXPECT_THROW(SlotSpinResult(With(spin, key, *Json::Parse(value))), framework::Error) << key << value;
  world.TakeErrors();
}

TEST_F(SlotRecordsTest, ReadsSpin) {
  const SlotSpinResult spin(JsonObject(R"({
      "offsets": [0, 4], "map": [[1, 2], [2, 2]], "reward": 3000000000, "intrigueReels": [1],
      "intrigueIcons": [[1, 0], [0, 1], [1, 1]], "extra": {"wild": 5},
      "sequences": [{"line": [0, 1], "reward": 20, "matches": 2, "lineId": 3}]})"));
  // Above 2,147,483,647, so it shows that the reward isn't cut to 32 bits.
  EXPECT_EQ(spin.reward, 3'000'000'000);
  // The reply gives no direction for the line; left to right is the default.
  EXPECT_TRUE(spin.winningLines.at(0).leftToRight);
  // The cell [0, 1] lies on reel 0 and drops out; the other two keep their order.
  EXPECT_EQ(spin.GetIntrigueIconsForReel(1), (std::vector{ItemLocation(1, 0), ItemLocation(1, 1)}));
  // Icon 2 is once on the first reel and twice on the second.
  EXPECT_EQ(SlotMapExtension::GetCountItems(spin, 2), 3);
  EXPECT_TRUE(ExtraContainerExtension::ContainsField(&spin, "wild"));
}

TEST_F(SlotRecordsTest, ReadsPlayer) {
  // A fixed clock makes the expiry times below exact.
  world.SetUtc(1000);
  const auto player = JsonObject(R"({
      "money": 5, "lastActivityAt": "2026-05-01T12:00:00.0000000Z", "recommendedNetwork": "Fb",
      "socials": [{"network": "vk", "isLoggedIn": true}, {"network": "apple"}, {"network": "other"}],
      "xExp": [{"type": "x7", "remaining": 9}, {"type": "x2", "remaining": 1}, {"type": "X3", "remaining": 3600}]})").ToObject<SlotUserProfile>();
  // The reply lacks this member, which reads as an empty string and not as an error.
  EXPECT_EQ(player.lastPlayedSlot, "");
  // The x2 bonus has one second remaining and is already expected to count as over.
  EXPECT_EQ(player.WhenExpBonusExpired(2), std::nullopt);
  // One second less than the full remainder: 1000 + 3600 - 1. The type is written "X3" in the
  // reply, so case doesn't matter.
  EXPECT_EQ(player.WhenExpBonusExpired(3), 4599);
  EXPECT_EQ(player.socialNetworkArgs.recommendedNetwork, SocialNetworkNames::FB);
  EXPECT_TRUE(player.socialNetworkArgs.IsLoggedInToSocialNetwork(SocialNetworkNames::VK));
  // Apple is listed without isLoggedIn, which makes it registered but not logged in. The unknown
  // network "other" in the same list doesn't stop the profile from being read.
  EXPECT_FALSE(player.socialNetworkArgs.IsLoggedInToSocialNetwork(SocialNetworkNames::Apple));
  EXPECT_TRUE(player.socialNetworkArgs.IsRegisteredInSocialNetwork(SocialNetworkNames::Apple));
  EXPECT_FALSE(player.socialNetworkArgs.IsRegisteredInSocialNetwork(SocialNetworkNames::OK));
}

}  // namespace
}  // namespace app
