/*
 * Runs the command against a scripted connection and gathers names and errors in one log. The
 * steps build on each other: the list from the first answer must survive two failures before
 * ClearData removes it.
 */
#include <gtest/gtest.h>

#include "GetAvailableSlotsExCommand.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"

namespace app {
namespace {

TEST(GetAvailableSlotsTest, ListsSlotsInTheOrderOfTheLobby) {
  engine::TestWorld world;
  TestConnection connection;
  GetAvailableSlotsExCommand command(connection);
  auto& reply = connection.Cache().GetOrCreateEntryForCommand("slot.slots");
  EXPECT_TRUE(reply.clearOnCommands.contains("slot.spin"));

  std::string log;
  const auto ask = [&](std::string_view reply) {
    command.GetAvailableSlots(
        [&](const IGetAvailableSlotsEx::Data& data) {
          for (const auto& slot : data->slots) log += slot.name + (slot.vipSlot ? "(vip) " : " ");
        },
        [&](const std::string& error) { log += error + " "; });
    connection.Answer(reply);
    // Hands over the log and empties it, so each answer is judged alone.
    return std::exchange(log, "");
  };
  // Positions 0, 1 and 3 put the VIP slot first, though it is read last.
  EXPECT_EQ(ask(R"({"slots": [{"name": "c", "position": 3}, {"name": "a", "position": 1}],
                    "vipSlots": [{"name": "v", "position": 0}], "nextSlot": "n"})"),
            "v(vip) a c ");
  const auto cached = command.CachedAvailableSlotsData();
  EXPECT_EQ(cached->nextAvailableSlot, "n");

  EXPECT_EQ(ask("{}"), "Field not found ");
  EXPECT_EQ(ask("offline"), "{\"message\":\"offline\"} ");
  EXPECT_EQ(command.CachedAvailableSlotsData(), cached);
  // Only the unreadable reply is logged as an error; "offline" reaches just the callback.
  EXPECT_EQ(world.TakeErrors(), "Field not found\n");

  // Puts a reply into the entry by hand, so that ClearData has one to drop.
  reply.Keep({}, nullptr)(framework::JsonObject());
  command.ClearData();
  EXPECT_FALSE(reply.Find({}) || command.CachedAvailableSlotsData());
}

}  // namespace
}  // namespace app
