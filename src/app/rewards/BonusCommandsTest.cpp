/*
 * Runs the gift, hourly bonus and wheel commands against a test connection whose answers each test
 * writes itself, and checks what the callbacks deliver. Keep stores the value of a success, and
 * OnError leaves the text of a failure in error. The world's time is moved by hand to check the
 * countdowns.
 */
#include "AdminBonusCommands.h"
#include "GetWofConfigurationCommand.h"
#include "SlotHourlyBonusCommand.h"
#include "app/connection/CommandsTest.h"
#include "framework/values/Errors.h"

namespace app {
namespace {

using framework::JsonObject;

struct BonusCommandsTest : CommandsTest {};

TEST_F(BonusCommandsTest, GiftsOfTheOperatorsAreReadAndClaimed) {
  GetAdminBonusConfigurationCommand get(connection);
  Bonus::Link bonus;
  get.GetAdminBonusConfiguration(Keep(bonus), OnError());
  // Five billion doesn't fit into 32 bits, so the amount must be read as a 64-bit number. The
  // missing showWindow counts as true.
  connection.Answer(R"({"adminBonus":{"money":5000000000}})");
  EXPECT_EQ(bonus->money, 5'000'000'000);
  EXPECT_TRUE(bonus->canAutoShowWindow);
  get.GetAdminBonusConfiguration(Keep(bonus), OnError());
  connection.Answer("{}");
  EXPECT_EQ(bonus, nullptr);

  ClaimAdminBonusCommand claim(connection);
  bool isClaimed = false;
  claim.ClaimAdminBonus([&] { isClaimed = true; }, OnError());
  // This answer is no JSON: the claim must end in the error callback, with the answer's text kept
  // in the error.
  connection.Answer("gone");
  EXPECT_FALSE(isClaimed);
  EXPECT_TRUE(error.contains("gone"));
  claim.ClaimAdminBonus([&] { isClaimed = true; }, OnError());
  connection.Answer("{}");
  EXPECT_TRUE(isClaimed);
}

TEST_F(BonusCommandsTest, RewardsAreListedInTheirOrder) {
  using enum ResourceType;
  // The list has its own order, not that of the JSON. Money of 0 is dropped, and exp and
  // plant_box_type give no entry, so three of six keys remain.
  EXPECT_EQ(ResourcesBonusReward::ParseReward(
                JsonObject(R"({"vipDuration":6,"exp":9,"dice":3,"money":0,"x2Exp":4,"plant_box_type":1})")),
            (std::vector<ResourcesBonusReward>{{Dice, 3}, {X2Exp, 4}, {VipStatus, 6}}));

  // For a link the text comes from description; message and showWindow are ignored.
  const auto gift = Bonus::ParseDeepLinkBonus(
      JsonObject(R"({"description":"Thanks","message":"no","showWindow":true,"promoEvent":"sale"})"));
  EXPECT_EQ(gift->message + gift->promoEventId, "Thankssale");
  EXPECT_FALSE(gift->canAutoShowWindow);
}

TEST_F(BonusCommandsTest, TheHourAlsoPassesInTheBackground) {
  SlotHourlyBonusCommand command(connection);
  std::shared_ptr<ISlotHourlyBonusInfo> info;
  command.GetInfo(Keep(info), OnError());
  connection.Answer(R"({"timeLeft":10,"coins":5000000000,"x2TimeLeft":60})");
  EXPECT_EQ(info->coins, 5'000'000'000);
  EXPECT_EQ(info->TimeLeft(), 10);
  // 10 - 15 = -5 and 60 - 15 = 45: the time left isn't cut off at zero.
  world.Skip(15);
  world.Step(0);
  EXPECT_DOUBLE_EQ(info->TimeLeft(), -5);
  EXPECT_DOUBLE_EQ(info->X2TimeLeft(), 45);
}

struct Shop : IPurchases {
  bool IsInitialized() const override { return isInitialized; }
  // An unknown id throws std::out_of_range, so a test must fill products first.
  const BankCard* FindProduct(const std::string& productId) const override { return &products.at(productId); }

  bool isInitialized = false;
  std::map<std::string, BankCard> products;
};

TEST_F(BonusCommandsTest, TheWheelTellsItsPriceOnceTheShopKnowsIt) {
  GetWofConfigurationCommand command(connection);
  EXPECT_THROW(command.GetWOFConfiguration(nullptr, nullptr, nullptr), framework::ArgumentNullError);
  EXPECT_TRUE(connection.calls.empty());

  Shop shop;
  shop.products["spin"].localizedPrice = "1,99 €";
  std::shared_ptr<IWOFConfiguration> wheel;
  command.GetWOFConfiguration(&shop, Keep(wheel), OnError());
  connection.Answer(R"({"timeToNextSpin":59,"productId":"spin","price":1.99,"sectors":[5,7],"paidSpins":2})");
  EXPECT_EQ(wheel->TimeToNextSpin(), 60);
  EXPECT_EQ(wheel->sectors, (std::vector{5, 7}));
  // Of the 60 seconds -0.5 are left, which reads as 0; one second later it is -1.5, which reads as
  // -1.
  world.Step(60.5);
  EXPECT_EQ(wheel->TimeToNextSpin(), 0);
  EXPECT_EQ(wheel->localizedPrice, "");
  // The wheel was delivered long before; only now can its price be filled in.
  shop.isInitialized = true;
  world.Step(1);
  EXPECT_EQ(wheel->TimeToNextSpin(), -1);
  EXPECT_EQ(wheel->localizedPrice, "1,99 €");
}

}  // namespace
}  // namespace app
