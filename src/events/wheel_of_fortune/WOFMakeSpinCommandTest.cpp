/*
 * Checks, on a connection that answers when told to, that a spin sends its type by name and that
 * the reply reaches the success callback.
 */
#include <gtest/gtest.h>

#include "WOFMakeSpinCommand.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"

namespace events::wheel_of_fortune {

using namespace app;

namespace {

TEST(WOFMakeSpinCommandTest, TheServerTellsWhereTheWheelStops) {
  engine::TestWorld world;
  TestConnection connection;
  std::shared_ptr<IWOFMakeSpinResult> result;
  WOFMakeSpinCommand(connection, "fortuneWheel.spin")
      .WOFMakeSpin(
          WheelSpinType::paid, [&](const auto& given) { result = given; }, nullptr);
  EXPECT_EQ(connection.calls.back().args.ToString(), R"({"type":"paid"})");
  // Fields that the reply leaves out don't keep it from being read.
  connection.Answer(R"({"sectors":[1],"totalReward":7})");
  EXPECT_EQ(result->totalReward, 7);
}

}  // namespace
}  // namespace events::wheel_of_fortune
