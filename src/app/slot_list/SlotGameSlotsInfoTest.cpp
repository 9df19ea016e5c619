/*
 * Checks how a slot from the server finds its row in the client's catalogue, first without
 * settings and then with them.
 */
#include <gtest/gtest.h>

#include "SlotAvailabilityInfo.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"

namespace app {
namespace {

TEST(SlotGameSlotsInfoTest, JoinsWhatTheServerListsWithWhatTheClientCanShow) {
  engine::TestWorld world;
  SlotAvailabilityInfo slot;
  slot.name = "pirates";
  // The catalogue is still empty and the timestamp is 0, so both are missing.
  EXPECT_FALSE(slot.Info() || slot.LastSpin());
  // Mounted after the first lookup, which works because Current searches the assets anew on each
  // call.
  world.assets.Mount("", std::make_unique<engine::TestContent>(
                             engine::TestContent::Files{{"settings/slotgameslotsinfo.json", R"({"slotsInfo": [
                                {"slotId": "pirates", "sceneName": "Pirates", "bundleName": "pirates",
                                 "slotName": "Gold of|the Pirates", "aditionalIcons": {"map": "maps/pirates"}}
                              ]})"}}));
  // The smallest timestamp that counts as a spin.
  slot.lastSpinUnixTimeStamp = 1;
  ASSERT_TRUE(slot.Info());
  EXPECT_EQ(slot.Info()->SlotName(), "Gold\u00a0of the\u00a0Pirates");
  EXPECT_EQ(slot.Info()->aditionalIcons.at("map"), "maps/pirates");
  // Compares addresses: both lookups must lead to the same row.
  EXPECT_EQ(SlotGameSlotsInfo::Current().GetInfoByScene("Pirates"), slot.Info());
  EXPECT_TRUE(slot.LastSpin());
}

}  // namespace
}  // namespace app
