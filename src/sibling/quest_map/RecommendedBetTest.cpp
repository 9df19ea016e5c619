#include "RecommendedBet.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Drawable.h"
#include "themes/SlotVisit.h"

namespace sibling::quest_map {
namespace {

// Upright, the bet stands at the screen's edge.
TEST(RecommendedBetTest, WhatIsSaidOfTheBetFitsOnTheScreen) {
  constexpr float shadow = 0.2f;  // of a bubble; it may lie beyond the edge
  backend::Server server{{.seed = 1, .project = backend::Project::Cobbleton}};
  server.Switch("set exp 100");
  themes::SlotVisit visit(server, "Starter", "cobbleton");
  engine::TestWorld& world = visit.game.world;
  ASSERT_TRUE(visit.WaitUntilReady());
  world.TakeErrors();  // other bundles aren't there
  for (const engine::Vector2 screen : {engine::Vector2{1280, 720}, {720, 1280}}) {
    world.screen = screen;
    for (const auto& hint : world.Root().FindNamed("Bet")->FindAll<ui::HintView>()) {
      SCOPED_TRACE(hint->Owner().Path());
      hint->Show();
      world.Pass(1);
      ASSERT_TRUE(hint->InProgress());
      const engine::Rect bubble = engine::Drawable::BoundsOf(*hint->transformToAnimate);
      const engine::Rect view = engine::Camera::Showing(world, hint->Owner().layer)->View();
      EXPECT_GT(bubble.Overlap(view).Size().x, bubble.Size().x - shadow);
      hint->StopImmediately();
      world.Step(0.1);
    }
  }
}

}  // namespace
}  // namespace sibling::quest_map
