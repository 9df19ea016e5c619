/*
 * Plays the button turns in a simulated world and checks which buttons stand in the shown place at
 * chosen moments. Add creates buttons named by single letters, and ShownAfter lets time pass and
 * returns the letters on show, so a sequence of turns reads as a string. The waiting times rest on
 * the controller's defaults: half a second to come, three to stay and half a second to go.
 */
#include "LobbyEventButtons.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"

namespace lobby {
namespace {

struct LobbyEventButtonsTest : testing::Test {
  engine::TestWorld world;
  engine::SceneObject& place = world.scenes.Active().AddChild("Place");
  LobbyEventButtonsViewController& buttons = place.Add<LobbyEventButtonsViewController>();

  void SetUp() override {
    buttons.btnsRoot = &place;
    buttons.hidenPosition = {-5, 0, 0};
  }
  // One button for each letter, which serves as both its id and its name: "BC" adds B, then C.
  void Add(const std::string& ids) {
    for (const char id : ids) buttons.ShowEventBtn({id}, world.scenes.Active().AddChild({id}));
  }
  // The position has to match exactly, so a button that is still sliding doesn't count; between
  // two turns the result is empty.
  std::string ShownAfter(double seconds) {
    world.Pass(seconds);
    std::string shown;
    for (const engine::SceneObject* button : place.Children())
      if (button->transform.Position() == buttons.shownPosition) shown += button->name;
    return shown;
  }
};

TEST_F(LobbyEventButtonsTest, OneStaysAndSeveralTakeTurns) {
  Add("A");
  EXPECT_EQ(ShownAfter(1), "A");
  EXPECT_EQ(ShownAfter(10), "A");
  Add("BC");
  std::string turns;
  // A needs 0.5 seconds to go and B 0.5 to come, so B stands from 1 to 4 and is seen at 2. Turns
  // then follow every 4 seconds, and steps of 4.1 land within the stays of C, A and B.
  for (int i = 0; i < 4; ++i) turns += ShownAfter(i == 0 ? 2 : 4.1);
  EXPECT_EQ(turns, "BCAB");
  buttons.HideEventBtn("B");
  buttons.HideEventBtn("C");
  EXPECT_EQ(ShownAfter(10), "A");
  EXPECT_EQ(place.Children().size(), 1u);
}

TEST_F(LobbyEventButtonsTest, AButtonStaysWhileSomethingFliesToIt) {
  Add("ABC");
  EXPECT_EQ(ShownAfter(1), "A");
  buttons.ShowBtnAndPause("B");
  // No time passes: B has to jump into place without sliding.
  EXPECT_EQ(ShownAfter(0), "B");
  EXPECT_EQ(ShownAfter(20), "B");
  buttons.Resume();
  EXPECT_EQ(ShownAfter(2), "A");
}

TEST_F(LobbyEventButtonsTest, WhatIsHereForAShortTimeComesNext) {
  Add("A");
  EXPECT_EQ(ShownAfter(1), "A");
  Add("BC");
  buttons.ShowNext("C");
  EXPECT_EQ(ShownAfter(1.2), "C");
  // C was last in the list, so the turns wrap round to A, and B follows in its usual order.
  EXPECT_EQ(ShownAfter(4.1), "A");
  EXPECT_EQ(ShownAfter(4.1), "B");
}

TEST_F(LobbyEventButtonsTest, NobodyLosesATurnToAnotherThatEnds) {
  Add("ABCD");
  EXPECT_EQ(ShownAfter(1), "A");
  EXPECT_EQ(ShownAfter(4.1), "B");
  // A isn't on show, so B's turn goes on undisturbed while the indexes behind A shift.
  buttons.HideEventBtn("A");
  EXPECT_EQ(ShownAfter(4.1), "C");
}

TEST_F(LobbyEventButtonsTest, WhatIsHiddenStaysOutOfSightWhenTheScreenTurns) {
  Add("AB");
  EXPECT_EQ(ShownAfter(1), "A");
  buttons.hidenPosition = {5, 0, 0};
  world.Step(0.1);
  // Child 1 is B, which is still waiting for its first turn.
  EXPECT_EQ(place.Child(1).transform.Position(), buttons.hidenPosition);

  while (ShownAfter(0.1) == "A") continue;
  // A has just left the shown place and is on its way to the old hidden one.
  buttons.hidenPosition = {-5, 0, 0};
  world.Pass(0.6);
  EXPECT_EQ(place.Child(0).transform.Position(), buttons.hidenPosition) << "it was leaving";
}

TEST_F(LobbyEventButtonsTest, AnIdHasOneButton) {
  Add("AA");
  EXPECT_EQ(place.Children().size(), 1u);
  EXPECT_TRUE(world.TakeErrors().contains("Event button with id A is already instantiated"));
}

TEST_F(LobbyEventButtonsTest, WhatIsHiddenBeyondTheEdgeIsSeenOnNoScreen) {
  const auto& camera = world.scenes.Active().AddChild("Camera").Add<engine::Camera>();
  buttons.beyondEdge = 1;
  Add("AB");
  for (const float width : {1280.f, 2560.f, 720.f}) {
    world.screen = {width, 720};
    world.Step(0.1);
    // The distance is meant to be 1; 0.9 leaves room for rounding.
    EXPECT_GE(place.Child(1).transform.WorldPosition().x, camera.View().max.x + 0.9) << width;
  }
}

TEST_F(LobbyEventButtonsTest, APlaceThatShrinksToNothingLeavesItsButtonsWhereTheyWere) {
  world.scenes.Active().AddChild("Camera").Add<engine::Camera>();
  buttons.beyondEdge = 1;
  Add("AB");
  world.Step(0.1);
  const engine::Vector3 hidden = buttons.hidenPosition;
  // HideBeyondEdge divides by this scale, so it has to leave the position alone for now.
  place.transform.SetScale(0);
  world.Pass(10);
  EXPECT_EQ(buttons.hidenPosition, hidden);
  place.transform.SetScale(1);
  EXPECT_EQ(ShownAfter(0.6) + ShownAfter(4.1), "AB");
}

TEST_F(LobbyEventButtonsTest, ATapOnAButtonThatComesOrGoesIsntLost) {
  const auto& camera = world.scenes.Active().AddChild("Camera").Add<engine::Camera>();
  Add("AB");
  engine::SceneObject& button = place.Child(0);
  button.Add<engine::BoxCollider>();
  int clicks = 0;
  const auto connection = button.Add<engine::TouchItem>().Clicked.Connect([&] { ++clicks; });
  // Presses where the button is at that moment and holds for 0.3 seconds, long enough for a slide
  // that went on to carry it away from the finger.
  const auto tap = [&] {
    engine::Touches::Press(0, camera.ToScreen(button.transform.WorldPosition()));
    world.Pass(0.3);
    engine::Touches::Release(0);
  };
  // Lands in the middle of the slide, which takes 0.5 seconds.
  world.Pass(0.3);
  tap();
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(ShownAfter(0.6), "A");
  while (ShownAfter(0.1) == "A") continue;
  tap();
  EXPECT_EQ(clicks, 2);
  // After the release A starts its way out anew, 0.5 seconds, and B needs another 0.5 to come.
  EXPECT_EQ(ShownAfter(1.2), "B");
}

}  // namespace
}  // namespace lobby
