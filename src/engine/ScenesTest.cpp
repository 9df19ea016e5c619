/*
 * Checks the order in which scenes come, go and report it, by letting objects and event
 * subscribers write into one shared log that is compared as text. Each test asks for a change and
 * steps the world, since nothing happens before the frame ends. The fixture's source knows every
 * name but "missing", and fails halfway through "broken".
 */
#include <gtest/gtest.h>

#include "TestWorld.h"

namespace engine {
namespace {

std::string log;

// Logs + when it is created and - when it is destroyed, each with its scene's name, so the log
// shows when a scene's content wakes and goes.
class Resident : public Component {
 public:
  void OnCreate() override { log += "+" + Owner().Scene()->name + " "; }
  void OnDestroy() override { log += "-" + Owner().Scene()->name + " "; }
  DESCRIBE(Resident, (Component))
};

struct ScenesTest : testing::Test {
  TestWorld world;
  Connections connections;

  ScenesTest() {
    log.clear();
    world.scenes.sources.push_back([](std::string_view name) -> Scenes::Fill {
      // An empty fill means that this source doesn't know the name.
      if (name == "missing") return {};
      return [broken = name == "broken"](SceneObject& scene) {
        scene.AddChild("resident").Add<Resident>();
        // Thrown after the resident was added, so that there is half a scene to clear away.
        if (broken) throw std::runtime_error("half a scene");
      };
    });
    connections += world.scenes.SceneLoaded.Connect(
        [](SceneObject& scene, bool) { log += "loaded " + scene.name + " "; });
    connections +=
        world.scenes.SceneUnloaded.Connect([](const std::string& name) { log += "unloaded " + name + " "; });
    connections += world.scenes.ActiveChanged.Connect([](const std::string& previous, SceneObject& current) {
      log += previous + ">" + current.name + " ";
    });
  }
  void Load(std::string_view name) {
    world.scenes.Load(name);
    world.Step(0.1);
  }
};

TEST_F(ScenesTest, TheOldSceneHasGoneBeforeTheNewOneWakes) {
  Load("start");
  // Nothing stands before the > because no scene was active.
  EXPECT_EQ(log, "+start >start loaded start ");
  log.clear();
  const auto loading = world.scenes.Load("lobby");
  EXPECT_EQ(log, "") << "whoever asks may stand in the old one";
  world.Step(0.1);
  EXPECT_TRUE(loading->isDone);
  EXPECT_EQ(log, "-start unloaded start +lobby start>lobby loaded lobby ");
}

TEST_F(ScenesTest, WhoeverHearsThatASceneHasGoneFindsTheNextOne) {
  Load("start");
  std::string active;
  // Asks for the active scene while the old one has gone and the new one isn't beneath the root
  // yet. Had Remove not set the successor, Active() would make an empty "Scene" and Loaded() would
  // count two.
  connections +=
      world.scenes.SceneUnloaded.Connect([&](const std::string&) { active = world.scenes.Active().name; });
  Load("lobby");
  EXPECT_EQ(active, "lobby");
  EXPECT_EQ(world.scenes.Loaded().size(), 1);
}

TEST_F(ScenesTest, AddedScenesComeAndGoAndKeptObjectsStay) {
  Load("start");
  auto& player = world.scenes.Active().AddChild("player");
  world.scenes.Keep(player);
  world.scenes.LoadAdditive("slot");
  world.Step(0.1);
  // An additive scene leaves the active one as it is.
  EXPECT_EQ(world.scenes.Active().name, "start");
  log.clear();
  world.scenes.Unload("start");
  world.Step(0.1);
  EXPECT_EQ(log, "-start unloaded start start>slot ");
  Load("lobby");
  // The object that holds the player isn't counted as a scene.
  ASSERT_EQ(world.scenes.Loaded().size(), 1);
  EXPECT_TRUE(player.IsActiveInHierarchy());
}

TEST_F(ScenesTest, ABrokenSceneLeavesTheOldOneInPlace) {
  Load("start");
  log.clear();
  // Both are queued in one frame, so this also shows that the first failure doesn't stop the
  // second change.
  const auto broken = world.scenes.Load("broken"), missing = world.scenes.Load("missing");
  world.Step(0.1);
  EXPECT_EQ(broken->error, "half a scene");
  EXPECT_EQ(world.TakeErrors(), "half a scene\nThere is no scene missing\n");
  EXPECT_EQ(missing->error, "There is no scene missing");
  // The broken scene's resident never woke: it was destroyed while still beneath the templates.
  EXPECT_EQ(log, "");
  EXPECT_EQ(world.scenes.Active().name, "start");
}

}  // namespace
}  // namespace engine
