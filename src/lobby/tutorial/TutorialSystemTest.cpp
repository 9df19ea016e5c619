/*
 * Plays tutorials in a whole test game and checks them from the player's side: which words show,
 * what a touch at a place would hit, and what counts as completed. A test registers its tutorials
 * as local objects, lets game time pass until one begins, then taps and looks again. The tutorials
 * are coroutines that note their progress in a shared string. The server outlives the game, so a
 * second start shows what is remembered between runs.
 */
#include <gtest/gtest.h>

#include "TutorialSystem.h"
#include "app/player/UserInfo.h"
#include "app/services/TestGame.h"
#include "engine/picture/Camera.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Touches.h"
#include "framework/log/Log.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"

namespace lobby {
namespace {

using namespace engine;

std::string played;  // what the tutorials of a test have done

// Scenes with two buttons and the game's windows.
struct TutorialSystemTest : testing::Test {
  // Declared before the game, so it is destroyed after it. It also stays when Start replaces the
  // game.
  backend::Server server;
  std::unique_ptr<app::TestGame> game;

  void SetUp() override {
    played.clear();
    Start();
  }
  void Start() {
    // The old game has to be gone before the next is built; the assignment alone would build the
    // new one while the old still lives.
    game.reset();
    game = std::make_unique<app::TestGame>(server);
    // The name is ignored, so "Map" and "Slot" hold the same objects and differ just in name.
    World().scenes.sources.push_back([](std::string_view) { return Fill; });
    Go("Map");
    ui::WindowManager::Current().AllowOpenWindows(true);
  }
  static void Fill(SceneObject& scene) {
    scene.AddChild("Camera").Add<Camera>();
    AddButton(scene, "left", -4);
    AddButton(scene, "right", 4);
    ui::AddWindows(scene);
  }
  static SceneObject& AddButton(SceneObject& scene, const std::string& tag, float x) {
    SceneObject& button = scene.AddChild(tag);
    button.tag = tag;
    button.transform.SetPosition({x, 0, 5});
    button.Add<BoxCollider>();
    button.Add<TouchItem>();
    return button;
  }
  TestWorld& World() const { return game->world; }
  void Go(const std::string& scene) const {
    World().scenes.Load(scene);
    World().Pass(0.3);
  }

  // As the player sees it.
  static Vector2 PixelOf(float x) { return Camera::Showing(World::Current(), 0)->ToScreen({x, 0}); }
  static std::string TouchedAt(float x) {
    const auto* touched = Touches::WhatIsAt(PixelOf(x));
    return touched ? touched->name : "";
  }
  void TapAt(float x) const {
    Touches::Press(0, PixelOf(x));
    // A frame has to pass between press and release for the game to see both. The pause after the
    // release lets the tutorial take its next step.
    World().Step(0.05);
    Touches::Release(0);
    World().Pass(0.3);
  }
  void TapLeft() const { TapAt(-4); }
  void TapRight() const { TapAt(4); }
  void TapNothing() const { TapAt(0); }
  std::string Words() const {
    const auto stage = World().Root().Find<Tutor>();
    // Empty both without a stage and while its bubble is hidden, so a test can't tell these two
    // apart by the words.
    return stage && stage->bubble->Owner().IsActive() ? stage->text->Text() : "";
  }
  static bool IsRunning() { return app::ServiceProvider::tutorialSystem->IsTutorialRunning(); }
};

Task<> LeadFromLeftToRight() {
  co_await Tutor::Enter("kit/loading");
  co_await Tutor::Say("ok");
  co_await Tutor::Tap("left", "collect", {}, "right");  // which is only to be looked at
  // Noted after the tap has been accepted, so the string tells how far the player got, not what
  // was asked of them.
  played += "left ";
  co_await Tutor::Tap("right");
  played += "right ";
}
// The name is taken by value because the coroutine outlives the call that starts it, and a
// reference could dangle. It is noted before the tap, so here the string tells which tutorials
// have begun.
Task<> SayAndTapLeft(std::string name) {
  played += name + " ";
  co_await Tutor::Tap("left");
}
Task<> PressLeft() { return SayAndTapLeft("left"); }
Task<> Fail() {
  // Waits a frame first, so that the error comes out of a running tutorial and not out of its
  // start.
  co_await NextFrame();
  throw std::runtime_error("broken");
}
bool IsOnMap() { return Tutor::IsIn("map") && Tutor::IsQuiet(); }

TEST_F(TutorialSystemTest, StepsFollowEachOtherAndNeverComeAgain) {
  const AddTutorial tour{{.name = "tour", .canStart = IsOnMap, .play = LeadFromLeftToRight}};
  World().Pass(1);
  EXPECT_EQ(Words(), "OK");
  EXPECT_EQ(TouchedAt(-4), "Dark");
  TapNothing();
  EXPECT_EQ(Words(), "COLLECT");
  // Both places are checked in one string: "leftDark" means that the left button can be touched
  // while the right one is covered.
  EXPECT_EQ(TouchedAt(-4) + TouchedAt(4), "leftDark");
  // Neither the Escape key nor a tap on the covered button may move the step on or end it.
  Touches::Key("Escape");
  TapRight();
  EXPECT_EQ(played, "");
  TapLeft();
  EXPECT_EQ(TouchedAt(-4) + TouchedAt(4), "Darkright");
  TapRight();
  EXPECT_EQ(played, "left right ");
  EXPECT_EQ(TouchedAt(-4) + TouchedAt(4), "leftright") << "while the stage fades";
  World().Pass(1);
  EXPECT_FALSE(World().Root().Find<Tutor>());

  // A new game on the same server: the tour stays away because its completion was stored there.
  Start();
  World().Pass(1);
  EXPECT_FALSE(IsRunning());
  EXPECT_TRUE(Tutor::IsCompleted("tour"));
  EXPECT_THROW(Tutor::IsCompleted("nothing"), framework::ArgumentError);
}

Task<> GreetAndLead() {
  co_await Tutor::Enter("kit/loading");
  co_await Tutor::Say("ok");
  co_await Tutor::Leave();
  co_await Tutor::Tap("left");
}

TEST_F(TutorialSystemTest, WhoTapsOnQuicklyPressesNothingWhileTheGuideLeaves) {
  const AddTutorial greeting{{.name = "greeting", .canStart = IsOnMap, .play = GreetAndLead}};
  World().Pass(1);
  TapNothing();
  // 0.3 seconds after the tap the guide is still leaving, and the right button stays covered. A
  // second later the next step has opened the left one.
  EXPECT_EQ(TouchedAt(4), "Dark");
  World().Pass(1);
  EXPECT_EQ(TouchedAt(-4) + TouchedAt(4), "leftDark");
}

Task<> SayMuch() { co_await Tutor::Say("tutorial_achievements"); }

TEST_F(TutorialSystemTest, LongWordsAreWrappedFromTheFirstFrameOn) {
  const AddTutorial speech{{.name = "speech", .canStart = IsOnMap, .play = SayMuch}};
  float widest = 0;
  // The width is taken in each of 20 steps, two seconds in all, since one unwrapped frame at the
  // beginning would no longer show at the end.
  for (int i = 0; i < 20; ++i) {
    World().Step(0.1);
    if (!Words().empty()) widest = std::max(widest, World().Root().Find<Tutor>()->bubble->size.x);
  }
  EXPECT_GT(widest, 4);
  EXPECT_LT(widest, 8);
}

TEST_F(TutorialSystemTest, WhatComesOverAStepCutsItShort) {
  const AddTutorial tour{{.name = "tour",
                          .canStart = [] { return IsOnMap() && Tutor::CanTap("left"); },
                          .play = LeadFromLeftToRight}};
  World().Pass(1);
  // The box covers the left button, so the tutorial's own condition fails while its words are
  // still up.
  ui::MessageBox::Show({"", "The server is closing", {"OK"}});
  World().Pass(0.5);
  EXPECT_FALSE(IsRunning()) << "a window comes over the words";
  World().Root().Find<ui::MessageBox>()->OnLastButton();
  World().Pass(2);
  TapNothing();
  ASSERT_EQ(Words(), "COLLECT") << "it begins anew";

  SceneObject& cover = AddButton(World().scenes.Active(), "cover", -4);
  cover.transform.SetPosition({-4, 0, 1});
  // Covered for 0.8 seconds the step goes on, after 1.3 seconds it has ended, so the patience lies
  // between the two.
  World().Pass(0.8);
  EXPECT_TRUE(IsRunning()) << "a hint may pass over a button";
  World().Pass(0.5);
  EXPECT_FALSE(IsRunning());
  EXPECT_EQ(TouchedAt(4), "right");
  cover.Destroy();
  World().Pass(1);
  EXPECT_EQ(Words(), "OK");
  World().scenes.Active().SetActive(false);
  World().Pass(0.3);
  // A tutorial that was cut short isn't completed, which is why it can begin again in the next
  // visit.
  EXPECT_FALSE(IsRunning() || Tutor::IsCompleted("tour"));
  World().scenes.Active().SetActive(true);
  Go("Map");
  World().Pass(1);
  EXPECT_EQ(Words(), "OK");
  Go("Slot");
  EXPECT_FALSE(IsRunning() || Tutor::IsCompleted("tour"));
}

TEST_F(TutorialSystemTest, AnotherPlayerIsTaughtOnlyWhatTheyDontKnow) {
  bool isKnown = false;
  const AddTutorial tour{
      {.name = "tour", .canStart = [&] { return !isKnown && IsOnMap(); }, .play = LeadFromLeftToRight}};
  // The knowledge changes before the event is raised, because the tutorials' conditions are asked
  // again in response to it.
  const auto changePlayer = [&](bool knows) {
    isKnown = knows;
    std::vector<TaskHandle> loads;
    World().Raise(app::ServiceProvider::userInfo->OnAccountChanged, loads);
    World().Pass(1);
  };
  World().Pass(1);
  EXPECT_EQ(Words(), "OK");
  changePlayer(true);
  // No words and a free left button give "" + "left".
  EXPECT_EQ(Words() + TouchedAt(-4), "left");
  changePlayer(false);
  EXPECT_EQ(Words(), "OK");
}

// Nobody is locked in by a button that never comes. Who has gone another way meanwhile is let go.
TEST_F(TutorialSystemTest, AMissingButtonIsPassedOver) {
  const AddTutorial tour{{.name = "tour", .canStart = IsOnMap, .play = LeadFromLeftToRight}};
  World().Pass(1);
  // Destroyed while the words are still up, so the following step begins without its button.
  World().Root().FindTagged("left")[0]->Destroy();
  TapNothing();
  EXPECT_EQ(TouchedAt(4), "Dark") << "a button may need a moment";
  World().Pass(1);
  EXPECT_EQ(TouchedAt(4), "right");
  TapRight();
  // The tap on the other button, once it is free, ends the tour without completing it, so the next
  // visit can start it anew.
  EXPECT_FALSE(IsRunning() || Tutor::IsCompleted("tour"));

  Go("Map");
  World().Pass(1);
  World().Root().FindTagged("left")[0]->Destroy();
  TapNothing();
  World().Pass(5);
  EXPECT_EQ(World().TakeErrors(), "Tutorial: there is no button left to tap\n");
  TapRight();
  // "left " is there although nobody tapped that button: after five seconds the step was given up
  // with an error and the tour went on to the right one.
  EXPECT_EQ(played, "left right ");
  EXPECT_TRUE(Tutor::IsCompleted("tour"));
}

TEST_F(TutorialSystemTest, TheMostImportantOfThoseThatCanStartDoes) {
  // Makes a play function for each name. The inner lambda holds its own copy of the name, as the
  // outer parameter is gone by the time the tutorial starts.
  const auto play = [](std::string name) { return [name] { return SayAndTapLeft(name); }; };
  const AddTutorial low{{.name = "low", .canStart = IsOnMap, .play = play("low")}};
  // It completes nothing, so the server never learns of it. It rests for the remainder of the
  // visit and comes back with the next.
  const AddTutorial high{
      {.name = "high", .priority = 10, .canStart = IsOnMap, .play = play("high"), .completes = {}}};
  const AddTutorial idle{{.name = "idle",
                          .canStart = [] { return IsOnMap() && Tutor::IdleTime() >= 5; },
                          .play = [] { return Tutor::Point("right", Tutor::Sign::Glow); },
                          .completes = {},
                          .recurs = true}};
  World().Pass(0.5);
  TapLeft();
  World().Pass(0.5);
  TapLeft();
  EXPECT_EQ(played, "high low ");
  EXPECT_TRUE(Tutor::HasPlayed("high") && !Tutor::IsCompleted("high"));
  EXPECT_FALSE(TutorialSystem::IsBusy());
  for (int i = 0; i < 2; ++i) {
    // Five seconds without a tap meet the idle condition. The tap on nothing ends the hint and
    // starts the count again, so the second round needs the full five seconds too.
    World().Pass(5);
    EXPECT_TRUE(IsRunning());
    EXPECT_FALSE(TutorialSystem::IsBusy()) << "nothing waits for it";
    EXPECT_EQ(TouchedAt(4), "right") << "it takes nothing away";
    TapNothing();
    EXPECT_FALSE(IsRunning());
  }
  Go("Map");
  World().Pass(0.5);
  EXPECT_EQ(played, "high low high ") << "once in each visit";
  app::ServiceProvider::tutorialSystem->MarkAllAsCompleted();
  Go("Map");
  // Six seconds are more than the idle hint needs, so its absence shows that marking covers
  // recurring tutorials and those that complete nothing.
  World().Pass(6);
  EXPECT_FALSE(IsRunning());
  EXPECT_EQ(played, "high low high ");
}

TEST_F(TutorialSystemTest, FailuresDontComeBack) {
  const AddTutorial unsure{{.name = "unsure",
                            .canStart = []() -> bool { throw std::runtime_error("unsure"); },
                            .play = PressLeft}};
  const AddTutorial broken{{.name = "broken", .canStart = IsOnMap, .play = Fail}};
  World().Pass(2);
  // Each error appears once in two seconds. A condition that throws isn't asked again in this
  // visit, and a tutorial that throws while it plays counts as completed.
  EXPECT_EQ(World().TakeErrors(), "unsure\nbroken\n");
  app::ServiceProvider::tutorialSystem->DumpCurrentState();
  EXPECT_TRUE(framework::Log::GetBuffer(true).contains("[TS] Now: none\nbroken: completed\nunsure: fails"));
  EXPECT_TRUE(Tutor::IsCompleted("broken"));
  EXPECT_EQ(TouchedAt(4), "right");
}

TEST_F(TutorialSystemTest, ATapThatLoadsASceneIsRemembered) {
  const AddTutorial way{{.name = "way", .canStart = IsOnMap, .play = PressLeft}};
  World().Pass(0.5);
  // The button's own click leaves the map during the tap the tutorial waits for. That tap must
  // still complete it, although a change of scene otherwise cuts a tutorial short.
  const auto load = World().Root().FindTagged("left")[0]->Get<TouchItem>()->Clicked.Connect(
      [this] { World().scenes.Load("Slot"); });
  TapLeft();
  EXPECT_TRUE(Tutor::IsIn("Slot") && Tutor::IsCompleted("way"));
}

TEST(TutorialTest, TheServerHasRoomForItsName) {
  const auto add = [](const std::string& name) {
    return AddTutorial({.name = name, .canStart = IsOnMap, .play = PressLeft});
  };
  // Kept in a variable so that the name stays taken for the last check. Names may have 1 to 22
  // characters.
  const auto longest = add(std::string(22, 'a'));
  EXPECT_THROW(add(std::string(23, 'a')), framework::ArgumentError);
  EXPECT_THROW(add(""), framework::ArgumentError);
  EXPECT_THROW(add(std::string(22, 'a')), framework::ArgumentError) << "there is one already";
}

}  // namespace
}  // namespace lobby
