#include <gtest/gtest.h>

#include "FeatureStrip.h"
#include "engine/TestWorld.h"

namespace lobby {
namespace {

using namespace engine;

TEST(FeatureStripTest, FeaturesCloseUpAndStayOutOfTheCorners) {
  TestWorld world;
  world.screen = {1024, 768};
  auto& scene = world.Root().AddChild("Lobby");
  auto& strip = scene.AddChild("Features").Add<FeatureStrip>();
  strip.viewingCamera = &scene.AddChild("Camera").Add<Camera>();
  std::vector<SceneObject*> features;
  for (int i = 0; i < 6; ++i) features.push_back(&strip.Owner().AddChild("Feature"));
  const auto place = [&](size_t i) { return features[i]->transform.WorldPosition().x; };

  world.Step(0.1);
  const float room = strip.viewingCamera->View().Size().x - 2 * strip.margin;
  EXPECT_NEAR(place(5) - place(0), room * 5 / 6, 0.01);
  EXPECT_NEAR(place(5), -place(0), 0.01);

  for (const size_t i : {0, 1, 3}) features[i]->SetActive(false);
  world.Step(0.1);
  EXPECT_NEAR(place(2), -strip.cellWidth, 0.01);
  EXPECT_NEAR(place(4), 0, 0.01);
  EXPECT_NEAR(place(5), strip.cellWidth, 0.01);
}

TEST(FeatureStripTest, NotAllCallAtOnce) {
  TestWorld world;
  auto& strip = world.Root().AddChild("Features").Add<FeatureStrip>();
  strip.viewingCamera = &world.Root().AddChild("Camera").Add<Camera>();
  std::vector<FeatureCall*> calls;
  for (int i = 0; i < 3; ++i) {
    auto& call = strip.Owner().AddChild("Feature").AddChild("Call").Add<FeatureCall>();
    call.mark = &call.Owner().AddChild("Mark");
    calls.push_back(&call);
  }
  world.Step(0.1);
  EXPECT_TRUE(calls[1]->mark->IsActive());
  EXPECT_FALSE(calls[2]->mark->IsActive());
  calls[0]->Owner().SetActive(false);
  world.Step(0.1);
  EXPECT_TRUE(calls[2]->mark->IsActive());
}

}  // namespace
}  // namespace lobby
