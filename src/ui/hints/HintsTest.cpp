/*
 * Checks the order in which HintsManager shows hints, and how real hints open and close. TestHint
 * stands for a hint whose state is a plain flag: the action given to the manager sets it and logs
 * the name, Stop clears it. Waiting hints need a frame to get their turn, so the tests let the
 * world's time pass before they read the log.
 */
#include "BetHint.h"
#include "DescriptionHint.h"
#include "HintsManager.h"
#include "engine/TestWorld.h"
#include "engine/touch/Touches.h"
#include "framework/values/Errors.h"
#include "ui/spare/SwitchedHints.h"

namespace ui {
namespace {

using namespace engine;

// Shows until Stop is called, since no time limit ends it. Its default priority of 0 means that it
// doesn't wait.
struct TestHint : Component, IHintView {
  HintGroup Group() const override { return group; }
  uint32_t HintPriority() const override { return priority; }
  void Stop() override { isShown = false; }
  bool InProgress() override { return isShown; }

  HintGroup group = HintGroup::Default;
  uint32_t priority = 0;
  bool isShown = false;
};

struct HintsTest : testing::Test {
  TestWorld world;
  std::string log;

  // Makes a hint on an object of its own and asks for it; the other Ask repeats the request for
  // one that exists.
  TestHint& Ask(std::string name, uint32_t priority, HintGroup group = HintGroup::Default) {
    TestHint& hint = world.scenes.Active().AddChild(name).Add<TestHint>();
    hint.group = group;
    hint.priority = priority;
    Ask(hint);
    return hint;
  }
  void Ask(TestHint& hint) {
    HintsManager::Current().ShowHint(&hint, [this, &hint] {
      hint.isShown = true;
      log += hint.Owner().name + " ";
    });
  }
};

TEST_F(HintsTest, TheMostImportantComesFirstAndTheOthersWait) {
  TestHint& late = Ask("late", 5);
  TestHint& soon = Ask("soon", 3);
  // Asked for twice, soon still appears once in the log.
  Ask(soon);
  // Another group has its own queue, so this one shows beside soon although its priority is 5.
  Ask("elsewhere", 5, HintGroup::BetHint);
  EXPECT_EQ(log, "");
  world.Pass(0.5);
  EXPECT_EQ(log, "soon elsewhere ");
  soon.Stop();
  world.Pass(0.5);
  EXPECT_EQ(log, "soon elsewhere late ");

  // Priority 0 acts within the call: late is stopped before any frame has passed.
  TestHint& now = Ask("now", 0);
  EXPECT_FALSE(late.isShown);
  // This one doesn't stop now, whose priority is 0 too, so both are open.
  Ask("also-now", 0);
  EXPECT_TRUE(now.isShown);
  EXPECT_EQ(log, "soon elsewhere late now also-now ");
}

TEST_F(HintsTest, TheNextOneWaitsForWhatShowsAlone) {
  TestHint& card = Ask("card", 1);
  Ask("advice", 9);
  world.Pass(0.5);
  TestHint& quest = world.scenes.Active().AddChild("quest").Add<TestHint>();
  const auto show = [&] {
    quest.isShown = true;
    log += "quest ";
  };
  HintsManager::Current().ShowNext(&quest, show);
  // Forget takes the quest off the list, and the second ShowNext puts it back in front of advice.
  HintsManager::Current().Forget(&quest);
  HintsManager::Current().ShowNext(&quest, show);
  world.Pass(0.5);
  EXPECT_EQ(log, "card ");
  card.Stop();
  world.Pass(0.5);
  EXPECT_EQ(log, "card quest ");

  quest.Stop();
  world.Pass(0.5);
  // By now advice shows, so the quest waits. Ask then brings it with priority 0, which stops
  // advice and takes the waiting entry away, so the quest is logged just once more.
  HintsManager::Current().ShowNext(&quest, show);
  Ask(quest);
  EXPECT_EQ(log, "card quest advice quest ") << "who asks for it doesn't wait";
}

TEST_F(HintsTest, OneThatHasJustClosedComesAgain) {
  TestHint& hint = Ask("again", 1);
  world.Pass(0.5);
  hint.Stop();
  // No frame has passed, so the hint is still the queue's current one. It is no longer in
  // progress, though, and can therefore be queued again.
  EXPECT_FALSE(HintsManager::Current().Has(&hint));
  Ask(hint);
  world.Pass(0.5);
  EXPECT_EQ(log, "again again ");
}

TEST_F(HintsTest, NoneIsCarriedIntoAnotherScene) {
  world.scenes.sources.push_back([](std::string_view) { return [](SceneObject&) {}; });
  Ask("first", 1);
  world.Pass(0.2);
  // It still waits behind first when the scene is replaced, and goes with the cleared queues.
  Ask("second", 1);
  world.scenes.Load("next");
  world.Pass(0.5);
  EXPECT_EQ(log, "first ");
}

TEST_F(HintsTest, AnExplanationGoesWithTheNextTouch) {
  SceneObject& bubble = world.scenes.Active().AddChild("Bubble");
  auto& hint = world.scenes.Active().AddChild("Hint").Add<DescriptionHint>([&](DescriptionHint& added) {
    added.key = "What this is";
    added.messageLabel = &bubble.Add<TextMesh>();
    added.transformToAnimate = &bubble;
    // Far longer than the test lasts, so it is the press that closes the hint and not the time.
    added.popupShowDuration = 100;
  });
  hint.Init();
  EXPECT_FALSE(bubble.IsActive());
  hint.Show();
  world.Pass(2);
  EXPECT_TRUE(bubble.IsActive());
  EXPECT_TRUE(hint.messageLabel->Text().contains("What this is"));
  Touches::Press(Touches::mouse, {10, 10});
  world.Pass(2);
  EXPECT_FALSE(bubble.IsActive());
  // Play is private in the hint, but can be reached through its base.
  EXPECT_THROW(static_cast<BasePopup&>(hint).Play(), framework::InvalidOperationError);
}

TEST_F(HintsTest, ASwitchedHintGoesOffByItself) {
  auto& hint = world.scenes.Active().AddChild("Hint").Add<SimpleOnOffHint>();
  hint.Owner().SetActive(false);
  hint.ToggleHint();
  EXPECT_TRUE(hint.Owner().IsActive());
  // Still on after 1.5 seconds, off by 2.5.
  world.Pass(1.5);
  EXPECT_TRUE(hint.InProgress());
  world.Pass(1);
  EXPECT_FALSE(hint.Owner().IsActive());
  world.Step(0.1);
  hint.ToggleHint();
  // Keeps the hint from going off with time: it is on 5 seconds later, until it is toggled.
  hint.StayOpened();
  world.Pass(5);
  EXPECT_TRUE(hint.Owner().IsActive());
  hint.ToggleHint();
  EXPECT_FALSE(hint.Owner().IsActive());
}

TEST_F(HintsTest, AHintInAHiddenPlaceHoldsUpNoOther) {
  SceneObject& place = world.scenes.Active().AddChild("Place");
  auto& hint = place.AddChild("Hint").Add<SimpleOnOffHint>();
  hint.Owner().SetActive(false);
  // The hint is toggled under an inactive parent, and next must still get its turn.
  place.SetActive(false);
  hint.ToggleHint();
  Ask("next", 1);
  world.Pass(0.5);
  EXPECT_EQ(log, "next ");
}

}  // namespace
}  // namespace ui
