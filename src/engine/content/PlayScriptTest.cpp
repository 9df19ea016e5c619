/*
 * Plays short scripts in a TestWorld and checks what reached the game and which error came back.
 * The fixture gives a scene with a camera, and its Play steps the world by 0.1 until the script is
 * done; the tests that stop or restart a script drive it themselves. Clerk is the game's side: it
 * shows a text late, throws late and has an operation to call.
 */
#include <gtest/gtest.h>

#include "PlayScript.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/TextInput.h"
#include "engine/touch/TouchItem.h"

namespace engine {
namespace {

class Clerk : public Component {
 public:
  Task<> Answer() {
    co_await Seconds(2);
    // The blank after the 1 is a non-breaking one. The script below writes an ordinary one and
    // still matches, since Matches makes them alike.
    Write("1\u00a0250 coins");
  }
  Task<> Complain() {
    co_await Seconds(1);
    throw std::runtime_error("7 coins are missing");
  }
  void Write(const std::string& words) { Owner().Get<TextMesh>()->SetText(words); }
  DESCRIBE(Clerk, (Component), Write)
};
REGISTER(Clerk)

struct PlayScriptTest : testing::Test {
  TestWorld world;
  // Must stay behind world, from whose root it is made: members are initialised in the order of
  // their declaration.
  SceneObject& scene = world.Root().AddChild("Shop");

  // Without a camera FindTouchable has no place for a finger, and a tap would fail with "It takes
  // no touch".
  PlayScriptTest() { scene.Add<Camera>(); }

  SceneObject& AddButton(const std::string& name, Vector3 place) {
    SceneObject& button = scene.AddChild(name);
    button.transform.SetPosition(place);
    button.Add<BoxCollider>();
    button.Add<TouchItem>();
    return button;
  }
  // The error, if any.
  std::string Play(std::string_view text) {
    PlayScript script(text);
    script.Play();
    while (script.IsPlaying()) world.Step(0.1);
    return script.Error();
  }
};

TEST_F(PlayScriptTest, APersonsStepsReachTheGame) {
  auto& board = scene.AddChild("Board");
  board.Add<TextMesh>();
  auto& clerk = board.Add<Clerk>();
  std::string log;
  auto& buy = AddButton("Buy", {2, 1});
  auto& item = *buy.Get<TouchItem>();
  Connections connections;
  connections += item.Pressed.Connect([&] { log += "press "; });
  connections += item.Released.Connect([&] { log += "release "; });
  connections += item.Clicked.Connect([&] {
    log += "click ";
    clerk.Run(clerk.Answer());
  });
  auto& code = AddButton("Code", {-2, 1}).Add<TextInput>();
  connections += world.Paused.Connect([&](bool paused) { log += paused ? "pause " : "resume "; });
  const double before = world.Now().utc;

  // Clerk finds Board by the class of its component, and TouchItem[0] is Buy, the first active
  // object that has one.
  EXPECT_EQ(Play(R"(# A visit to the shop
                    until Shop/Buy
                    tap   Buy            # by its name
                    until Clerk "1 250 coins"
                    expect Board /^\d \d+ co/
                    drag  TouchItem[0] -3 0
                    type  Code "GIFT of 7"
                    call  Board "Write See you"
                    expect Board "See you"
                    pause 3600)"),
            "");
  // Press and release come from the tap and again from the drag. The word type taps too, but on
  // Code, which isn't logged.
  EXPECT_EQ(log, "press release click press release pause resume ")
      << "a drag that ends elsewhere is no click";
  EXPECT_EQ(code.Text(), "GIFT of 7");
  EXPECT_GT(world.Now().utc, before + 3600);
}

TEST_F(PlayScriptTest, ATapIsThatOfAFinger) {
  auto& box = AddButton("Box", {-1.5f, 0});
  auto& lid = AddButton("Lid", {0, 0, -1});  // closes over the box once that is tapped
  lid.SetActive(false);
  std::string log;
  Connections connections;
  connections += lid.Get<TouchItem>()->Clicked.Connect([&] { log += "Lid, "; });
  connections += box.Get<TouchItem>()->Clicked.Connect([&] {
    const double rested = world.Now().real - box.Get<TouchItem>()->PressTime();
    // A tap waits until the box has rested for 0.15 s; 0.14 leaves room for rounding.
    log += rested > 0.14 ? "Box, " : "haste, ";
    lid.SetActive(true);
  });
  float end = 0;
  connections += world.Animate.Connect([&] {
    const float x = box.transform.Position().x;
    // From -1.5 at 0.25 a frame, the box reaches 0 after 6 frames and rests. With an end of 1000
    // it keeps moving for the whole second tap.
    if (x < end) box.transform.SetPosition(Vector2{x + 0.25f, 0});
  });
  EXPECT_EQ(Play("twice Box"), "");
  EXPECT_EQ(log, "Box, Lid, ") << "it waits until the box stands still, below the lid";

  lid.SetActive(false);
  end = 1000;
  EXPECT_EQ(Play("tap Box"), "") << "what never rests is tapped before it is gone";
  EXPECT_EQ(log, "Box, Lid, Box, ");
}

TEST_F(PlayScriptTest, TheFirstLineThatDoesNotHoldEndsItAndTellsWhy) {
  scene.AddChild("Board").Add<TextMesh>().SetText("closed");
  AddButton("Hidden", {0, 0, 1});
  // Cover is in front and 5 by 5, so every point that is tried on Hidden meets Cover instead.
  AddButton("Cover", {0, 0, 0}).Get<BoxCollider>()->size = {5, 5};
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"wait 1\nuntil Bord", "Line 2, until Bord: It isn't there, after 30 seconds"},
      {"expect TextMesh \"open\"", "Line 1, expect TextMesh \"open\": It shows \"closed\""},
      {"gone Board", "Line 1, gone Board: It is still there, after 30 seconds"},
      {"tap Hidden", "Line 1, tap Hidden: It takes no touch, after 30 seconds"},
      {"until Board[1]", "Line 1, until Board[1]: It isn't there, after 30 seconds"},
      {"within 1.5 Board open", "Line 1, within 1.5 Board open: It shows \"closed\", after 1.5 seconds"},
      {"until Board see you", "Line 1, until Board see you: It takes 1 or 2 arguments"},
      {"wait long", "Line 1, wait long: long is no number"},
      {"call Board Burn", "Line 1, call Board Burn: Nothing there has this operation"},
      {"wait 1000\nuntill Board", "Line 2, untill Board: There is no word untill (did you mean until?)"},
  };
  // Each case has a new script but the same world, so no case may change what the later ones
  // expect of the scene.
  for (const auto& [script, error] : cases) EXPECT_EQ(Play(script), error);
}

TEST_F(PlayScriptTest, FailsWhenTheGameEndsFirst) {
  PlayScript script("wait 5");
  script.Play();
  world.Step(0.1);
  script.Stop();
  EXPECT_EQ(script.Error(), "Line 1, wait 5: The game ended");
}

TEST_F(PlayScriptTest, WhatTheGamesEndHasCutShortIsPlayedAnewInTheNext) {
  PlayScript script("wait 5");
  script.startsAgain = true;
  script.Play();
  world.Pass(4);
  script.Stop();
  EXPECT_TRUE(script.WantsRestart());
  script.Play();
  // The 4 seconds of the first game don't count: after 4 more the line still runs, and 2 further
  // ones bring it past its 5.
  world.Pass(4);
  EXPECT_TRUE(script.IsPlaying());
  world.Pass(2);
  EXPECT_FALSE(script.IsPlaying());
  EXPECT_EQ(script.Error(), "");
}

TEST_F(PlayScriptTest, AnErrorThatTheGameLogsEndsItUnlessItIsAllowed) {
  auto& board = scene.AddChild("Board");
  board.Add<TextMesh>();
  auto& clerk = board.Add<Clerk>();
  const auto complain = [&] { clerk.Run(clerk.Complain()); };
  complain();
  EXPECT_EQ(Play("wait 5"), "Line 1, wait 5: The game logged an error: 7 coins are missing");
  // Complain throws after 1 second, so the script ends about then and doesn't wait out its 5.
  EXPECT_LT(world.Now().game, 2);
  complain();
  // The first allowed text doesn't fit "7 coins are missing", but the pattern does, and one that
  // fits is enough.
  EXPECT_EQ(Play("allow \"No more coins\"\nallow /^\\d+ coins/\nwait 5"), "");
  world.TakeErrors();
}

TEST_F(PlayScriptTest, ItPlaysOnInTheWorldAfterARestart) {
  std::string log;
  PlayScript script("note a\nrestart\nnote b");
  script.AddWord("note", [&](PlayScript::Arguments arguments) {
    log += arguments[0];
    // The inner lambda is static and captures nothing, so the task it makes needs no lambda
    // object, which would be gone by the time the task goes on.
    return [](int) static->Task<> { co_await NextFrame(); }
    (0);
  });
  for (int worlds = 0; worlds < 2; ++worlds) {
    TestWorld next;
    script.Play();
    while (script.IsPlaying()) next.Step(0.1);
    log += script.WantsRestart() ? " again " : " end";
  }
  EXPECT_EQ(log, "a again b end");
}

}  // namespace
}  // namespace engine
