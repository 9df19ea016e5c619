/*
 * Runs the celebration in a simulated world with a hand-made animator, and compares the words and
 * numbers that appear, their timing and their sound. Start asks for an action and plays it; Watch
 * steps the world until the action is over and notes what was counted at each change of state. The
 * cases cover undisturbed wins, touches at different moments, an animator that reports nothing and
 * an overlay that is switched off.
 */
#include "SpinWinEmotion.h"
#include "engine/TestWorld.h"
#include "engine/picture/TextMesh.h"

namespace slot_machine {
namespace {

// An overlay whose intro takes a second, for a bet of 10 coins.
struct SpinWinEmotionTest : testing::Test {
  engine::TestWorld world;
  engine::AnimatorStates states;
  // MakeEmotion uses world and states, so this has to be declared after them.
  SpinWinEmotion& emotion = MakeEmotion();
  std::shared_ptr<app::IAction> action;

  SpinWinEmotion& MakeEmotion() {
    // State 0 has no trigger and is where the animator rests. The triggers follow from 1, so 1 is
    // BIG_WIN and 3 is EPIC_WIN.
    states.states.resize(1);
    for (const char* trigger : {"BIG_WIN", "HUGE_WIN", "EPIC_WIN", "Close"})
      states.states.emplace_back().on = trigger;
    states.states[1].calls.emplace_back(1.f, "OnAnimationEnd");
    states.states[3].calls.emplace_back(0.f, "PlaySound");
    auto& object = world.scenes.Active().AddChild("Overlay");
    auto& label = object.AddChild("Number");
    label.Add<engine::TextMesh>();
    // OnCreate throws without a label, so the fields are filled in this callback.
    return object.Add<SpinWinEmotion>([&](SpinWinEmotion& added) {
      added.rewardLabel = &label.Add<ui::TextRunner>();
      added.animator = &object.Add<engine::Animator>([&](auto& animator) { animator.states = &states; });
    });
  }
  void Start(int64_t reward) {
    action = emotion.TryShowEmotion(reward, 10, ISpinWinOffers::Reason::BigWin, nullptr);
    if (action) action->Play();
  }
  std::string Shown() const { return emotion.animator->CurrentState() + " " + emotion.rewardLabel->Value(); }
  // What has been counted when the next word comes.
  std::string Watch() {
    std::string seen, counted = emotion.rewardLabel->Value(), state = emotion.animator->CurrentState();
    for (; action && action->InProgress(); world.Step(0.1)) {
      if (emotion.animator->CurrentState() != state) {
        state = emotion.animator->CurrentState();
        seen += counted + " " + state + " ";
      }
      // Read after the check for a new state, so that a change is noted with the number from the
      // step before it.
      counted = emotion.rewardLabel->Value();
    }
    return seen;
  }
};

// For 250 the times add up to 0.5 before the word, 1 for the intro, 3 + 2.5 + 3 for the tiers, 1
// for the last look and 0.8 to close: 11.8 seconds. For 100 the huge word has nothing to count and
// stands for 1.5, which gives 7.8.
TEST_F(SpinWinEmotionTest, LargeWinsGrowOutOfSmallerOnes) {
  const struct {
    int64_t reward;
    const char* seen;
    double seconds;
  } cases[] = {{49, "", 0},
               {50, "0 BIG_WIN 50 Close ", 6.5},
               {100, "0 BIG_WIN 100 HUGE_WIN 100 Close ", 8},
               {120, "0 BIG_WIN 100 HUGE_WIN 120 Close ", 9},
               {250, "0 BIG_WIN 100 HUGE_WIN 200 EPIC_WIN 250 Close ", 12}};
  for (const auto& [reward, seen, seconds] : cases) {
    SCOPED_TRACE(reward);
    const double start = world.Now().game;
    Start(reward);
    EXPECT_EQ(Watch(), seen);
    EXPECT_NEAR(world.Now().game - start, seconds, 1);
  }
}

TEST_F(SpinWinEmotionTest, ATouchShowsTheWholeWinAndSoonTheSlot) {
  EXPECT_FALSE(emotion.TrySkip());
  const struct {
    double touchedAfter;
    const char* shown;
  } cases[] = {{0.2, "EPIC_WIN 250"},  // before the first word
               {1, "EPIC_WIN 250"},    // before the count
               {3, "EPIC_WIN 250"},
               {10, "Close 250"},  // the last word stands already
               {11, "Close 250"}};
  // The epic word comes after about 7 seconds (0.5 + 1 + 3 + 2.5). Touches before that call it,
  // and later ones lead straight to Close.
  for (const auto& [touchedAfter, shown] : cases) {
    SCOPED_TRACE(touchedAfter);
    Start(250);
    world.Pass(touchedAfter);
    const double touched = world.Now().game;
    EXPECT_TRUE(emotion.TrySkip());
    // The second touch must not disturb the first.
    emotion.Skip();
    world.Step(0.01);
    EXPECT_EQ(Shown(), shown);
    Watch();
    // The longest way out is 0.4 for the word to strike and 0.8 to close, 1.2 seconds together.
    EXPECT_LT(world.Now().game - touched, 1.5);
    EXPECT_FALSE(emotion.TrySkip());
  }
}

TEST_F(SpinWinEmotionTest, TheWordThatATouchCallsIsHeardNoLongerThanItIsSeen) {
  auto& player = ui::AudioPlayer::Create({});
  engine::AudioClip fanfare("fanfare", std::vector<int16_t>(5 * 44100));
  auto& sounds = emotion.Owner().Add<SlotEmotionsAudioController>();
  sounds.epicWin = &fanfare;
  emotion.Init(&sounds);
  Start(250);
  // The big win is being counted by now, so the touch calls the epic word and its fanfare.
  world.Pass(2);
  emotion.Skip();
  // Still within the 0.4 seconds that the word is given before Close.
  world.Pass(0.3);
  EXPECT_TRUE(player.IsPlaying(ui::Channels::Emotion));
  Watch();
  world.Pass(0.2);
  EXPECT_FALSE(player.IsPlaying(ui::Channels::Emotion));
}

TEST_F(SpinWinEmotionTest, AnAnimatorThatTellsNothingDoesntHoldTheSlot) {
  // Now nothing calls OnAnimationEnd, so the wait for the intro has to end by its own limit.
  states.states[1].calls.clear();
  Start(60);
  world.Pass(40);
  EXPECT_FALSE(action->InProgress());
  EXPECT_EQ(emotion.rewardLabel->Value(), "60");
}

TEST_F(SpinWinEmotionTest, NobodyWaitsForOneThatWasBrokenOff) {
  Start(250);
  // In the middle of the big count, with most of the celebration still to come.
  world.Pass(4);
  EXPECT_TRUE(emotion.InProgress());
  emotion.Owner().SetActive(false);
  world.Pass(0.2);
  EXPECT_FALSE(emotion.InProgress());
  EXPECT_FALSE(action->InProgress());
}

}  // namespace
}  // namespace slot_machine
