/*
 * Checks animators and clips on a small window with a title. Most tests write their states as a
 * file in memory, set triggers or parameters, step the world and look at the values of the
 * objects. A component on the same object logs the calls of the animations with their time, so
 * that order and timing can be compared as one string. Parameters take effect with the next frame,
 * so the tests step after setting them.
 */
#include "Animator.h"
#include "ClipPlayer.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"
#include "engine/content/Wireframe.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"

namespace engine {
namespace {

// What hangs on an animation: it notes which calls came when.
class Celebration : public Component {
 public:
  void PlaySound() { Note("sound"); }
  void OnAnimationEnd() { Note("end"); }
  void Say(const std::string& text) { Note(text); }
  void Fail() { throw std::runtime_error("No sound"); }
  void Hide() { Owner().SetActive(false); }
  void Again() { Owner().Get<Animator>()->Play("Again"); }

  std::string notes;
  int64_t count = 0;
  DESCRIBE(Celebration, (Component), notes, count, PlaySound, OnAnimationEnd, Say, Fail, Hide, Again)

 private:
  void Note(const std::string& what) {
    // In tenths of a second: a call at 0.3 gives "3 sound, ".
    notes += std::to_string(std::lround(GetWorld().Now().game * 10)) + " " + what + ", ";
  }
};
REGISTER(Celebration)

class AnimatorTest : public testing::Test {
 protected:
  TestWorld world;
  SceneObject& object = world.scenes.Active().AddChild("win");
  SceneObject& window = object.AddChild("Window");
  TextMesh& title = window.AddChild("Title").Add<TextMesh>();
  SpriteRenderer& back = window.Add<SpriteRenderer>();
  Celebration& celebration = object.Add<Celebration>();

  Animator& Animate(const std::string& states) {
    world.assets.Mount("", std::make_unique<TestContent>(TestContent::Files{{"animators/win.json", states}}));
    // The states are set in the callback, so that they are there when the animator is first
    // enabled; the first state then shows without a frame.
    return object.Add<Animator>(
        [&](Animator& animator) { animator.states = world.assets.Find<AnimatorStates>("win"); });
  }
};

TEST_F(AnimatorTest, ATableOfTriggersShowsAndCalls) {
  Animator& animator = Animate(R"({"states": [
    {"name": "Hidden"},
    {"on": "BIG_WIN", "show": ["Window"], "set": {"Window/Title": {"text": "Big", "color": "#ff0000"}},
     "curves": {"Window": {"position.x": [[0, 0], [0.5, 3]]}},
     "calls": [[0, "PlaySound"], [0.5, "OnAnimationEnd"]]},
    {"on": "Close", "show": ["Window"], "length": 0.3, "next": "Hidden"}]})");
  EXPECT_FALSE(window.IsActive());
  world.Pass(0.2);
  // Set at 0.2 and followed in the frame at 0.3, so the calls at 0 and 0.5 are logged as 3 and 8.
  animator.SetTrigger("BIG_WIN");
  EXPECT_TRUE(animator.IsTriggerSet("BIG_WIN"));
  world.Pass(2);
  EXPECT_FALSE(animator.IsTriggerSet("BIG_WIN"));
  EXPECT_TRUE(window.IsActive());
  EXPECT_EQ(title.Text(), "Big");
  EXPECT_EQ(title.color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(celebration.notes, "3 sound, 8 end, ");
  EXPECT_EQ(window.transform.Position().x, 3);
  window.transform.SetPosition({7, 0, 0});
  world.Step(0.1);
  EXPECT_EQ(window.transform.Position().x, 7) << "what is over holds nothing any more";

  // Hiding the window would end this task, so it tells whether the window was off even for a
  // moment.
  const TaskHandle shining = back.Run([]() static->Task<> { co_await Seconds(9); }());
  animator.SetTrigger("Close");
  // The first of these frames only enters Close, so 0.2 of its 0.3 seconds have passed and the
  // window is still there.
  world.Pass(0.3);
  EXPECT_TRUE(window.IsActive());
  EXPECT_TRUE(shining.IsRunning()) << "what both states show isn't hidden in between";
  // Close doesn't name text or colour, so both went back on entering it.
  EXPECT_EQ(title.Text(), "");
  EXPECT_EQ(title.color, Color());
  world.Pass(0.1);
  EXPECT_FALSE(window.IsActive());
  EXPECT_EQ(animator.CurrentState(), "Hidden");
  animator.SetTrigger("BIG_WIN");
  world.Step(0.1);
  EXPECT_EQ(title.Text(), "Big");
}

TEST_F(AnimatorTest, AStateThatChangesAPartLeavesNothingOfTheWholeBehind) {
  Animator& animator = Animate(R"({"states": [
    {"name": "Lit"},
    {"on": "Dark", "set": {"Window": {"color": "#808080"}}, "curves": {"Window/Title": {"scale": [[0, 3]]}}},
    {"on": "Dawn", "length": 0.3, "next": "Lit", "curves": {
      "Window": {"color.r": [[0, 0.5], [0.3, 1]]}, "Window/Title": {"scale.y": [[0, 2]]}}}]})");
  animator.SetTrigger("Dark");
  world.Pass(0.2);
  // Entering Dawn restores the whole scale and colour before it notes their parts. Otherwise
  // scale.y would be noted as the 3 of Dark and go back to that in Lit.
  animator.SetTrigger("Dawn");
  world.Pass(1);
  EXPECT_EQ(animator.CurrentState(), "Lit");
  EXPECT_EQ(back.color, Color());
  EXPECT_EQ(title.Owner().transform.Scale(), (Vector3{1, 1, 1}));
}

TEST_F(AnimatorTest, ParametersChooseStatesOnEachLayer) {
  Animator& animator = Animate(R"({
    "parameters": {"stars": "Int", "endIn": "Float", "isOpen": "Bool", "Unused": "Trigger"},
    "states": [{"name": "None"}, {"name": "Ten", "when": ["stars == 10"], "calls": [[0, "PlaySound"]]},
               {"name": "Open"},
               {"name": "Late", "on": "Go", "when": ["endIn < 3.5"]}],
    "transitions": [{"from": "Ten", "to": "Open", "when": ["isOpen"]},
                    {"from": "Open", "to": "None", "when": ["!isOpen", "stars != 10"]}],
    "layers": [{"states": [{"name": "Glow_Off"}, {"on": "Glow"}]}]})");
  const auto after = [&] {
    world.Step(0.1);
    return animator.CurrentState();
  };
  animator.SetInteger("stars", 10);
  animator.SetFloat("endIn", 4);
  // Both layers read the same parameters, and Glow is named only in the second.
  animator.SetTrigger("Glow");
  EXPECT_EQ(after(), "Ten");
  EXPECT_EQ(animator.CurrentState(1), "Glow");
  EXPECT_EQ(after(), "Ten");
  EXPECT_EQ(celebration.notes, "1 sound, ") << "it doesn't begin again as long as there are ten";
  animator.SetBool("isOpen", true);
  EXPECT_EQ(after(), "Open");
  // Both must change: at 10 stars the transition to None fails, and the way into Ten would hold
  // from here.
  animator.SetInteger("stars", 3);
  animator.SetBool("isOpen", false);
  EXPECT_EQ(after(), "None");
  // endIn is still 4, so the way isn't taken; Go stays set because a trigger is cleared when its
  // way is taken.
  animator.SetTrigger("Go");
  EXPECT_EQ(after(), "None");
  EXPECT_TRUE(animator.IsTriggerSet("Go"));
  animator.SetFloat("endIn", 3);
  EXPECT_EQ(after(), "Late");
  EXPECT_TRUE(animator.HasParameter("Unused"));
  EXPECT_FALSE(animator.HasParameter("Missing"));

  animator.SetTrigger("Missing");
  animator.Play("Missing");
  EXPECT_EQ(animator.CurrentState(7), "");
  EXPECT_EQ(after(), "Late");
}

TEST_F(AnimatorTest, DeactivatedItReturnsToItsFirstState) {
  Animator& animator = Animate(R"({"parameters": {"isOpen": "Bool"}, "states": [
    {"name": "Closed"}, {"on": "Open", "show": ["Window"]}, {"name": "Wide", "when": ["isOpen"]}]})");
  animator.Play("Open");
  EXPECT_TRUE(window.IsActive());
  animator.SetBool("isOpen", true);
  // Resets the parameters as well, or Wide would follow after the next activation.
  object.SetActive(false);
  EXPECT_EQ(animator.CurrentState(), "Closed");
  object.SetActive(true);
  // Window is hidden by entering Closed on activation, before any frame.
  EXPECT_FALSE(window.IsActive());
  world.Step(0.1);
  EXPECT_EQ(animator.CurrentState(), "Closed") << "it has forgotten its parameters";

  object.SetActive(false);
  // Set after the reset and kept over the activation, so the first frame follows it.
  animator.SetTrigger("Open");
  object.SetActive(true);
  world.Step(0.1);
  EXPECT_EQ(animator.CurrentState(), "Open");
  // The object stays active, so this is no reset.
  animator.SetEnabled(false);
  animator.SetEnabled(true);
  EXPECT_EQ(animator.CurrentState(), "Open");
  animator.Rebind();
  EXPECT_EQ(animator.CurrentState(), "Closed");
}

TEST_F(AnimatorTest, ACallMayFailOrTurnTheAnimatorItself) {
  Animator& animator = Animate(R"({"states": [
    {"name": "Idle"},
    {"on": "Fail", "calls": [[0, "Fail"], [0, "Say", "on"], [0.1, "Missing"], [0.1, "Say", "still"]]},
    {"on": "Jump", "calls": [[0, "Again"], [0, "Say", "lost"]]},
    {"name": "Again", "calls": [[0, "Say", "again"], [0.1, "Hide"], [0.1, "Say", "lost"]]}]})");
  animator.SetTrigger("Fail");
  world.Pass(0.3);
  // The error of the first call doesn't stop the second, and an operation that no component has is
  // passed over silently.
  EXPECT_EQ(celebration.notes, "1 on, 2 still, ");
  EXPECT_EQ(world.TakeErrors(), "No sound\n");
  celebration.notes.clear();
  animator.SetTrigger("Jump");
  world.Pass(0.5);
  // Again is entered in the middle of Jump's calls, so the rest of Jump is dropped. Hide then
  // deactivates the object, which drops the last call and leads back to Idle.
  EXPECT_EQ(celebration.notes, "4 again, ");
  EXPECT_EQ(animator.CurrentState(), "Idle");
}

TEST_F(AnimatorTest, AFloatPosesAndAWeightMixes) {
  Animator& animator = Animate(R"({"parameters": {"value": "Float"},
    "states": [{"name": "Bar", "pose": "value",
                "curves": {"Window": {"fill": [[0, 0], [2, 1]]}, ".": {"count": [[0, 0], [2, 100]]}},
                "steps": {"Window/Title": {"text": [[0, "low"], [1, "high"]]}}}],
    "layers": [{"weight": 0.5, "states": [{"name": "Side", "curves": {"Window": {"position.x": [[0, 4]]}}}]}]})");
  // The animation is 2 seconds long: 0.25 stands for 0.5 seconds, before the step to high at 1,
  // and 9 is cut to 1. The third case goes backwards.
  const std::tuple<float, float, int64_t, std::string> cases[] = {
      {0.25f, 0.25f, 25, "low"}, {0.75f, 0.75f, 75, "high"}, {0.1f, 0.1f, 10, "low"}, {9, 1, 100, "high"}};
  for (const auto& [value, fill, count, text] : cases) {
    animator.SetFloat("value", value);
    world.Step(0.1);
    EXPECT_FLOAT_EQ(back.fill, fill);
    EXPECT_EQ(celebration.count, count);
    EXPECT_EQ(title.Text(), text);
  }
  // Half of the way from 0 to the curve's 4.
  EXPECT_FLOAT_EQ(window.transform.Position().x, 2);
}

TEST_F(AnimatorTest, NoTimeIsLostInLoopsAndBetweenStates) {
  Animate(R"({"states": [
    {"name": "First", "length": 0.25, "next": "Loop"},
    {"name": "Loop", "length": 0.5, "loop": true, "calls": [[0, "PlaySound"], [0.25, "OnAnimationEnd"]]}]})");
  world.Pass(1.2);
  // First is over at 0.25 but seen at 0.3, so Loop begins at 0.05. Its call at 0.25 therefore
  // comes at 0.5 and not at 0.6, and the next round begins at 0.75, seen at 0.8.
  EXPECT_EQ(celebration.notes, "3 sound, 5 end, 8 sound, 10 end, ");
}

TEST_F(AnimatorTest, AWrongNameIsToldWhenTheFileIsRead) {
  const std::pair<std::string, std::string> cases[] = {
      {R"({"states": [{"name": "A", "next": "B"}]})", "There is no state \"B\""},
      {R"({"states": [{"name": "A", "when": ["stars > 1"]}]})", "There is no parameter \"stars\""},
      {R"({"states": []})", "There must be a state to begin with"},
  };
  for (const auto& [text, error] : cases) {
    world.assets.Mount("", std::make_unique<TestContent>(TestContent::Files{{"animators/win.json", text}}));
    try {
      world.assets.Find<AnimatorStates>("win");
      ADD_FAILURE() << text;
    } catch (const std::exception& caught) {
      EXPECT_EQ(caught.what(), "Animator win: " + error);
    }
  }
}

TEST_F(AnimatorTest, WhatIsMissingOnTheObjectIsReportedAndTheRestPlays) {
  Animator& animator = Animate(R"({"states": [
    {"name": "A"},
    {"on": "B", "set": {"Gone": {"text": "?"}, ".": {"colour": 1}}, "calls": [[0, "PlaySound"]]}]})");
  animator.SetTrigger("B");
  world.Step(0.1);
  // The paths are in a sorted map, so "." comes before "Gone".
  EXPECT_EQ(world.TakeErrors(),
            "win has no colour that could be animated\nAnimated, but missing: win/Gone\n");
  EXPECT_EQ(celebration.notes, "1 sound, ");
}

TEST_F(AnimatorTest, AWireframeHasNoStates) {
  auto& animator = dynamic_cast<Animator&>(MakeWireframe(TypeOf<Animator>(), object));
  // Without states there is no machine, so the trigger is dropped and the name is empty.
  animator.SetTrigger("Open");
  world.Step(0.1);
  EXPECT_EQ(animator.CurrentState(), "");
}

TEST_F(AnimatorTest, AClipPlaysOnItsOwn) {
  world.assets.Mount(
      "",
      std::make_unique<TestContent>(TestContent::Files{
          {"animations/drop.json",
           R"({"curves": {"Window": {"position.y": [[0, 5], [0.5, 0]]}}, "calls": [[0.5, "PlaySound"]]})"}}));
  ClipPlayer& player =
      object.Add<ClipPlayer>([&](ClipPlayer& made) { made.clip = world.assets.Find<AnimationClip>("drop"); });
  EXPECT_FLOAT_EQ(player.Length(), 0.5f);
  player.ShowStart();
  EXPECT_EQ(window.transform.Position().y, 5);
  EXPECT_FALSE(player.IsPlaying());
  player.Play();
  world.Pass(0.3);
  // 0.3 of 0.5 seconds are 60 percent of the way from 5 to 0.
  EXPECT_NEAR(window.transform.Position().y, 2, 0.001);
  EXPECT_TRUE(player.IsPlaying());
  world.Pass(0.3);
  EXPECT_EQ(window.transform.Position().y, 0);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(celebration.notes, "5 sound, ");
  player.Play();
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_FALSE(player.IsPlaying());
}

}  // namespace
}  // namespace engine
