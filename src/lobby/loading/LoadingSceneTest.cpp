/*
 * Checks the projects' own loading scenes: the masks of their hints, and in one of them how the
 * boat lies in the water.
 */
#include <gtest/gtest.h>

#include "LoadingScene.h"
#include "app/services/Projects.h"
#include "engine/TestWorld.h"
#include "engine/picture/Drawable.h"
#include "framework/texts/Wildcard.h"

namespace lobby {
namespace {

TEST(LoadingSceneTest, WhoComesBackIsNotGreetedAsANewcomer) {
  for (const char* project : {"velmora", "cobbleton", "duskwater"}) {
    engine::TestWorld world;
    world.assets.Mount("", app::OpenContent(project));
    const auto screen = world.assets.Find<engine::SceneObject>("fair/loading");
    const auto hint = screen->Find<LoadingHint>(engine::SceneObject::Among::All);
    // Read as a pattern, the ordinary mask must not match the first-start mask, or a returning
    // player could draw a newcomer's text.
    EXPECT_FALSE(framework::Wildcard::IsMatch(hint->localeKeyMask)(hint->localeKeyFirstStartMask)) << project;
  }
}

// The keeper's boat floats: the water begins above its keel.
TEST(LoadingSceneTest, TheBoatLiesOnTheWater) {
  engine::TestWorld world;
  world.assets.Mount("", app::OpenContent("duskwater"));
  const engine::SceneObject& scene =
      world.assets.Find<engine::SceneObject>("fair/loading")->Clone(world.Root());
  const auto boundsOf = [&](const char* path) { return engine::Drawable::BoundsOf(*scene.FindByPath(path)); };
  // The ground's top must be more than 0.3 above the hull's bottom: for a hull that begins at 1.0,
  // above 1.3.
  EXPECT_GT(boundsOf("Place/Ground").max.y, boundsOf("Hero/Hull").min.y + 0.3f);
}

}  // namespace
}  // namespace lobby
