/*
 * Runs the presenter on a test connection and a test clock. Two requests share one call, a sale
 * wants its window once and replaces the product until it ends, and a bad answer reports an error
 * but leaves the state. The steps build on each other, each starting from what the one before has
 * left.
 */
#include <gtest/gtest.h>

#include "PigBonusPresenter.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"

namespace commerce {
namespace {

using framework::JsonObject;

TEST(PigBonusPresenterTest, ASaleIsShownOnceAndTakesThePigsPlace) {
  engine::TestWorld world;
  app::TestConnection connection;
  PigBonusPresenter pig(connection, nullptr);
  int answers = 0;
  for (int i = 0; i < 2; ++i) pig.RequestConfig([&](const auto&) { ++answers; }, nullptr);
  ASSERT_EQ(connection.calls.size(), 1u) << "one question for all who ask";
  connection.Answer(R"({"money": 5, "cost": 4.99, "payment": {"productId": "pig"}})");
  EXPECT_EQ(answers, 2);
  EXPECT_EQ(pig.GetState()->ProductToBuy(), "pig");
  EXPECT_FALSE(pig.TakeWindowShow());

  const auto spin = [&](const std::string& text) {
    pig.TakeConfig(JsonObject(text).ToObject<PigBonusConfigResult>());
  };
  // Both rounds send the same sale. In the first none was known, so the window is wanted; in the
  // second the sale is known and the flag has been taken.
  for (const bool isFirst : {true, false}) {
    spin(
        R"({"payment": {"productId": "pig"}, "promo": {"endIn": 60, "productId": "pig_sale", "graphics": "Gold"}})");
    EXPECT_EQ(pig.GetState()->ProductToBuy(), "pig_sale");
    EXPECT_EQ(pig.TakeWindowShow(), isFirst);
  }
  // After 61 of 60 seconds Sale() gives null, so ProductToBuy falls back to purchaseId without a
  // new config.
  world.Pass(61);
  EXPECT_EQ(pig.GetState()->ProductToBuy(), "pig") << "the sale is over";

  std::string error;
  pig.RequestConfig(nullptr, [&](const std::string& text) { error = text; });
  connection.Answer(R"({"money": 5, "cost": 4.99})");
  EXPECT_EQ(error, "Payment product id not set for Pig Bonus on server");
  EXPECT_TRUE(pig.GetState()) << "what was known stays";
  world.TakeErrors();
}

}  // namespace
}  // namespace commerce
