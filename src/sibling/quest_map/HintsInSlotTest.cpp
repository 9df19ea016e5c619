#include "engine/picture/Camera.h"
#include "engine/picture/Drawable.h"
#include "framework/texts/Locale.h"
#include "themes/SlotVisit.h"
#include "ui/hints/HintView.h"

namespace sibling::quest_map {
namespace {

// Nowhere is more said than in Cobbleton's slots. The pig stands at the screen's edge, and upright the bet,
// too.
TEST(HintsInSlotTest, AllFitOnTheScreen) {
  constexpr float shadow = 0.2f;  // of a bubble; it may lie beyond the edge
  backend::Server server{{.seed = 1, .project = backend::Project::Cobbleton}};
  server.Switch("set exp 100");
  themes::SlotVisit visit(server, "Starter", "cobbleton");
  engine::TestWorld& world = visit.game.world;
  ASSERT_TRUE(visit.WaitUntilReady());
  world.TakeErrors();  // other bundles aren't there
  const auto check = [&](ui::HintView& hint) {
    SCOPED_TRACE(hint.Owner().Path());
    hint.Show();
    world.Pass(1);
    EXPECT_TRUE(hint.InProgress());
    const engine::Rect bubble = engine::Drawable::BoundsOf(*hint.transformToAnimate);
    const engine::Rect view = engine::Camera::Showing(world, hint.Owner().layer)->View();
    EXPECT_GT(bubble.Overlap(view).Size().x, bubble.Size().x - shadow);
    hint.StopImmediately();
    world.Step(0.1);
  };
  for (const char* const language : {"en", "ru"})
    for (const engine::Vector2 screen : {engine::Vector2{1280, 720}, {720, 1280}}) {
      framework::Locale::SwitchLocale(language);
      world.screen = screen;
      for (const auto& hint : world.Root().FindAll<ui::HintView>()) check(*hint);
    }
}

}  // namespace
}  // namespace sibling::quest_map
