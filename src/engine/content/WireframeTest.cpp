/*
 * Makes wireframes of two small windows and works them the way a player would: a script taps and
 * drags while the world is stepped. The components write each call to one shared log, which the
 * tests clear and then compare, so a button that is covered, out of view or tied to the wrong
 * operation shows up as a missing or different word. The first test covers hints read from
 * settings, the second a list whose rows are cloned.
 */
#include <gtest/gtest.h>

#include "PlayScript.h"
#include "TestContent.h"
#include "Wireframe.h"
#include "engine/TestWorld.h"
#include "engine/motion/Animator.h"
#include "engine/picture/Camera.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"
#include "engine/touch/TouchItem.h"

// The engine's own components, which get no buttons inside others, stand in its namespace.
namespace quiz {
namespace {

using namespace engine;

std::string log;

class Row : public Component {
 public:
  Ref<TextMesh> answer;
  void Choose(int place) { log += std::to_string(place) + " "; }
  DESCRIBE(Row, (Component), answer, Choose)
};
REGISTER(Row)

class Clock : public Component {
 public:
  virtual std::string Time() const = 0;
};

// The hints name it for links to the abstract Clock. Time reads the text beside it, so it needs
// the TextMesh that the companions give it.
class StockClock : public Clock {
 public:
  std::string Time() const override { return Owner().Get<TextMesh>()->Text(); }
  DESCRIBE(StockClock, (Component))
};
REGISTER(StockClock)

class Question : public Component {
 public:
  Ref<TextMesh> title;
  std::vector<Ref<Row>> rows;
  Ref<Clock> clock;
  Ref<SceneObject> closeButton, rowPrefab;
  Ref<Camera> camera;
  Ref<Question> next;
  Ref<Animator> animator;
  // Reads through the link at once, so it would fail if title was filled only after this hook.
  void OnCreate() override { log += title->Text() + " "; }
  void OnCloseClick() { log += "close "; }
  void Help() { log += "help "; }
  DESCRIBE(Question, (Component), title, rows, clock, closeButton, rowPrefab, camera, next, animator,
           OnCloseClick, Help)
};
REGISTER(Question)

TEST(WireframeTest, EveryWindowCanBeSeenAndPressedBeforeAnybodyDrawsIt) {
  TestWorld world;
  world.assets.Mount(
      "", std::make_unique<TestContent>(TestContent::Files{
              {"settings/wireframe.json", R"({
    "counts": {"Question.rows": 30},
    "classes": {"Clock": "StockClock"},
    "companions": {"StockClock": ["TextMesh"]},
    "animators": {"animator": "window"}})"},
              {"animators/window.json",
               R"({"states": [{"name": "Open"}, {"on": "Close", "calls": [[0.1, "OnCloseClick"]]}]})"}}));
  world.Root().AddChild("Eye").Add<Camera>();
  SceneObject& object = world.Root().AddChild("Question");
  object.layer = world.Layer("Windows");
  log.clear();
  const auto& question = dynamic_cast<Question&>(MakeWireframe(TypeOf<Question>(), object));
  // The label's text is the field's name, which OnCreate has already logged.
  EXPECT_EQ(log, "title ") << "all is there before the first hook";
  ASSERT_EQ(question.rows.size(), 30);
  EXPECT_EQ(question.clock->Time(), "clock");
  EXPECT_FALSE(question.rowPrefab->IsActive());
  // A Question made for next would need a next of its own, and so on without end.
  EXPECT_FALSE(question.camera || question.next);

  log.clear();
  std::string script = "tap closeButton/OnCloseClick\ntap Help\n";
  // The number in brackets picks one of the thirty rows, and the button passes that place to
  // Choose.
  for (int i = 0; i < 30; ++i) script += "tap Row/Choose[" + std::to_string(i) + "]\n";
  PlayScript player(script);
  player.Play();
  while (player.IsPlaying()) world.Step(0.1);
  EXPECT_EQ(player.Error(), "") << "nothing covers another, and all is in view";
  EXPECT_TRUE(log.starts_with("close help 0 1 2 3 ")) << log;

  log.clear();
  question.animator->SetTrigger("Close");
  // Long enough for the call at 0.1 seconds.
  world.Pass(0.3);
  EXPECT_EQ(log, "close ");
  for (const auto& text : object.FindAll<TextMesh>()) EXPECT_EQ(text->Owner().layer, object.layer);
}

class Shop : public Component {
 public:
  Ref<Row> rowPrefab;
  Ref<Grid> rows;
  Ref<ScrollArea> list;
  void Back() { log += "back "; }
  DESCRIBE(Shop, (Component), rowPrefab, rows, list, Back)
};
REGISTER(Shop)

TEST(WireframeTest, RowsOfAListAreCopiesThatAreScrolled) {
  TestWorld world;
  world.Root().AddChild("Eye").Add<Camera>();
  const auto& shop = dynamic_cast<Shop&>(MakeWireframe(TypeOf<Shop>(), world.Root().AddChild("Shop")));
  std::vector<SceneObject*> rows;
  for (int i = 0; i < 10; ++i) {
    rows.push_back(&shop.rowPrefab->Owner().Clone(shop.rows->Owner()));
    rows.back()->SetActive(true);
  }
  shop.rows->Reposition();
  const float height = Drawable::BoundsOf(*rows[0]).Size().y;
  // Neighbours are at least a row's height apart, so none covers the next.
  EXPECT_GE(rows[0]->transform.Position().y - rows[1]->transform.Position().y, height);
  shop.list->contentLength = 10 * shop.rows->cellHeight;

  log.clear();
  // Both taps log 0, because the copies come from one row and not from a counted list.
  PlayScript player("tap rowPrefab/Choose\ndrag list 0 3\nwait 1\ntap rowPrefab/Choose\ntap Back");
  player.Play();
  while (player.IsPlaying()) world.Step(0.1);
  EXPECT_EQ(player.Error(), "");
  EXPECT_EQ(log, "0 0 back ");
  EXPECT_GT(shop.list->Value(), 0);
}

}  // namespace
}  // namespace quiz
