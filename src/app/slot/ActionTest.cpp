/*
 * Pins down how actions behave when they are played, asked, stopped or broken, alone and inside
 * sequences and groups. InProgress is more than a question: it is what makes a sequence start its
 * next member and raise OnComplete, so the number and place of those calls matter in these tests.
 * Members write words into a shared log, whose order shows what ran when, and time moves through
 * the world's Step and Pass.
 */
#include <gtest/gtest.h>

#include "ActionExtension.h"
#include "Actions.h"
#include "SpinAnimationAtOnce.h"
#include "SpinAnimationInARow.h"
#include "engine/TestWorld.h"

namespace app {
namespace {

using engine::Ref;
using engine::Seconds;
using engine::Task;
using Action = std::shared_ptr<IAction>;
using Actions = std::vector<Action>;

class Host : public engine::Component {
 public:
  DESCRIBE(Host, (Component))
};

struct ActionTest : testing::Test {
  // Declared first, because the object and the host below are references into it.
  engine::TestWorld world;
  engine::SceneObject& object = world.Root().AddChild("host");
  Host& host = object.Add<Host>();
  std::string log;

  Action Say(std::string text) {
    return std::make_shared<AnonymousAction>([this, text] { log += text + " "; });
  }
  Action SayAfter(double seconds, std::string text) {
    return std::make_shared<DelayedAction>([this, text] { log += text + " "; }, seconds, &host);
  }
  Action Fail() {
    return std::make_shared<AnonymousAction>([] { throw std::runtime_error("broken"); });
  }
};

TEST_F(ActionTest, SequenceStartsOneMemberAQuestion) {
  SpinAnimationInARow sequence({Say("1"), Say("2"), Say("3")});
  const auto complete = sequence.OnComplete.Connect([this] { log += "complete "; });
  EXPECT_FALSE(sequence.InProgress());
  sequence.Play();
  EXPECT_EQ(log, "1 ");
  // Each member is done as soon as it is played, yet a question starts just one: this one starts
  // "2", the next one "3", and the third finds nothing left.
  EXPECT_TRUE(sequence.InProgress());
  EXPECT_TRUE(sequence.InProgress());
  EXPECT_EQ(log, "1 2 3 ");
  EXPECT_FALSE(sequence.InProgress());
  // Asking after the end doesn't raise OnComplete a second time.
  EXPECT_FALSE(sequence.InProgress());
  EXPECT_EQ(log, "1 2 3 complete ");
  // The members are used up by now, so this Play completes at once and repeats none of them.
  sequence.Play();
  EXPECT_EQ(log, "1 2 3 complete complete ");
}

TEST_F(ActionTest, ClearedSequenceLetsItsPlayingMemberGoOn) {
  SpinAnimationInARow sequence({SayAfter(0.1, "a"), Say("b")});
  sequence.Play();
  // Drops "b", which hasn't begun, but doesn't stop "a", whose delay is running.
  sequence.Clear();
  world.Step(0.1);
  EXPECT_FALSE(sequence.InProgress());
  EXPECT_EQ(log, "a ");
}

// A sequence moves on only when it is asked, and a group asks no further than its first busy member.
TEST_F(ActionTest, SecondSequenceOfAGroupWaitsForTheFirst) {
  const auto first = std::make_shared<SpinAnimationInARow>(Actions{SayAfter(1, "long")});
  const auto second =
      std::make_shared<SpinAnimationInARow>(Actions{SayAfter(0.1, "short"), SayAfter(0.1, "next")});
  SpinAnimationAtOnce group(Actions{first, second});
  const auto complete = group.OnComplete.Connect([this] { log += "complete "; });
  group.Play();
  // Up to 0.9 seconds the first sequence is busy and the group asks no further. "short" is over
  // after 0.1 seconds, but "next" can't start, as nobody asks the second sequence.
  for (int i = 0; i < 9; ++i) {
    world.Step(0.1);
    EXPECT_TRUE(group.InProgress());
  }
  EXPECT_EQ(log, "short ");
  // The tenth step ends "long", and the question after it reaches the second sequence and starts
  // "next". The eleventh step ends that one, and the group completes.
  for (int i = 0; i < 2; ++i) {
    world.Step(0.1);
    group.InProgress();
  }
  EXPECT_FALSE(group.InProgress());
  EXPECT_EQ(log, "short long next complete ");
}

// As does one who asks the machine for its state: nothing moves on in the middle of a start.
TEST_F(ActionTest, MembersMayAskAboutThemselves) {
  // Holds the composite by reference: it owns this action, so a shared pointer back to it would
  // keep both alive for good.
  const auto ask = [this](auto& composite) {
    return std::make_shared<AnonymousAction>([this, &composite] {
      log += composite.InProgress() ? "busy " : "idle ";
      log += "asked ";
    });
  };
  SpinAnimationInARow sequence;
  sequence.AppendAction(ask(sequence));
  sequence.AppendAction(Say("next"));
  // The member asks its own sequence while it is being started. It hears "busy", and "next" isn't
  // started by that question but by the first one after Play.
  sequence.Play();
  EXPECT_EQ(std::exchange(log, ""), "busy asked ");
  EXPECT_TRUE(sequence.InProgress());
  EXPECT_FALSE(sequence.InProgress());

  SpinAnimationAtOnce group;
  group.Add(ask(group));
  group.Add(SayAfter(0.2, "slow"));
  group.Play();
  EXPECT_TRUE(group.InProgress());
  world.Pass(0.3);
  EXPECT_FALSE(group.InProgress());
  // Begins with "next" because the log was emptied before the sequence went on.
  EXPECT_EQ(log, "next busy asked slow ");
}

TEST_F(ActionTest, SmallActions) {
  const auto call = Say("x");
  call->Play();
  // An anonymous action can be played once.
  EXPECT_THROW(call->Play(), framework::InvalidOperationError);

  EmptyAnimation pause(0.3);
  pause.Play();
  // Asked at 0, 0.1 and 0.2 seconds it is busy; after the third step the 0.3 seconds are over.
  for (int i = 0; i < 3; ++i) {
    EXPECT_TRUE(pause.InProgress());
    world.Step(0.1);
  }
  EXPECT_FALSE(pause.InProgress());

  auto& shown = world.Root().AddChild("shown");
  shown.SetActive(false);
  const auto show = std::make_shared<EnableGameObject>(&shown, 0.1, 0.2, &host);
  show->Play();
  std::string active;
  // Looks at 0, 0.1, 0.2 and 0.3 seconds: hidden for the delay of 0.1, shown for 0.2, then hidden
  // again.
  for (int i = 0; i < 4; ++i) {
    active += shown.IsActive() ? "on " : "off ";
    world.Step(0.1);
  }
  EXPECT_EQ(active, "off on on off ");
  EXPECT_FALSE(show->InProgress());
}

class Blink : public StoppableAction {
 public:
  Blink(Ref<engine::Component> host, double seconds) : StoppableAction(std::move(host)), _seconds(seconds) {}
  int count = 0;

 private:
  Task<> Process() override {
    ++count;
    if (_seconds > 0) co_await Seconds(_seconds);
    CompleteAction();
    // The task must not get past this wait once CompleteAction was called. Tests let more than a
    // second pass after the end, so that a task that goes on is caught.
    co_await Seconds(1);
    ADD_FAILURE() << "goes on after its end";
  }
  double _seconds;
};

TEST_F(ActionTest, StoppableActionPlaysAgainAfterEachEnd) {
  const auto blink = std::make_shared<Blink>(&host, 1);
  EXPECT_THROW(blink->Stop(), framework::InvalidOperationError);
  blink->Play();
  EXPECT_THROW(blink->Play(), framework::InvalidOperationError);
  blink->Stop();
  EXPECT_FALSE(blink->InProgress());
  blink->Play();
  world.Pass(3);
  EXPECT_FALSE(blink->InProgress());
  blink->Play();
  // Three starts count; the Play that threw while the action was running didn't reach Process.
  EXPECT_EQ(blink->count, 3);
  object.SetActive(false);
  EXPECT_FALSE(blink->InProgress()) << "a task that lost its component must not block the queue";
  // Accepted although the action no longer counts as running, unlike the Stop before the first
  // Play, which throws.
  blink->Stop();
  EXPECT_THROW(blink->Play(), framework::ArgumentError);
  object.SetActive(true);
  // A disabled component refuses a start just as an inactive object does.
  host.SetEnabled(false);
  EXPECT_THROW(blink->Play(), framework::ArgumentError);

  host.SetEnabled(true);
  const auto flash = std::make_shared<Blink>(&host, 0);
  // Without a wait the action completes inside Play itself.
  flash->Play();
  EXPECT_FALSE(flash->InProgress());
  world.Pass(2);
}

class Unsure : public IAction {
 public:
  void Play() override {}
  bool InProgress() override { throw std::runtime_error("unsure"); }
};

// Whatever fails is reported and counts as done; what comes after it plays.
TEST_F(ActionTest, FailuresBlockNothing) {
  const auto failingTask = std::make_shared<CoroutineAction>(
      []() -> Task<> {
        // The coroutine captures nothing, so it doesn't depend on a lambda that is gone when it
        // resumes.
        return []() static->Task<> {
          co_await engine::NextFrame();
          throw std::runtime_error("task broken");
        }
        ();
      },
      &host);
  const auto inner = std::make_shared<SpinAnimationInARow>(Actions{Say("1"), Fail(), Say("2")});
  const auto group =
      std::make_shared<SpinAnimationAtOnce>(Actions{std::make_shared<Unsure>(), SayAfter(0.3, "3")});
  SpinAnimationInARow all({inner, std::make_shared<Unsure>(), failingTask, group, Say("4")});
  all.Play();
  // The limit of 20 steps makes a blocked sequence fail the test instead of hanging it.
  for (int i = 0; i < 20 && all.InProgress(); ++i) world.Step(0.1);
  EXPECT_FALSE(all.InProgress());
  EXPECT_EQ(log, "1 2 3 4 ");
  // "unsure" comes once from the sequence and once from the group. The group is asked repeatedly
  // while "3" is pending, so a member that failed is not asked again.
  EXPECT_EQ(world.TakeErrors(), "broken\nunsure\ntask broken\nunsure\n");
}

TEST_F(ActionTest, TasksWaitForActions) {
  struct Waiting {
    static Task<> Run(ActionTest* test, Action held, Ref<IAction> none) {
      co_await ActionExtension::PlayAndWaitForCompletion(held);
      test->log += "done ";
      // Without an action the wait doesn't end in Begin but when it is next asked, so the text
      // below needs one more step.
      co_await ActionExtension::PlayAndWaitForCompletionSafe(none);
      test->log += "next frame ";
    }
  };
  host.Run(Waiting::Run(this, SayAfter(0.2, "played"), nullptr));
  world.Pass(0.3);
  EXPECT_EQ(log, "played done ");
  world.Step(0.1);
  EXPECT_EQ(log, "played done next frame ");
  // Thrown by the call itself, before there is anything to await.
  EXPECT_THROW((void)ActionExtension::WaitForCompletion(Action()), framework::ArgumentNullError);
}

}  // namespace
}  // namespace app
