/*
 * Sends test commands to the server to restart missions, lengthen the doubled hourly bonus or move
 * the daily wheel on. The menu items share one way of sending: the reply is logged, and on success
 * the feature's presenter asks for its configuration again, which brings the change into the game.
 * The wheel's button sends its command without any of this.
 */
#include "app/services/Projects.h"
#include "debug/TestScenes.h"
#include "debug/TestersMenu.h"
#include "events/missions/MissionsPresenter.h"
#include "framework/log/Log.h"
#include "lobby/gifts/TimeBonusPresenter.h"

namespace debug {

using namespace engine;
using namespace framework;
namespace Log = framework::Log;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

namespace {

// Sends a tester's command, and then lets the feature ask what has come of it.
template <class Presenter>
std::function<void()> Send(const std::string& command, const JsonObject& arguments, const std::string& name) {
  // Everything is captured by copy, because the function runs when the item is chosen, after this
  // call and its arguments are gone.
  return [=] {
    const auto succeed = [name](const JsonObject& reply) {
      Log::Trace("{0} - OK:{1}", name, reply.ToString());
      // The reply itself isn't applied, just logged; the feature learns its new state from this
      // request. After a failure it isn't asked, and keeps what it has.
      app::PresenterOf<Presenter>().RequestConfig();
    };
    const auto fail = [name](const BackEndResult& result) {
      Log::Error("{0} - FAIL:{1}", name, result.ToString());
    };
    app::CommandReply::Send(*app::ServiceProvider::serverConnection, command, arguments, succeed, fail);
  };
}

class DebugMenuItemMissions : public TestMenuItem {
 public:
  DebugMenuItemMissions() : TestMenuItem("Quests/Misssions") {}
  DebugMenuItems GetChilds() override {
    using events::missions::MissionsPresenter;
    const std::string command = "test.updateMissions";
    // The command doubles as the name in the log; the easy variant adds a word to it, so that the
    // two can be told apart there.
    return {Action("Restart missions", Send<MissionsPresenter>(command, {}, command)),
            Action("Restart and make EASY",
                   Send<MissionsPresenter>(command, {{"easy", true}}, command + " EASY"))};
  }
};
const TestersEntry<DebugMenuItemMissions> missions;

class X2HourlyBonusTest : public TestMenuItem {
 public:
  X2HourlyBonusTest() : TestMenuItem("X2HourlyBonus") {}
  DebugMenuItems GetChilds() override {
    const std::string command = "hourlyBonus.debugAddX2";
    DebugMenuItems items;
    // Makes one item for each length: the first reads 10 and sends "secondsX2": 10. All three log
    // under the same name, so the log tells them apart by the reply at most.
    for (const int seconds : {10, 30, 50})
      items.push_back(Action("Increse " + std::to_string(seconds),
                             Send<lobby::TimeBonusPresenter>(command, {{"secondsX2", seconds}}, command)));
    return items;
  }
};
const TestersEntry<X2HourlyBonusTest> hourlyBonus;

// The daily wheel goes on to its next day: "--tester --show WOFTestChangeDayButton".
class WOFTestChangeDayButton : public Component {
 public:
  void changeDay() {
    // Both outcomes are ignored: nothing is logged, and the wheel isn't asked for its new state
    // from here.
    app::CommandReply::Send(
        *app::ServiceProvider::serverConnection, "fortuneWheel.debugChangeDay", {}, [](const JsonObject&) {},
        [](const BackEndResult&) {});
  }
  DESCRIBE(WOFTestChangeDayButton, (Component), changeDay)
};
REGISTER_TEST_SCENE(WOFTestChangeDayButton)

}  // namespace

}  // namespace debug
