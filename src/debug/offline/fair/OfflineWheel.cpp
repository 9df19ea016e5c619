/*
 * Stands in for the server of the wheel of fortune in two ways. As an offline feature it plays the
 * wheel for real: Configure tells how long to wait, Spin draws a sector and starts the wait again.
 * For testers, the menu at the end makes up single states: Show replaces the answer to the
 * configuration command, asks for it again and opens the window, and TurnTo does the same for the
 * spin. What was made up is withdrawn by the callback that Show hands to the window, after which
 * the feature's own answers count again.
 */
#include <algorithm>

#include "app/features/Countdown.h"
#include "app/services/Projects.h"
#include "debug/OfflineServer.h"
#include "debug/TestersMenu.h"
#include "engine/World.h"
#include "events/wheel_of_fortune/WOFWindow.h"
#include "framework/frame/CoroutineHelper.h"
#include "ui/windows/WindowManager.h"

namespace debug {

using namespace engine;
using namespace framework;
using events::wheel_of_fortune::TheEvent;
using events::wheel_of_fortune::WOFWindow;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

namespace {

constexpr int sectors = 12, daysInRow = 7, waitForNextSpin = 1234;
constexpr double factorOfDay = 3.1;

// The daily wheel as a tester wants to see it.
struct DailyBonusTest {
  // Days and sectors count from 0 here, while the menu's captions for days count from 1.
  int day = 1;
  std::vector<int> activeDays;
  std::vector<int> activeSectors{0};
  int timeToNextSpin = waitForNextSpin;

  // Sectors are worth 1000 to 12000 coins, and the seven days in a row have coefficients from 1.1
  // to 1.7. Spin works out its reward by the same rule of 1000 per sector, so the two have to
  // change together.
  JsonObject Describe(bool isAvailable = false) const {
    std::vector<int> coins;
    for (int i = 1; i <= sectors; ++i) coins.push_back(1000 * i);
    std::vector<float> coefficients;
    for (int i = 1; i <= daysInRow; ++i) coefficients.push_back(1 + float(i) / 10);
    return {{"sectors", coins},
            {"coefficients", coefficients},
            {"multiplier", factorOfDay},
            {"currentDay", day},
            {"activeDays", activeDays},
            {"isAvailable", isAvailable},
            {"activeSectors", activeSectors},
            {"timeToNextSpin", timeToNextSpin},
            {"paidSpins", 0},
            {"showWindow", true},
            {"productId", "wheel_spin"},
            {"price", 10}};
  }
};

JsonObject SpinTo(int sector, int64_t reward, double multiplier) {
  return {{"activeSectors", JsonArray{0}},
          {"sectors", JsonArray{sector}},
          {"totalReward", reward},
          {"multiplier", multiplier}};
}

// --- Played as a whole: one turn for nothing, and another each time that the wait is over.

struct Wheel {
  app::Countdown wait = 0;
};
const PerWorld<Wheel> wheel;

JsonObject Configure(const JsonObject&) {
  // Cut off at zero, because zero is also the test for a free turn: the wheel is available exactly
  // when no time is left.
  const int left = int(std::max<int64_t>(wheel->wait.WholeLeft(), 0));
  return DailyBonusTest{.activeDays = {}, .timeToNextSpin = left}.Describe(left == 0);
}
JsonObject Spin(const JsonObject&) {
  const int sector = World::Current().random.Range(0, sectors);
  wheel->wait = waitForNextSpin;
  // The drawn sector is an index, hence the one added: index 4 is the sector with 5000 coins,
  // which at 3.1 makes 15500. The cast drops any fraction.
  return SpinTo(sector, int64_t(1000 * (sector + 1) * factorOfDay), factorOfDay);
}
const OfflineFeature feature("wheel",
                             {{"fortuneWheel.configuration", Configure}, {"fortuneWheel.spin", Spin}});

// --- By the menu

bool IsOpen() { return ui::WindowManager::Current().IsWindowOpened(ui::WindowType::WOF); }

// What is made up holds until the window closes.
void Show(const DailyBonusTest& test) {
  // Withdraws the spin as well, since TurnTo may have made one up while the window was open. The
  // request that follows replaces the made-up state in the event by the regular answer.
  const auto end = [] {
    for (const char* const command : {"fortuneWheel.configuration", "fortuneWheel.spin"})
      OfflineServer::Current().StopPretending(command);
    TheEvent().RequestConfig();
  };
  // Has to come before the request, or that would still get the regular answer. The tests leave
  // isAvailable at false.
  OfflineServer::Current().Pretend("fortuneWheel.configuration", test.Describe());
  TheEvent().RequestConfig(
      [end](const auto&) {
        // A window that is open already is not opened twice; the callback it was given stays in
        // charge of cleaning up. The lambda holds its own copy of that callback, as the answer may
        // come after Show has returned.
        if (!IsOpen()) WOFWindow::Open(end);
      },
      nullptr);
}

DebugMenuItemHold Open(const std::string& caption, DailyBonusTest test) {
  return Action(caption, [test = std::move(test)] { Show(test); }, {}, "Q");
}

// The days before this one but those by these numbers.
std::vector<int> DaysWithout(int end, std::vector<int> missing) {
  // An end of 6 without 1 and 2 gives the days 0, 3, 4 and 5. Without missing days the list is
  // simply as long as the end, and for an end of 0 it is empty.
  std::vector<int> days;
  for (int day = 0; day < end; ++day)
    if (!std::ranges::count(missing, day)) days.push_back(day);
  return days;
}

DebugMenuItems Days() {
  DebugMenuItems items;
  for (int day = 0; day < daysInRow; ++day)
    items.push_back(Open("Day" + std::to_string(day + 1), {.day = day, .activeDays = {}}));
  return items;
}

DebugMenuItems ActiveDays() {
  DebugMenuItems items;
  // The current day stays the last of the seven while the row of active days before it grows from
  // none to six.
  for (int count = 0; count < daysInRow; ++count)
    items.push_back(
        Open("Active " + std::to_string(count), {.day = 6, .activeDays = DaysWithout(count, {})}));
  for (int day = 1; day <= 5; ++day) {
    // One more day is listed than should be active, to make up for the gap. For day 3 with 1
    // drawn, the days 0, 2 and 3 are active, and the caption speaks of three active days without
    // day 2.
    const int missing = World::Current().random.Range(0, day);
    const std::string caption =
        "Active " + std::to_string(day) + "; Not Active Day " + std::to_string(missing + 1);
    items.push_back(Open(caption, {.day = day, .activeDays = DaysWithout(day + 1, {missing})}));
  }
  items.push_back(Open("Active 5; Not Active Days 2,3", {.day = 6, .activeDays = DaysWithout(6, {1, 2})}));
  items.push_back(Open("Active 5; Not Active Days 2,4", {.day = 6, .activeDays = DaysWithout(6, {1, 3})}));
  return items;
}

DebugMenuItems Sectors() {
  // Turns the list of unlocked sectors into an entry; the other fields keep their defaults. The
  // locked state still has sector 0, so the list is not empty in any of the four.
  const auto open = [](const char* caption, std::vector<int> active) {
    return Open(caption, {.activeDays = {}, .activeSectors = std::move(active)});
  };
  return {open("Sectors locked", {0}), open("Coin Sector unlocked", {0, 1}),
          open("Friend Sector unlocked", {0, 2}), open("All Sectors unlocked", {0, 1, 2})};
}

DebugMenuItems Timers() {
  DebugMenuItems items;
  for (const int seconds : {waitForNextSpin, 10, 0})
    items.push_back(Open("Time: " + std::to_string(seconds), {.activeDays = {}, .timeToNextSpin = seconds}));
  return items;
}

// The sector is taken by value, so it lives in the coroutine and survives the waits below.
Task<> TurnTo(int sector) {
  constexpr double timeToAppear = 1;
  if (!IsOpen()) {
    Show({});
    // Show returns before the window exists, as that opens only with the answer to the
    // configuration. Then a second passes for it to appear before the wheel is turned.
    co_await Until(IsOpen);
    co_await Seconds(timeToAppear);
  }
  // Set before the window is told to spin, so that its request finds the chosen sector. The reward
  // is zero, which makes this a test of where the wheel stops, not of coins.
  OfflineServer::Current().Pretend("fortuneWheel.spin", SpinTo(sector, 0, 1));
  // Looked up only now, and checked, because the window may have been closed during the wait.
  if (const auto window = World::Current().Root().Find<WOFWindow>()) window->TestMakeSpin();
}

// The wheel turns to a sector; the first and the last one don't exist.
DebugMenuItems Spins() {
  DebugMenuItems items;
  for (int sector = -1; sector <= sectors; ++sector)
    items.push_back(Action(
        "WinSector " + std::to_string(sector), [sector] { CoroutineHelper::Start(TurnTo(sector)); }, {},
        "Q"));
  return items;
}

class WOFTestsMenu : public TestMenuItem {
 public:
  WOFTestsMenu() : TestMenuItem("TestWOF", {}, "1") {}
  DebugMenuItems GetChilds() override {
    // The entries are built anew with each call, so the missing days among the active ones are
    // drawn again too.
    return {Category("TestWOFDays", Days(), {}, "1"), Category("TestWOFActiveDays", ActiveDays(), {}, "1"),
            Category("TestWOFSectors", Sectors(), {}, "1"), Category("TestWOFDaysTimer", Timers(), {}, "1"),
            Category("TestWOFSpins", Spins(), {}, "1")};
  }
};
// In slots its keys belong to the test spins.
const TestersEntry<WOFTestsMenu> entry([](const SceneObject& scene) { return !IsSlot(scene); });

}  // namespace

}  // namespace debug
