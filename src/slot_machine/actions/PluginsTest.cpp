/*
 * Tries plug-ins and helper functions one at a time on a test machine whose icons the fixture has
 * set. Where actions have to play, a test queues them with Play, lets time pass in portions and
 * compares the log or the list of moving icons after each portion. The lengths of these portions
 * are therefore part of what is checked.
 */
#include <gtest/gtest.h>

#include "EventHandlers.h"
#include "NotificationsParserAggregator.h"
#include "SendRequestSpinParser.h"
#include "SpinActionsParserAggregator.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "app/slot/ExtraSpinActionsContextExtension.h"
#include "app/slot/ExtraSpinActionsParser.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/TestWorld.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {
namespace {
using app::SpinInfo;
using framework::JsonObject;

// Says each element of the spin's "words".
class Speaker : public app::ExtraSpinActionsParser {
 public:
  bool inARow = true;
  std::string* log = nullptr;
  DESCRIBE(Speaker, (ExtraSpinActionsParser), inARow)

 protected:
  std::string ExtraFieldName() const override { return "words"; }
  bool InARow() const override { return inARow; }
  std::shared_ptr<app::IAction> Parse(const JsonObject& data, const SpinInfo&) override {
    // Each word has a delay of 0.1 seconds, by which the tests tell words that follow one another
    // from words that come together.
    return std::make_shared<app::DelayedAction>(
        [this, word = data.GetString("word")] { *log += Owner().name + ":" + word + " "; }, 0.1, this);
  }
};

struct News : app::INotificationsContainer {
  explicit News(std::string_view text) : array(framework::Json::Parse(text)->AsArray()) {}
  framework::JsonArray Notifications() const override { return array; }
  framework::JsonArray array;
};

struct PluginsTest : testing::Test {
  engine::TestWorld world;
  TestMachine& machine = TestMachine::Make(world);
  std::string log;

  PluginsTest() {
    world.Pass(0.5);
    // Five reels of three icons, addressed as {reel, row} from 0: {0, 1} and {2, 1} are the two
    // icons 100, and {2, 0} is the icon 6.
    machine.CurrentReels()->SetupState(
        {{0, 0, 0, 0, 0}, {{1, 100, 2}, {3, 4, 5}, {6, 100, 7}, {8, 200, 9}, {1, 1, 1}}});
  }

  Speaker& AddSpeaker(const std::string& name, bool inARow) {
    return world.Root().AddChild(name).Add<Speaker>([&](Speaker& speaker) {
      speaker.inARow = inARow;
      speaker.log = &log;
    });
  }
  // Of the icons that move, reel by reel.
  std::vector<int> Moving() const {
    std::vector<int> ids;
    for (const auto& icon : machine.GetItems([](const auto&) { return true; }))
      if (ReelItemExtension::IsAnimationInProgress(*icon)) ids.push_back(icon->ItemId());
    return ids;
  }
  void Play(std::shared_ptr<app::IAction> action, double seconds) {
    machine.Enqueue(std::move(action));
    world.Pass(seconds);
  }
};

TEST_F(PluginsTest, AggregatorPlaysItsPluginsAsOneBlock) {
  auto& aggregator = world.Root().AddChild("block").Add<SpinActionsParserAggregator>();
  aggregator.handlers = {&AddSpeaker("a", true), &AddSpeaker("b", false)};
  const auto spin = std::make_shared<app::SlotSpinResult>();
  app::SpinAnimationInARow actions;
  // The spin has no words yet, so both handlers decline, and the block with them.
  EXPECT_FALSE(aggregator.TryParse({&machine, spin, nullptr}, actions));
  spin->extra = JsonObject(R"({"words": [{"word": "1"}, {"word": "2"}]})");

  machine.spinStageActions = {&aggregator};
  Play(EventHandlers(&machine, machine.spinStageActions, machine).GetExtraAction(spin, nullptr), 0.2);
  EXPECT_EQ(log, "a:1 ");
  world.Pass(0.2);
  EXPECT_EQ(log, "a:1 a:2 ");
  world.Pass(0.2);
  // While a says its words one by one, b has inARow off and says both within one portion of time.
  // It starts only after a has finished.
  EXPECT_EQ(log, "a:1 a:2 b:1 b:2 ");
}

TEST_F(PluginsTest, IconsOfACategoryMoveAtOnce) {
  Play(app::AnimateIcons::AnimateIconsCategory(&machine, &machine, 105), 0.1);
  EXPECT_EQ(Moving(), (std::vector{100, 100}));
  machine.GetItem({0, 1})->GetAnimation()->Stop();
  // One icon that stops isn't enough: the action lasts until the second 100 is done too. Switching
  // that one off halfway counts as done, or the machine would stay busy.
  EXPECT_TRUE(machine.IsBusy());
  machine.GetItem({2, 1})->GameObject().SetActive(false);  // in the middle of the animation
  world.Pass(0.3);
  EXPECT_FALSE(machine.IsBusy());
}

TEST_F(PluginsTest, ShortWaysToAppend) {
  using namespace app::ExtraSpinActionsContextExtension;
  const auto say = [this](std::string word) { return [this, word] { log += word + " "; }; };
  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  // AppendSerial and AppendParallel return a nested block that is one step of the outer row. The
  // order is thus the first word, the wait, the icon and the second word.
  AppendAction(AppendSerial(*actions), say("1"));
  AppendWaitForSeconds(*actions, &machine, 0.3);
  AppendAnimateIcon(AppendParallel(*actions), &machine, &machine, {2, 0});
  AppendAction(*actions, say("2"));
  EXPECT_THROW(AppendWaitForSeconds(*actions, nullptr, 1), framework::ArgumentNullError);
  Play(actions, 0.3);
  EXPECT_EQ(log, "1 ");
  world.Pass(0.5);
  EXPECT_EQ(Moving(), std::vector{6});
  world.Pass(3);
  EXPECT_EQ(log, "1 2 ");
}

TEST_F(PluginsTest, ServerAsksForDataToBeLoadedAnew) {
  auto& parser = world.Root().AddChild("parser").Add<SendRequestSpinParser>();
  auto& aggregator = world.Root().AddChild("block").Add<NotificationsParserAggregator>();
  aggregator.handlers = {&parser};
  SendRequestSpinParser::OnCommand("purchase.configuration", [this] { log += "purchases "; });

  // A notification without a list of commands and one of another type give no actions, and so null
  // instead of a row.
  EXPECT_EQ(aggregator.TryParse(News(R"([{"type": "commands"}, {"type": "levelUp"}])"), &machine), nullptr);
  Play(aggregator.TryParse(News(R"([{"type": "commands", "commands": ["unknown", "purchase.configuration"]},
                                    {"type": "commands", "commands": ["purchase.configuration"]}])"),
                           &machine),
       0.1);
  // The unknown command is first in the row and uses up a turn, though nothing is called for it.
  EXPECT_EQ(log, "") << "each has its turn";
  world.Pass(1);
  EXPECT_EQ(log, "purchases purchases ");
}

TEST_F(PluginsTest, NotificationsOfOneTypePlayInARow) {
  using namespace app::NotificationsContainerExtensions;
  const News news(R"([{"type": "win", "n": 1}, {"type": "other"}, {"n": 2}, {"type": "win", "n": 3}])");
  const auto action = std::make_shared<app::EmptyAnimation>(0);
  const auto build = [&](int accepted) {
    return BuildSequentialHandler(&news, "win", [&](const JsonObject& notification) {
      return notification.GetInt("n") <= accepted ? action : nullptr;
    });
  };
  // With 0 accepted nothing is left. With 1 the only action comes back as it is, with no row
  // around it. With 3 the first and the last notification match, and their actions are put in a
  // row.
  EXPECT_EQ(build(0), nullptr);
  EXPECT_EQ(build(1), action);
  EXPECT_TRUE(dynamic_cast<app::SpinAnimationInARow*>(build(3).get()));
  EXPECT_THROW(ParseNotificationHandlers(&news, "", [](const auto&) { return nullptr; }),
               framework::ArgumentError);
}

TEST_F(PluginsTest, QueueDoesNotWaitForAStartedTask) {
  struct Work {
    // Static, with its data as a parameter: a coroutine keeps its parameters for as long as it
    // lives, while a lambda's captures would go with the lambda object.
    static engine::Task<> Run(std::string* log) {
      *log += "start ";
      co_await engine::Seconds(1);
      *log += "end ";
    }
  };
  const ActionQueue queue(machine);
  queue.Enqueue(Work::Run(&log));
  queue.Enqueue([this] { log += "next "; });
  world.Pass(0.2);
  EXPECT_EQ(log, "start next ");
  world.Pass(1);
  EXPECT_EQ(log, "start next end ");
}

}  // namespace
}  // namespace slot_machine
