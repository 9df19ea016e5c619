/*
 * Lets icons fly in a small world with one camera and a template of two models, and checks who
 * gets them, when the callbacks run and when a counter is lifted. A flight lasts one second, and
 * the steps of time in the tests are chosen around that. Callbacks write words into a log, so that
 * their order and number can be compared as one string.
 */
#include "ResourcesAnimationManager.h"
#include "engine/TestWorld.h"
#include "engine/content/SceneFiles.h"
#include "engine/content/TestContent.h"
#include "engine/picture/DarkCover.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Touches.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

using engine::SceneObject;
using ResourcesAnimationManager::PlayAnimation;

struct CoveringWindow : BaseWindow {
  WindowType GetWindowType() const override { return WindowType::News; }
  DESCRIBE(CoveringWindow, (BaseWindow))
};
REGISTER(CoveringWindow)

struct ResourcesAnimationManagerTest : testing::Test {
  engine::TestWorld world;
  std::string log;
  SceneObject& button = world.scenes.Active().AddChild("Button");
  engine::Camera& camera = world.scenes.Active().AddChild("Camera").Add<engine::Camera>();

  // The models are inactive, and there is none for Dice, which one of the tests needs.
  ResourcesAnimationManagerTest() {
    world.assets.Mount(
        "", std::make_unique<engine::TestContent>(engine::TestContent::Files{{"templates/flights.json", R"({
        "layer": "CoinsEffect", "Camera": {}, "ResourcesAnimationPool": {},
        "children": [{"name": "Xp", "active": false}, {"name": "Plant", "active": false}]})"},
                                                                             {"scenes/next.json", "{}"}}));
    engine::UseSceneFiles(world);
  }
  ResourcesAnimationListener& AddCounter(ESlotResources type, engine::Vector2 place) {
    SceneObject& object = world.scenes.Active().AddChild("Counter");
    object.transform.SetPosition(place);
    // Gives the counter something whose opacity can fade.
    object.Add<engine::TextMesh>();
    return object.Add<ResourcesAnimationListener>([&](ResourcesAnimationListener& counter) {
      counter.type = type;
      counter.transpChange = &object.Add<ChangeColorTransp>();
    });
  }
  auto Note(const std::string& what) {
    return [this, what] { log += what + " "; };
  }
  void OpenWindow() {
    auto& window = world.scenes.Active().AddChild("Window").Add<CoveringWindow>();
    window.Owner().SetActive(false);
    WindowManager::Current().RegisterWindow(window);
    WindowManager::Current().AllowOpenWindows(true);
    BaseWindow::Show(std::make_shared<BaseWindowInfo>(WindowType::News));
    world.Pass(0.5);  // at first it shields all
  }
  // The models in the pool are inactive, so an active child can only be an icon in flight. The
  // pool must exist already, that is, something must have flown.
  const SceneObject* Icon() {
    for (const auto& pool : world.scenes.Active().FindChild("flights")->Children())
      if (pool->IsActive()) return pool;
    return nullptr;
  }
};

TEST_F(ResourcesAnimationManagerTest, TheYoungestCounterGetsWhatFlies) {
  AddCounter(ESlotResources::Xp, {-5, 3});
  AddCounter(ESlotResources::Xp, {5, 3});
  // Younger than both Xp counters, but of another type, so it must be passed over.
  AddCounter(ESlotResources::Money, {0, 0});
  PlayAnimation(ESlotResources::Xp, button, Note("landed"));
  world.Step(0.1);
  ASSERT_TRUE(Icon());
  // Now 0.9 of the one second has passed: the icon is close to the second counter, but the
  // callback must not have run. Another 0.3 brings it past the end.
  world.Pass(0.8);
  EXPECT_NEAR(Icon()->transform.WorldPosition().x, 5, 0.3);
  EXPECT_EQ(log, "");
  world.Pass(0.3);
  EXPECT_EQ(log, "landed ");
  EXPECT_FALSE(Icon());
}

TEST_F(ResourcesAnimationManagerTest, ACounterBehindAWindowIsLiftedOverIt) {
  auto& counter = AddCounter(ESlotResources::Xp, {5, 3});
  // Without a collider no touch could find the counter, and isLifted compares what is touched.
  counter.Owner().Add<engine::BoxCollider>();
  const int layer = counter.Owner().layer;
  const auto fly = [&] {
    PlayAnimation(ESlotResources::Xp, button);
    world.Step(0.1);
  };
  const auto isLifted = [&] {
    const bool isElsewhere = counter.Owner().layer != layer;
    const auto* touched =
        engine::Touches::WhatIsAt(camera.ToScreen(counter.Owner().transform.WorldPosition()));
    EXPECT_EQ(touched, isElsewhere ? nullptr : &counter.Owner()) << "what is lifted only shows";
    return isElsewhere;
  };
  const auto expectInPlace = [&] {
    EXPECT_FALSE(isLifted());
    EXPECT_EQ(counter.Owner().Get<engine::TextMesh>()->color.a, 1);
  };
  fly();
  EXPECT_FALSE(isLifted()) << "it is seen";
  world.Pass(2);
  OpenWindow();
  fly();
  EXPECT_TRUE(isLifted());
  // The flight takes 1 second and the fade 0.3, so after 2 the counter is back although the window
  // is still open.
  world.Pass(2);
  expectInPlace();
  fly();
  EXPECT_TRUE(isLifted());
  WindowManager::Current().TryCloseActiveWindow();
  // With the window gone nothing covers the counter, so it drops in the next update without
  // waiting for the icon.
  world.Step(0.1);
  EXPECT_TRUE(Icon()) << "it still flies";
  expectInPlace();
}

// A newcomer's first coins are counted while light falls on the button that spins the reels.
TEST_F(ResourcesAnimationManagerTest, ACounterBelowAShadeIsLiftedUntilItWasRead) {
  auto& counter = AddCounter(ESlotResources::Xp, {5, 3});
  counter.outDelay = 1.2f;
  const int layer = counter.Owner().layer;
  SceneObject& shade = world.scenes.Active().AddChild("Shade");
  // The smaller z puts the shade in front of the counter.
  shade.transform.SetPosition({0, 0, -1});
  shade.Add<engine::DarkCover>();
  PlayAnimation(ESlotResources::Xp, button);
  // The icon lands after 1 second, and outDelay keeps the counter up until about 2.2. At 2 it is
  // still lifted; at 3 the fade of 0.3 is over as well.
  world.Pass(2);
  EXPECT_NE(counter.Owner().layer, layer);
  world.Pass(1);
  EXPECT_EQ(counter.Owner().layer, layer);
}

// No time passes between the calls and the check of the log, so each callback must have run within
// PlayAnimation itself.
TEST_F(ResourcesAnimationManagerTest, WhatCannotFlyIsThereAtOnce) {
  PlayAnimation(ESlotResources::Xp, button, Note("no counter"));
  // Disabling takes the counter out of the manager's list, so it is as if there were none.
  AddCounter(ESlotResources::Xp, {}).SetEnabled(false);
  PlayAnimation(ESlotResources::Xp, button, Note("no counter"));
  AddCounter(ESlotResources::Xp, {});
  AddCounter(ESlotResources::Dice, {});
  PlayAnimation(ESlotResources::Dice, button, Note("no icon"));
  EXPECT_TRUE(world.TakeErrors().contains("Flying iten for type Dice is not found"));
  // Without a camera that shows the button, Start has no pixel.
  world.scenes.Active().FindChild("Camera")->SetActive(false);
  PlayAnimation(ESlotResources::Xp, button, Note("unseen"));
  EXPECT_EQ(log, "no counter no counter no icon unseen ");
}

TEST_F(ResourcesAnimationManagerTest, AChangeOfSceneLosesNothing) {
  AddCounter(ESlotResources::Xp, {5, 3});
  PlayAnimation(ESlotResources::Xp, button, Note("landed"));
  world.Step(0.1);
  // The old scene takes the pool with it. Its OnDisable kills the tween, which lands the icon
  // early; the log must hold the word just once.
  world.scenes.Load("next");
  world.Pass(2);
  EXPECT_EQ(log, "landed ");
}

TEST_F(ResourcesAnimationManagerTest, FeaturesMayHaveIconsOfTheirOwn) {
  struct Plants : FlyingItemProvider {
    SceneObject* GetFlyingObject(ESlotResources type, int data) override {
      if (type != ESlotResources::Plant) return nullptr;
      // The name carries the data into the clone. As the pool has a model "Plant" too, finding
      // "plant7" proves that the provider was asked first.
      model.name = "plant" + std::to_string(data);
      return &model;
    }
    SceneObject& model = engine::World::Current().Templates().AddChild("plant");
  } plants;
  ResourcesAnimationManager::RegisterFlyingItemProvider(&plants);
  AddCounter(ESlotResources::Plant, {5, 3});
  PlayAnimation(ESlotResources::Plant, engine::Vector2(100, 100), nullptr, 7);
  ASSERT_TRUE(Icon());
  EXPECT_EQ(Icon()->name, "plant7");
  world.Pass(2);
  EXPECT_FALSE(Icon());
}

}  // namespace
}  // namespace ui
