/*
 * Tests the strip's layout and its introductions, and which calls show their marks. Both strip
 * tests build their row with Open and then step the world, since the strip does its work in
 * OnLateUpdate. The names it has seen are in the preferences, so they outlast the strip that Open
 * destroys.
 */
#include <gtest/gtest.h>

#include "FeatureCall.h"
#include "FeatureStrip.h"
#include "engine/TestWorld.h"
#include "engine/touch/TouchItem.h"

namespace lobby {
namespace {

using namespace engine;

struct FeatureStripTest : testing::Test {
  TestWorld world;
  SceneObject& camera = world.Root().AddChild("Camera");
  SceneObject& mark = world.Templates().AddChild("Mark");
  std::vector<SceneObject*> features;
  Ref<FeatureStrip> strip;

  void SetUp() override { camera.Add<Camera>(); }
  // Replaces the strip by one with new features of the same names, "Feature0" and on, which a
  // former strip may have noted already.
  void Open(int count) {
    if (strip) strip->Owner().Destroy();
    strip = &world.Root().AddChild("Features").Add<FeatureStrip>();
    strip->viewingCamera = camera.Get<Camera>();
    strip->newMark = &mark;
    features.clear();
    for (int i = 0; i < count; ++i) {
      features.push_back(&strip->Owner().AddChild("Feature" + std::to_string(i)));
      features.back()->Add<TouchItem>();
    }
    world.Step(0.1);
  }
  float Place(size_t index) const { return features[index]->transform.WorldPosition().x; }
};

TEST_F(FeatureStripTest, FeaturesCloseUpAndStayOutOfTheCorners) {
  world.screen = {1024, 768};
  Open(6);
  const float room = strip->viewingCamera->View().Size().x - 2 * strip->margin;
  // Six cells fill the room, and between the first and the last centre lie five of them.
  EXPECT_NEAR(Place(5) - Place(0), room * 5 / 6, 0.01);
  EXPECT_NEAR(Place(5), -Place(0), 0.01);

  for (const size_t i : {0, 1, 3}) features[i]->SetActive(false);
  world.Step(0.1);
  // Three are left, and with cells of 2 they stand at -2, 0 and 2.
  EXPECT_NEAR(Place(2), -strip->cellWidth, 0.01);
  EXPECT_NEAR(Place(4), 0, 0.01);
  EXPECT_NEAR(Place(5), strip->cellWidth, 0.01);
}

TEST_F(FeatureStripTest, ANewFeatureSlidesInOnceAndCallsUntilItIsTapped) {
  const auto slides = [this](size_t index) { return features[index]->transform.Position().y < 0; };
  Open(1);
  EXPECT_FALSE(slides(0));  // no news in the first lobby that the player sees
  camera.SetActive(false);
  Open(2);
  // While the camera is off nothing is introduced or noted, so "Feature1" is still new when it
  // comes on.
  EXPECT_FALSE(slides(1));
  camera.SetActive(true);
  world.Step(0.1);
  EXPECT_FALSE(slides(0));
  EXPECT_TRUE(slides(1));
  // Longer than the delay of 0.7 and the slide of 0.5 seconds together.
  world.Pass(2);
  EXPECT_FALSE(slides(1));
  EXPECT_TRUE(features[1]->FindChild("Mark"));
  features[1]->Get<TouchItem>()->Click();
  world.Step(0.1);
  EXPECT_FALSE(features[1]->FindChild("Mark"));
  Open(2);
  EXPECT_FALSE(slides(1));
}

TEST(FeatureCallTest, OnlyTheFirstTwoOfTheLobbyAreHeard) {
  TestWorld world;
  std::vector<FeatureCall*> calls;
  for (int i = 0; i < 4; ++i) {
    // The mark is set while the component is added, because OnEnable already uses it.
    auto& call = world.Root().AddChild("Place").AddChild("Call").Add<FeatureCall>(
        [](FeatureCall& added) { added.mark = &added.Owner().AddChild("Mark"); });
    calls.push_back(&call);
  }
  const auto heard = [&] {
    std::string marks;
    // Asks for the owner too, since a disabled call has left the list and its mark is no longer
    // updated.
    for (const auto* call : calls) marks += call->Owner().IsActive() && call->mark->IsActive() ? '!' : '.';
    return marks;
  };
  EXPECT_EQ(heard(), "!!..");
  calls[0]->Owner().SetActive(false);
  EXPECT_EQ(heard(), ".!!.");
  calls[0]->Owner().SetActive(true);
  EXPECT_EQ(heard(), "!!..");

  // The first feature has both marks.
  calls[0]->Owner().Parent()->Add<TouchItem>();
  calls[1]->Owner().SetParent(*calls[0]->Owner().Parent());
  // Off and on again, so that the marks are dealt out for the changed tree.
  calls[0]->Owner().SetActive(false);
  calls[0]->Owner().SetActive(true);
  EXPECT_EQ(heard(), "!.!.");
}

}  // namespace
}  // namespace lobby
