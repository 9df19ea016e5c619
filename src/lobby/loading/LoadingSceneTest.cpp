#include <gtest/gtest.h>

#include "LoadingScene.h"
#include "app/services/Projects.h"
#include "engine/TestWorld.h"
#include "framework/texts/Wildcard.h"

namespace lobby {
namespace {

TEST(LoadingSceneTest, WhoComesBackIsNotGreetedAsANewcomer) {
  for (const char* project : {"velmora", "cobbleton", "duskwater"}) {
    engine::TestWorld world;
    world.assets.Mount("", app::OpenContent(project));
    const auto screen = world.assets.Find<engine::SceneObject>("fair/loading");
    const auto hint = screen->Find<LoadingHint>(engine::SceneObject::Among::All);
    EXPECT_FALSE(framework::Wildcard::IsMatch(hint->localeKeyMask)(hint->localeKeyFirstStartMask)) << project;
  }
}

}  // namespace
}  // namespace lobby
