/*
 * Writes small scenes, templates and settings as JSON text, mounts them as content held in memory
 * and checks the objects made from them. Theme, DarkTheme, Prize and Actor exist to give the
 * reader many kinds of field to fill. Load mounts its files under the empty bundle name, connects
 * the scene source, loads Play and steps the world; the tests with several bundles mount those
 * themselves. A scene that fails leaves Load with null and its message in world.TakeErrors(),
 * whereas world.assets.Find throws for a file that it can't make an object of.
 */
#include <gtest/gtest.h>

#include "SceneFiles.h"
#include "Settings.h"
#include "TestContent.h"
#include "engine/Geometry.h"
#include "engine/TestWorld.h"

namespace engine {

// The described names are the texts that a file writes, and the error for a wrong one lists them.
enum class Mood { Calm, Wild };
DESCRIBE_ENUM(Mood, Calm, Wild)

namespace {

// It links to its own class, so that files can form chains of parents and also a circle.
class Theme : public Object {
 public:
  std::string title;
  Ref<Theme> parent;
  Ref<SceneObject> tile;
  DESCRIBE(Theme, (), title, parent, tile)
};
REGISTER_SETTINGS(Theme)

class DarkTheme : public Theme {
 public:
  float darkness = 0;
  DESCRIBE(DarkTheme, (Theme), darkness)
};
// Being registered itself lets ReadSettings look the object up under its own class, too, when it
// was asked for as a Theme.
REGISTER_SETTINGS(DarkTheme)

struct Prize {
  // The order in DESCRIBE counts: a prize written as ["cup", 5] fills name first, then coins.
  std::string name;
  int coins = 0;
  DESCRIBE(Prize, (), name, coins)
};

// Its line is described first, so a plain text in place of {...} fills it: "Actor": "ring" sets
// line to "ring".
class Actor : public Component {
 public:
  std::string line;
  // A default that differs from the ages in the files shows whether a file has set it.
  int age = 30;
  Mood mood = Mood::Calm;
  Color coat;
  Vector2 step;
  std::optional<float> luck;
  std::vector<Prize> prizes;
  std::map<int, std::vector<std::string>> words;
  // The three links differ in what they lead to: a component, an object or template, and settings.
  Ref<Actor> friendly;
  Ref<SceneObject> house;
  Ref<Theme> theme;
  DESCRIBE(Actor, (Component), line, age, mood, coat, step, luck, prizes, words, friendly, house, theme)

  void OnCreate() override { createdWith = line; }
  // Keeps what line was when OnCreate ran; line itself couldn't tell whether it was filled before
  // the hook or after it.
  std::string createdWith;
};
REGISTER(Actor)

struct SceneFilesTest : testing::Test {
  TestWorld world;

  // Returns null when the scene couldn't be made. The path is in lower case because TestContent
  // compares paths exactly, while the scene is asked for as Play.
  SceneObject* Load(const std::string& scene, TestContent::Files files = {}) {
    files["scenes/play.json"] = scene;
    world.assets.Mount("", std::make_unique<TestContent>(std::move(files)));
    // UseSceneFiles appends a source at every call, so the former ones go first. It also reads
    // scenes.json at once, and so has to come after Mount.
    world.scenes.sources.clear();
    UseSceneFiles(world);
    world.scenes.Load("Play");
    world.Step(0.1);
    return world.scenes.Find("Play");
  }
  // Follows both pointers unchecked: the object must be there and have an Actor.
  static Actor& ActorAt(const SceneObject& scene, std::string_view name) {
    return *scene.FindNamed(name)->Get<Actor>();
  }
};

TEST_F(SceneFilesTest, EverythingThatPeopleWriteIsThereBeforeTheFirstHook) {
  // The text also holds a comment and commas before closing brackets, which the reader must
  // accept.
  const SceneObject* scene = Load(R"({
    // Who plays tonight.
    "children": [
      {"name": "Romeo", "tag": "hero", "layer": "Stage", "position": [1, 2], "rotation": 90, "scale": 2,
       "Actor": {
         "line": "But soft!", "age": 16, "mood": "Wild", "coat": "#ff000080", "step": [0.5, -1], "luck": 0.25,
         "prizes": [["cup", 5], {"name": "belt"}], "words": {"7": ["a", "b"]},
         "friendly": "Balcony/Juliet", "house": ".",
       },
       "children": [{"name": "Juliet"}]},
      {"name": "Balcony", "children": [{"name": "Juliet", "Actor": {"line": "O Romeo", "house": "Actor"}}]},
      {"name": "Ghost", "active": false, "engine::(anonymous namespace)::Actor": [{"enabled": false}, {}]},
    ],
  })");
  ASSERT_TRUE(scene);
  const Actor& romeo = ActorAt(*scene, "Romeo");
  EXPECT_EQ(romeo.createdWith, "But soft!");
  EXPECT_EQ(romeo.age, 16);
  EXPECT_EQ(romeo.mood, Mood::Wild);
  // Two hex digits per channel, alpha last: 80 is 128, so alpha is 128 / 255.
  EXPECT_EQ(romeo.coat, (Color{1, 0, 0, 128 / 255.f}));
  EXPECT_EQ(romeo.step, (Vector2{0.5, -1}));
  EXPECT_EQ(romeo.luck, 0.25f);
  ASSERT_EQ(romeo.prizes.size(), 2);
  // The first prize is a list by field order, the second an object by field names that leaves
  // coins at 0.
  EXPECT_EQ(romeo.prizes[0].coins, 5);
  // JSON keys are texts, so "7" has to become the whole number 7.
  EXPECT_EQ(romeo.words.at(7), (std::vector<std::string>{"a", "b"}));
  // Romeo has a child Juliet as well, but without an Actor; the path picks the one in Balcony.
  EXPECT_EQ(romeo.friendly->line, "O Romeo");
  // A single dot means the object that the component is on.
  EXPECT_EQ(romeo.house, &romeo.Owner());
  EXPECT_EQ(romeo.friendly->house, &romeo.friendly->Owner()) << "the nearest that has this component";
  EXPECT_EQ(romeo.Owner().tag, "hero");
  // Juliet names no layer and takes Stage from her parent.
  EXPECT_EQ(romeo.Owner().Child(0).layer, world.Layer("Stage"));
  EXPECT_EQ(romeo.Owner().transform.Angle(), 90);
  // One number scales all three axes.
  EXPECT_EQ(romeo.Owner().transform.Scale(), Vector3(2, 2, 2));
  const SceneObject& ghost = *scene->FindChild("Ghost");
  EXPECT_FALSE(ghost.IsActive());
  // A list under the class name makes one component per item, here two, and the name may be
  // written with its namespace.
  ASSERT_EQ(ghost.Components().size(), 2);
  EXPECT_FALSE(ghost.Components()[0]->IsEnabled());
}

// Values come from the template, then from the place where it is used, and overrides reach its
// inner objects by path. A leading colon, as in ":house", links to the template itself instead of
// a copy in the scene.
TEST_F(SceneFilesTest, ATemplatesCopyIsChangedWhereItIsPlaced) {
  const SceneObject* scene = Load(R"({"children": [
      {"name": "HUD", "layer": "HUD", "children": [
        {"template": "house", "position": [3, 0], "Actor": {"age": 5},
         "overrides": {"Door/Bell": {"Actor": "ring!"}}, "children": [{"name": "Cat"}]}]},
      {"name": "Builder", "Actor": {"house": ":house", "friendly": ":house"}}]})",
                                  {{"templates/house.json", R"({
      "Actor": {"line": "home", "friendly": "Bell"},
      "children": [{"name": "Door", "children": [{"name": "Bell", "Actor": "ring"},
                                                 {"name": "Lamp", "layer": "Light"}]}]})"}});
  ASSERT_TRUE(scene);
  const Actor& house = ActorAt(*scene, "house");
  EXPECT_EQ(house.line, "home");
  // The placement sets age to 5 but no line, so "home" above stays from the template.
  EXPECT_EQ(house.age, 5);
  EXPECT_EQ(house.friendly, &ActorAt(*scene, "Bell")) << "links lead into the copy";
  EXPECT_EQ(house.friendly->line, "ring!");
  EXPECT_EQ(house.Owner().Path(), "HUD/house");
  EXPECT_TRUE(house.Owner().FindChild("Cat"));
  // Bell and its Door name no layer, so HUD comes down from above the copy; Lamp names Light and
  // keeps it.
  EXPECT_EQ(house.friendly->Owner().layer, world.Layer("HUD"));
  EXPECT_EQ(scene->FindNamed("Lamp")->layer, world.Layer("Light"));

  const Actor& builder = ActorAt(*scene, "Builder");
  // Capitals don't matter in asset names: House finds templates/house.json.
  EXPECT_EQ(builder.house, world.assets.Find<SceneObject>("House"));
  EXPECT_EQ(builder.friendly->age, 30) << "the template itself";
  // Unmounting lets go of the template, and the deleter from ReadTemplate destroys it. The link in
  // the scene that is still loaded must then turn empty.
  world.assets.Unmount("");
  world.Step(0.1);
  EXPECT_FALSE(builder.house);
}

// The lobby has no house, so lobby:house is read from the app's file, yet the room in it is the
// lobby's. That room is made of "room" again, which now means the app's, since the lobby's file is
// just being read.
TEST_F(SceneFilesTest, ABundleMakesTheAppsTemplatesItsOwn) {
  world.assets.Mount("", std::make_unique<TestContent>(TestContent::Files{
                             {"settings/day.json", R"({"title": "app's day"})"},
                             {"templates/house.json", R"({"children": [{"template": "room"}]})"},
                             {"templates/room.json", R"({"Actor": {"line": "app's", "theme": "day"}})"}}));
  world.assets.Mount("lobby", std::make_unique<TestContent>(TestContent::Files{
                                  {"settings/day.json", R"({"title": "lobby's day"})"},
                                  {"templates/room.json", R"({"template": "room", "Actor": "lobby's"})"}}));
  for (const std::string bundle : {"", "lobby"}) {
    const auto house = world.assets.Find<SceneObject>(bundle.empty() ? "house" : bundle + ":house");
    ASSERT_TRUE(house);
    const Actor& room = *house->Child(0).Get<Actor>();
    EXPECT_EQ(room.line, bundle.empty() ? "app's" : "lobby's");
    // The theme is written in the app's room.json, but for the lobby "day" still leads to the
    // lobby's settings.
    EXPECT_EQ(room.theme->title, bundle.empty() ? "app's day" : "lobby's day");
  }
}

TEST_F(SceneFilesTest, SettingsLinkToEachOtherAndToWhatLiesBesideThem) {
  world.assets.Mount("", std::make_unique<TestContent>(
                             TestContent::Files{{"settings/day.json", R"({"title": "app's day"})"},
                                                {"settings/dusk.json", R"({"title": "dusk"})"},
                                                {"settings/loop.json", R"({"parent": "loop2"})"},
                                                {"settings/loop2.json", R"({"parent": "loop"})"}}));
  world.assets.Mount("lobby", std::make_unique<TestContent>(TestContent::Files{
                                  {"settings/day.json", R"({"parent": "dusk", "tile": "tile"})"},
                                  {"settings/night.json", R"({"class": "DarkTheme", "darkness": 0.9,
                                                              "title": "night", "parent": "day"})"},
                                  {"templates/tile.json", "{}"}}));
  const auto night = world.assets.Find<Theme>("lobby:Night");
  ASSERT_TRUE(night);
  // The file's class is DarkTheme. Asked for by either class, it must be one object, or changes to
  // one would be missed in the other.
  EXPECT_EQ(night, world.assets.Find<DarkTheme>("lobby:night"));
  EXPECT_EQ(night->parent, world.assets.Find<Theme>("lobby:day"));
  // The lobby has no dusk, so the link falls back to the app's. Its day does hide the app's day.
  EXPECT_EQ(night->parent->parent->title, "dusk");
  EXPECT_EQ(night->parent->tile->name, "tile");
  // A name without a file gives null, but parents that lead back to themselves are an error.
  EXPECT_FALSE(world.assets.Find<Theme>("noon"));
  EXPECT_THROW(world.assets.Find<Theme>("loop"), std::exception);
}

TEST_F(SceneFilesTest, AWrongFileIsToldWithItsPlaceAndLeavesNothingBehind) {
  const std::pair<std::string, std::string> cases[] = {
      {"{\"children\": [\n{\"name\": \"A\"\n\"tag\": 1}]}",
       "scenes/Play.json, line 3: Missing a comma or '}' after an object member."},
      {R"({"name": "x", "name": "y"})", "scenes/Play.json, line 1: name stands here twice"},
      {R"({"name": "Game"})", "scenes/Play.json, line 1: name: A scene has none: it is named like its file"},
      {"[]", "scenes/Play.json, line 1: Must be written as {...}"},
      {std::string(5000, '['), "scenes/Play.json, line 1: Nested too deeply"},
      {R"({"childen": []})",
       "scenes/Play.json, line 1: childen: An object has nothing of this name (did you mean children?)"},
      {"{\"children\": [{\"name\": \"A\", \"children\": [{\"name\": \"B\",\n \"Aktor\": {}}]}]}",
       "scenes/Play.json, line 2: A/B: Aktor: There is no class Aktor (did you mean Actor?)"},
      {R"({"children": [{"name": "A", "Actor": {"prizes": [["cup", 1], {"coin": 3}]}}]})",
       "scenes/Play.json, line 1: A: Actor.prizes[1].coin: There is no such field (did you mean coins?)"},
      {R"({"children": [{"name": "A", "Actor": {"age": 1.5}}]})",
       "scenes/Play.json, line 1: A: Actor.age: Must be a whole number"},
      {R"({"Actor": {"mood": "Wyld"}})",
       "scenes/Play.json, line 1: Actor.mood: \"Wyld\" doesn't fit: it must be one of Calm, Wild"},
      {R"({"Actor": {"coat": "red"}})", "scenes/Play.json, line 1: Actor.coat: \"red\" is no Color"},
      {R"({"Actor": {"step": [1, 2, 3]}})", "scenes/Play.json, line 1: Actor.step: Has only 2 values"},
      {R"({"Actor": {"words": {"x": []}}})",
       "scenes/Play.json, line 1: Actor.words: The key \"x\" doesn't fit"},
      {R"({"Actor": {"house": "Hut"}, "children": [{"name": "Hat"}]})",
       "scenes/Play.json, line 1: Actor.house: There is no object \"Hut\" here (did you mean Hat?)"},
      {R"({"Actor": {"friendly": "Hat"}, "children": [{"name": "Hat"}]})",
       "scenes/Play.json, line 1: Actor.friendly: \"Hat\" has no Actor"},
      {R"({"Actor": {"house": "Hat"}, "children": [{"name": "Hat"}, {"name": "Hat"}]})",
       "scenes/Play.json, line 1: Actor.house: \"Hat\" may be Hat or Hat"},
      {R"({"Actor": {"theme": "dawn"}})",
       "scenes/Play.json, line 1: Actor.theme: There is no Theme \"dawn\""},
      {R"({"children": [{"name": "A"}, {"template": "broken"}]})",
       "templates/broken.json, line 1: Actor.age: \"old\" doesn't fit"},
      {R"({"children": [{"template": "good", "overrides": {"Door": {}}}]})",
       "scenes/Play.json, line 1: good: Door: The template has no such object"},
  };
  for (const auto& [scene, error] : cases) {
    EXPECT_FALSE(Load(scene, {{"templates/broken.json", R"({"Actor": {"age": "old"}})"},
                              {"templates/good.json", R"({"name": "good"})"}}));
    // The comparison is exact, so a second message or a missing one fails, too.
    EXPECT_EQ(world.TakeErrors(), error + "\n");
    EXPECT_TRUE(world.scenes.Loaded().empty());
    world.assets.Unmount("");
    // Cleans up for the next case: templates read for the failed scene go with their content, and
    // the step comes before the count so that their destruction has taken effect.
    world.Step(0.1);
    EXPECT_EQ(world.Templates().ChildCount(), 0) << error;
  }
}

// An older app may read the content of a newer one, with classes that the app doesn't know.
TEST_F(SceneFilesTest, AWrongTemplateLeavesThoseThatItNeededInPlace) {
  // The newer template is made of good and then fails at the unknown class Latest, when good has
  // already been used.
  ASSERT_TRUE(Load("{}", {{"templates/good.json", R"({"name": "good"})"},
                          {"templates/newer.json", R"({"template": "good", "Latest": {}})"}}));
  EXPECT_THROW(world.assets.Find<SceneObject>("newer"), std::exception);
  world.Step(0.1);
  EXPECT_EQ(world.assets.Find<SceneObject>("good")->Parent(), &world.Templates());
  // The one child is good; nothing of the unfinished newer may remain.
  EXPECT_EQ(world.Templates().ChildCount(), 1);
}

TEST_F(SceneFilesTest, TheAppsOwnScenesHaveAnIndex) {
  // Loading has no scene file here: being listed in scenes.json is enough to count as built in.
  Load("{}", {{"scenes.json", R"(["Play", "Loading"])"}});
  EXPECT_TRUE(world.scenes.IsBuiltIn("Loading"));
  EXPECT_FALSE(world.scenes.IsBuiltIn("Lobby"));
}

}  // namespace
}  // namespace engine
