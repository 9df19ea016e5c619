/*
 * Tests small components by placing them in scenes, either from mounted JSON files or by hand, and
 * letting the time of the test world run. Most checks look at what a component did to other
 * objects or at the errors it logged. TakeErrors gives the collected text, so a test can compare
 * the messages with what it expects.
 */
#include "ActivateGoController.h"
#include "LoadScene.h"
#include "engine/TestWorld.h"
#include "engine/content/SceneFiles.h"
#include "engine/content/TestContent.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Texture.h"
#include "framework/backend/NetworkService.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "framework/device/Platform.h"
#include "framework/scene/EnableObjectIfCurrentScene.h"
#include "framework/spare/backend/NetworkServiceInit.h"
#include "framework/spare/device/ScreenshotMaker.h"
#include "framework/spare/scene/AnimTweenPos.h"
#include "framework/spare/scene/GameObjectActiveStateController.h"
#include "framework/spare/scene/InstantiatePrefabAsChild.h"

namespace framework {
namespace {

using engine::SceneObject;
using engine::Vector2;

// Scenes come from the mounted files, where the name Start leads to scenes/start.json. A test that
// loads scenes must therefore call Mount first.
struct SceneComponentsTest : testing::Test {
  SceneComponentsTest() { engine::UseSceneFiles(world); }
  void Mount(engine::TestContent::Files files) {
    world.assets.Mount("", std::make_unique<engine::TestContent>(std::move(files)));
  }
  void Load(const char* scene) {
    world.scenes.Load(scene);
    world.Step(0.1);
  }
  SceneObject& Scene() { return world.scenes.Active(); }

  engine::TestWorld world;
};

TEST_F(SceneComponentsTest, OneSceneLeadsToTheNext) {
  // Start must be told to go on, Loading goes on by itself after one second, and Lobby stays.
  // Start names no next scene and still leads to Loading.
  Mount({{"scenes/start.json", R"({"LoadScene": {"waitSeconds": 2, "loadImmediately": false}})"},
         {"scenes/loading.json", R"({"LoadScene": {"nextSceneName": "Lobby", "waitSeconds": 1}})"},
         {"scenes/lobby.json", R"({"LoadScene": {"loadImmediately": false}})"}});
  int loads = 0;
  const auto counting = LoadScene::OnSceneLoadBegin().Connect([&] { ++loads; });
  Load("Start");
  const auto start = Scene().Get<LoadScene>();
  world.Pass(1.9);
  EXPECT_FALSE(start->WaitComplete());
  world.Pass(5);
  EXPECT_TRUE(start->WaitComplete());
  // The wait is over, but with loadImmediately off nothing is loaded until StartLoadScene is
  // called.
  EXPECT_EQ(loads, 0);
  start->StartLoadScene();
  world.Step(0.1);
  EXPECT_EQ(Scene().name, "Loading");
  world.Pass(1.2);
  EXPECT_EQ(Scene().name, "Lobby");
  // The two loads are Start to Loading and Loading to Lobby. The first load, made directly through
  // the world, doesn't raise the event.
  EXPECT_EQ(loads, 2);
  world.Step(0.1);
  EXPECT_TRUE(Scene().Get<LoadScene>()->WaitComplete()) << "without a wait it is over at the start";
}

TEST_F(SceneComponentsTest, ObjectsDependOnTheScene) {
  Mount({{"scenes/lobby.json", "{}"}});
  Load("lobby");
  SceneObject& object = Scene().AddChild("Object");
  // The unnamed pointer only carries the type T, so callers pass a null one. Controls of earlier
  // calls stay in the scene, and the expected results need the newest one to have the last word.
  const auto isShown = [&]<class T>(T*, std::vector<std::string> names) {
    Scene().AddChild("Control").Add<T>([&](T& control) {
      control.currentSceneNames = std::move(names);
      control.objectToControl = &object;
    });
    world.Step(0.1);
    return object.IsActive();
  };
  using Contains = EnableObjectIfCurrentSceneContains*;
  EXPECT_TRUE(isShown(Contains(), {"x", "lob"}));
  // Upper and lower case count: the scene was loaded as lobby, which doesn't contain Lob.
  EXPECT_FALSE(isShown(Contains(), {"Lob"}));
  // An empty string is part of every name and so shows the object, whereas an empty list hides it.
  EXPECT_TRUE(isShown(Contains(), {""}));
  EXPECT_FALSE(isShown(Contains(), {}));
  using Is = EnableObjectIfCurrentSceneIs*;
  EXPECT_TRUE(isShown(Is(), {"x", "lobby"}));
  // Here the whole name must match; a part of it, enough for the other component, is not.
  EXPECT_FALSE(isShown(Is(), {"lob"}));
}

TEST_F(SceneComponentsTest, CopiesATemplateIntoTheScene) {
  SceneObject& model = world.Templates().AddChild("Coin");
  auto& place = Scene().AddChild("Place");
  place.Add<InstantiatePrefabAsChild>([&](auto& maker) { maker.prefabricatedGameObject = &model; });
  // This object lies in the scene itself and is refused as a model. The next maker has no model at
  // all, so only the first one adds a child.
  place.Add<InstantiatePrefabAsChild>([&](auto& maker) { maker.prefabricatedGameObject = &place; });
  place.Add<InstantiatePrefabAsChild>();
  world.Step(0.1);
  EXPECT_EQ(place.ChildCount(), 1);
  EXPECT_TRUE(place.FindChild("Coin"));
  EXPECT_EQ(world.TakeErrors(), "Object is not a prefab.\nPrefab not set.\n");
}

TEST_F(SceneComponentsTest, MovesBetweenObjects) {
  const auto add = [&](float x, float y) {
    SceneObject& object = Scene().AddChild("Point");
    object.transform.SetPosition(Vector2{x, y});
    return &object;
  };
  auto& straight = Scene().AddChild("Straight").Add<AnimTweenPos>();
  auto& curved = Scene().AddChild("Curved").Add<AnimTweenPosBezier>();
  straight.from = add(0, 0);
  straight.to = add(2, 4);
  straight.value = 1.5f;
  world.Step(0.1);
  // The value isn't limited to 1: from (0, 0) towards (2, 4), 1.5 gives (2 * 1.5, 4 * 1.5) = (3,
  // 6).
  EXPECT_EQ(straight.Owner().transform.Position(), engine::Vector3(3, 6));
  curved.points = {add(0, 0), add(2, 4), add(4, 0)};
  curved.value = 0.5f;
  world.Step(0.1);
  // On a quadratic curve the middle weighs the points 0.25, 0.5 and 0.25: x = 0.5 * 2 + 0.25 * 4 =
  // 2 and y = 0.5 * 4 = 2.
  EXPECT_EQ(curved.Owner().transform.Position(), engine::Vector3(2, 2));
}

TEST_F(SceneComponentsTest, SwitchesOtherObjectsWithItsOwn) {
  using Options = GameObjectActiveStateController::RememberStateOptions;
  SceneObject &on = Scene().AddChild("On"), &off = Scene().AddChild("Off");
  const auto check = [&](SceneObject& owner, bool onAfterwards, bool offAfterwards) {
    world.Step(0.1);
    EXPECT_TRUE(on.IsActive() && !off.IsActive());
    owner.SetActive(false);
    EXPECT_EQ(on.IsActive(), onAfterwards);
    EXPECT_EQ(off.IsActive(), offAfterwards);
    owner.Destroy();
    // Leaves both objects the opposite of what a switch makes of them, so the next case has
    // something to change and a known state to remember.
    on.SetActive(false);
    off.SetActive(true);
  };
  const auto add = [&]<class T>(T*, auto setUp) -> SceneObject& {
    return Scene()
        .AddChild("Switch")
        .Add<T>([&](T& controller) {
          controller.objectsToEnable = {&on};
          controller.objectsToDisable = {&off};
          // Runs after both lists are filled, so a case may replace them, as the one with the
          // destroyed object does.
          setUp(controller);
        })
        .Owner();
  };
  using Plain = ActivateGoController*;
  using Remembering = GameObjectActiveStateController*;
  check(add(Plain(), [](auto&) {}), false, true);
  check(add(Plain(), [](auto& plain) { plain.revertOnDisable = false; }), true, false);
  check(add(Remembering(), [](auto&) {}), true, false);
  // The state before the switch was the one the previous check left, on inactive and off active,
  // and that is what comes back.
  check(add(Remembering(), [](auto& c) { c.options = Options::RememberStateBeforeSwitch; }), false, true);

  SceneObject& gone = Scene().AddChild("Gone");
  // The object that will be destroyed stands before the living one, so the controller meets a dead
  // entry first when its owner is switched on again.
  SceneObject& owner = add(Remembering(), [&](auto& c) { c.objectsToEnable = {&gone, &on}; });
  owner.SetActive(false);
  gone.Destroy();
  world.Step(0.1);
  owner.SetActive(true);
  check(owner, true, false);
}

TEST_F(SceneComponentsTest, ConnectsToTheServerOfItsSettings) {
  Mount({{"settings/server.json",
          R"({"debugServerUrl": "http://debug", "releaseServerUrl": "http://release"})"},
         {"scenes/start.json", R"({"NetworkServiceInit": {"debugServerUrl": "http://debug"}})"}});
  const auto settings = world.assets.Find<NetworkServiceSettings>("Server");
  EXPECT_EQ(settings->ServerUrl(), "http://release");
  Platform::SetDebug(true);
  // The same settings object gives the other address at once, so the debug flag is read at each
  // call.
  EXPECT_EQ(settings->ServerUrl(), "http://debug");
  Load("Start");
  EXPECT_TRUE(NetworkService::IsInitialized());
  EXPECT_EQ(world.TakeErrors(), "");
  Load("Start");
  // The service outlives the scene that set it up. Loading that scene again only reports an error.
  EXPECT_EQ(world.TakeErrors(), "Already initialized.\n");
}

TEST_F(SceneComponentsTest, TakesPicturesOfAnySize) {
  world.screen = {80, 40};
  auto& camera = Scene().AddChild("Camera").Add<engine::Camera>();
  const auto sizeOf = [](const engine::Texture& picture) {
    return std::pair(picture.Width(), picture.Height());
  };
  using namespace ScreenshotMaker;
  EXPECT_EQ(sizeOf(*CreateScreenCaptureTexture(camera)), std::pair(80, 40));
  // The rectangle is given by two corners, so its size is 30 - 10 = 20 by 20 - 10 = 10.
  EXPECT_EQ(sizeOf(*CreateScreenCaptureTexture(camera, engine::Rect{{10, 10}, {30, 20}})), std::pair(20, 10));
  // An explicit size wins over that of the screen, even with other proportions.
  EXPECT_EQ(sizeOf(*CreateScreenCaptureTexture(camera, {}, 20, 30)), std::pair(20, 30));
  EXPECT_FALSE(SaveScreenToFile(camera, "/nowhere/at/all.png"));
  EXPECT_TRUE(world.TakeErrors().contains("/nowhere/at/all.png"));
}

}  // namespace
}  // namespace framework
