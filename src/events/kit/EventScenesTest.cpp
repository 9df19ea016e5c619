/*
 * Draws the start scene and three event scenes on a very tall and a very wide screen, and fails if
 * a single pixel keeps the colour of a place where nothing was drawn. Each pair of scene and shape
 * gets a game of its own, whose bundles are mounted before the scene is loaded; the server is
 * shared by all of them.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "app/services/TestGame.h"
#include "engine/content/SceneFiles.h"
#include "engine/picture/ScreenCapture.h"

namespace events {
namespace {

TEST(EventScenesTest, FillScreensOfAnyShape) {
  const struct {
    std::string scene;
    std::vector<std::string> bundles;
  } scenes[] = {{"Start", {}},
                {"Frostfair", {"events/frostfair", "events/frostfair_btn"}},
                {"Lamplight", {"events/lamplight"}},
                {"PlantsEventScene", {"events/plants/plantsscene", "events/plants/prefabs"}}};
  constexpr engine::Vector2 highest{90, 220}, widest{200, 90};
  constexpr uint32_t nothing = 0xff000000;  // is drawn there
  backend::Server server;
  for (const auto& [scene, bundles] : scenes)
    for (const engine::Vector2 shape : {highest, widest}) {
      app::TestGame game(server);
      game.world.screen = shape;
      engine::UseSceneFiles(game.world);
      for (const std::string& bundle : bundles)
        game.world.assets.Mount(bundle, engine::OpenFolder("content/bundles/" + bundle));
      game.world.scenes.Load(scene);
      for (int frame = 0; frame < 3; ++frame) {
        game.world.Step(0.01);
        // Comes after the step, so that the camera is on for the picture whatever the last step
        // has done to it.
        game.world.scenes.Active().FindChild("Camera")->SetActive(true);  // though its event hasn't begun
      }
      const auto picture = engine::DrawScreen(game.world);
      EXPECT_EQ(std::ranges::count(picture->GetPixels(), nothing), 0)
          << scene << " at " << shape.x << " by " << shape.y;
      game.world.TakeErrors();
    }
}

}  // namespace
}  // namespace events
