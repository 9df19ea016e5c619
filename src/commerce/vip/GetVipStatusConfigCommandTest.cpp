/*
 * Checks against a scripted connection that requests made together share one call, how an answer's
 * payments are read, and how a missing session or an incomplete answer is reported.
 */
#include "GetVipStatusConfigCommand.h"
#include "app/connection/CommandsTest.h"

namespace commerce {

using namespace app;

namespace {

struct VipStatusTest : CommandsTest {};

TEST_F(VipStatusTest, VipStatusIsAskedForOnceAtATime) {
  GetVipStatusConfigCommand command(connection);
  std::shared_ptr<IVipStatusConfig> first, second, claimed;
  command.GetVipStatusConfig(Keep(first), OnError());
  command.GetVipStatusConfig(Keep(second), OnError());
  ASSERT_EQ(connection.calls.size(), 1u);
  connection.Answer(R"({"promoTimeLeft":900,"payments":[{"type":"regularPayment","productId":"a"},
                        {"type":"other"},{"type":"regularPayment","productId":"b"}]})");
  // Of two payments of one type the later wins, so "b" replaces "a"; none of these types fills
  // timerPayment.
  EXPECT_EQ(first->regularPayment + "," + second->timerPayment, "b,");

  command.TakeVipBonus(Keep(claimed), OnError());
  connection.Answer(R"({"promoTimeLeft":400,"bonusCoins":5,"payments":[]})");
  EXPECT_EQ(claimed->bonusCoins, 5);
  // The claim's answer says 400, yet the length the sale began with stays at the first answer's
  // 900.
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
