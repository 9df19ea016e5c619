#include <gtest/gtest.h>

#include "GetVipStatusConfigCommand.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"

namespace commerce {

using namespace app;

namespace {

struct VipStatusTest : testing::Test {
  engine::TestWorld world;
  TestConnection connection;
  std::string error;

  std::function<void(const std::string&)> OnError() {
    return [this](const std::string& text) { error = text; };
  }
  template <class T>
  auto Keep(T& place) {
    return [&place](const T& value) { place = value; };
  }
};

TEST_F(VipStatusTest, VipStatusIsAskedForOnceAtATime) {
  GetVipStatusConfigCommand command(connection);
  std::shared_ptr<IVipStatusConfig> first, second, claimed;
  command.GetVipStatusConfig(Keep(first), OnError());
  command.GetVipStatusConfig(Keep(second), OnError());
  ASSERT_EQ(connection.calls.size(), 1u);
  connection.Answer(R"({"promoTimeLeft":900,"payments":[{"type":"regularPayment","productId":"a"},
                        {"type":"other"},{"type":"regularPayment","productId":"b"}]})");
  EXPECT_EQ(first->regularPayment + "," + second->timerPayment, "b,");

  command.TakeVipBonus(Keep(claimed), OnError());
  connection.Answer(R"({"promoTimeLeft":400,"bonusCoins":5,"payments":[]})");
  EXPECT_EQ(claimed->bonusCoins, 5);
  EXPECT_EQ(command.InitSaleTime(), 900);

  connection.ResetSessionIdentifier();
  command.GetVipStatusConfig(Keep(first), OnError());
  EXPECT_TRUE(error.contains("Session not initialized yet")) << error;
  connection.SetupSessionIdentifier("s2");
  command.GetVipStatusConfig(Keep(first), OnError());
  connection.Answer("{}");
  EXPECT_EQ(error, "payments");
  EXPECT_EQ(world.TakeErrors(), "payments\n");
}

}  // namespace
}  // namespace commerce
