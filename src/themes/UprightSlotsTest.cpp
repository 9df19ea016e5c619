/*
 * Opens each slot on an upright screen and compares the bounds of its pictures: the frame of the
 * reels has to be wide enough, and nothing visible in front may overlap the paper behind the
 * icons.
 */
#include "SlotVisit.h"
#include "engine/picture/Drawable.h"

namespace themes {
namespace {

using engine::Rect;

// What players of a phone held upright see: reels as wide as the screen, and nothing over their icons.
TEST(UprightSlotsTest, ReelsFillTheWidthAndNothingLiesOverThem) {
  backend::Server server({.seed = 5});
  server.Switch("set exp 100000000");
  server.Switch(R"(set vipRoom {"isOpen":true})");
  // This first visit only serves to load the list of slots, and ends before the others begin.
  const auto slots = [&] {
    const SlotVisit first(server, "Starter");
    return app::SlotGameSlotsInfo::Current().slotsInfo;
  }();
  for (const auto& slot : slots) {
    SCOPED_TRACE(slot.sceneName);
    SlotVisit visit(server, slot.sceneName);
    visit.game.world.screen = {720, 1280};
    ASSERT_TRUE(visit.WaitUntilReady());
    visit.game.world.Pass(1);

    const auto& reels = visit.machine->reelsConfiguration[0];
    EXPECT_GT(engine::Drawable::BoundsOf(*reels->Owner().FindByPath("Frame")).Size().x, 17);
    const Rect icons = engine::Drawable::BoundsOf(*reels->Owner().FindByPath("Paper"));
    // Counted are pictures with z below 1 that aren't fully transparent and don't belong to these
    // reels themselves.
    for (const auto& picture : visit.game.world.Root().FindAll<engine::Drawable>())
      if (picture->Owner().transform.WorldPosition().z < 1 && picture->color.a > 0 &&
          picture->Owner().FindAbove<slot_machine::SlotMachineReels>() != reels)
        EXPECT_TRUE(picture->Bounds().Overlap(icons).IsEmpty()) << picture->Owner().Path();
  }
}

}  // namespace
}  // namespace themes
