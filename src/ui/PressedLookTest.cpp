/*
 * Presses a card several times after it has grown and checks that it ends at its grown size, not
 * at the one it started with.
 */
#include <gtest/gtest.h>

#include "PressedLook.h"
#include "engine/SceneObject.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

TEST(PressedLookTest, WhatHasGrownSinceItAppearedKeepsItsSize) {
  engine::TestWorld world;
  auto& card = world.Root().AddChild("card");
  // It is this small when OnStart notes the scale at rest, so the first press has to note it anew.
  card.transform.SetScale(0.1f);
  card.Add<engine::TouchItem>();
  card.Add<PressedLook>();
  world.Step(0.1);
  card.transform.SetScale(1);
  for (int i = 0; i < 3; ++i) {  // also when it is pressed again before it has come back
    const auto& item = *card.Get<engine::TouchItem>();
    world.Raise(item.Pressed);
    world.Pass(0.1);
    EXPECT_LT(card.transform.Scale().x, 0.95f);
    world.Raise(item.Released);
    // Coming back takes 0.2 seconds, so the next press falls into the middle of that motion.
    world.Pass(0.1);
  }
  world.Pass(1);
  EXPECT_FLOAT_EQ(card.transform.Scale().x, 1);
}

}  // namespace
}  // namespace ui
