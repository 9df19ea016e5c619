/*
 * Shows the missions' window in chosen states without a real server. Each state is a made-up
 * answer that the offline server is told to give, after which the event asks for its configuration
 * in the usual way, so the event's own code handles it like any other reply. The made-up answers
 * are withdrawn when the scene's component goes.
 */
#include "debug/OfflineServer.h"
#include "debug/TestScenes.h"
#include "debug/offline/fair/OfflineMissions.h"
#include "engine/World.h"
#include "events/mini_slot/MiniSlotWindow.h"
#include "events/missions/MissionsWindow.h"

namespace debug {

using namespace engine;
using events::missions::MissionsWindow;
using events::missions::TheEvent;
using framework::JsonObject;

namespace {

// The notice board with missions that nobody has set. The player's own come back with the next scene.
class TestMissionsWindow : public Component {
 public:
  void OpenWindow() {
    // Opens nothing while the event isn't running, so a state has to be set and answered first.
    if (TheEvent().Running()) MissionsWindow::Open(nullptr);
  }
  void Set0Completed() { Set(DescribeTestMissions(0, 0)); }
  void Set1Completed() { Set(DescribeTestMissions(1, 0)); }
  void Set2Completed() { Set(DescribeTestMissions(2, 0)); }
  void Set3Completed() { Set(DescribeTestMissions(3, 0)); }
  void SetAllDone() { Set(DescribeTestMissions(3, 3)); }
  void RequestConfigFromServer() { Set(nullptr); }

  // The toy, wound up for the tester.
  void ShowMiniSlotTest() {
    // The claim is answered with these rewards until the component is destroyed, also for claims
    // made after this test.
    OfflineServer::Current().Pretend("mission.claim", JsonObject(R"({"rewards": [
        {"type": "coins", "amount": 10000}, {"type": "exp", "amount": 20000}, {"type": "cards", "amount": 3}]})"));
    JsonObject missions = DescribeTestMissions(3, 3);
    // Changes the description before it is handed over: the missions are done, but their prize is
    // still to be claimed.
    missions.SetBoolean("isClaimed", false);
    // The window waits for the new configuration, as it would otherwise open on the former state.
    Set(missions, [] { events::mini_slot::MiniSlotWindow::Show(); });
  }

  void OnStart() override { Set3Completed(); }
  void OnDestroy() override {
    OfflineServer::Current().StopPretending("mission.claim");
    // A world that is quitting gets no new request, as nobody would be left to use the reply.
    if (!GetWorld().IsQuitting()) RequestConfigFromServer();
  }
  DESCRIBE(TestMissionsWindow, (Component), OpenWindow, Set0Completed, Set1Completed, Set2Completed,
           Set3Completed, SetAllDone, RequestConfigFromServer, ShowMiniSlotTest)

 private:
  // An empty object means "no pretending". The answer is changed before the request goes out, so
  // that the request meets the new one.
  static void Set(const JsonObject& missions, std::function<void()> onSet = nullptr) {
    const std::string command = "mission.configuration";
    if (missions)
      OfflineServer::Current().Pretend(command, missions);
    else
      OfflineServer::Current().StopPretending(command);
    TheEvent().RequestConfig([onSet](const auto&) { Fire(onSet); }, nullptr);
  }
};
REGISTER_TEST_SCENE(TestMissionsWindow)

}  // namespace

}  // namespace debug
