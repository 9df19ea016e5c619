/*
 * Puts three entries into the testers' menu: for the daily bonus calendar, for the fortune
 * teller's tokens and for the slots that are still locked. Each builds its items in GetChilds from
 * what the client knows at that moment, and gives none until the feature managers are initialized.
 * The items send debug commands through TellServer, and what they hand over as its last argument
 * then asks for the new state or shows it.
 */
#include <algorithm>

#include "TellServer.h"
#include "app/player/UserServices.h"
#include "debug/TestersMenu.h"
#include "framework/frame/CoroutineHelper.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/calendar/DailyBonusWindow.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/teller/DwFortuneTeller.h"

namespace debug {

using namespace engine;
using namespace framework;
using namespace sibling::canal;

namespace {

// Each GetChilds here asks this first, before it touches the Current() of a feature.
bool HasAnswers() { return app::ServiceProvider::featureManagersContainer.IsInitialized(); }

// The second % 60 keeps the minutes below an hour: 3600 gives 3600 / 60 % 60 = 0 and so 01:00:00,
// while 300 gives 00:05:00.
std::string EndOfDayIn(int seconds) {
  return fmt::format("End day after: {:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// --- The calendar

Task<> ShowCalendar() {
  // The window waits for the update to end, because "reset days" comes here just after the server
  // was told to change the days.
  co_await DwDailyBonus::Current().UpdateStatus();
  DailyBonusWindow::Show({});
}

class DwDailyBonusDebugMenu : public TestMenuItem {
 public:
  DwDailyBonusDebugMenu() : TestMenuItem("Daily Bonus", cyan) {}
  DebugMenuItems GetChilds() override {
    if (!HasAnswers()) return {};
    const auto update = [] { CoroutineHelper::Start(DwDailyBonus::Current().UpdateStatus()); };
    const auto show = [] { CoroutineHelper::Start(ShowCalendar()); };
    DebugMenuItems items{Action("show window", show)};
    for (const int seconds : {5, 10, 60})
      items.push_back(Action(EndOfDayIn(seconds), [=] {
        TellServer("calendar.changeDay", {{"seconds", seconds}}, update);
      }));
    items.push_back(Action("reset days", [=] { TellServer("calendar.resetDay", {}, show); }));
    return items;
  }
};
const TestersEntry<DwDailyBonusDebugMenu> calendar;

// --- The fortune teller

constexpr int allKinds = -1;

// Sends nothing yet, but returns the action for a menu item. "Tokens" makes the command
// "y_slots.debug.changeTokens". The configuration is requested after a failure too, since
// TellServer goes on in both cases.
std::function<void()> Change(const std::string& what, const JsonObject& arguments) {
  return [=] {
    TellServer("y_slots.debug.change" + what, arguments, [] { DwFortuneTeller::Current().RequestConfig(); });
  };
}
// The amount is a difference and not a new total: Clear passes the negative of what is held.
std::function<void()> AddTokens(int kind, int64_t amount) {
  return Change("Tokens", {{"token", kind}, {"amount", amount}});
}

class DwFortuneTellerDebugMenu : public TestMenuItem {
 public:
  DwFortuneTellerDebugMenu() : TestMenuItem("Fortune Teller", cyan) {}
  DebugMenuItems GetChilds() override {
    if (!HasAnswers() || !DwFortuneTeller::Current().GetState()) return {};
    // A copy, so that sorting it for the menu leaves the teller's own state in its order.
    auto kinds = DwFortuneTeller::Current().Now().allTokens;
    std::ranges::sort(kinds, {}, &FortuneTellerTokenClass::id);

    DebugMenuItems individual, forAll, empty, ends;
    for (const int count : {1, 2, 5, 10, 20, 50, 100}) {
      DebugMenuItems each;
      for (const auto& kind : kinds) each.push_back(Action(kind.code, AddTokens(kind.id, count)));
      individual.push_back(Category("Append: " + std::to_string(count), std::move(each)));
      forAll.push_back(Action("Append " + std::to_string(count), AddTokens(allKinds, count)));
    }
    for (const auto& kind : kinds) empty.push_back(Action(kind.code, [id = kind.id] { Clear(id); }));
    for (const int seconds : {10, 60, 120, 300, 600, 3600})
      ends.push_back(Action(EndOfDayIn(seconds), Change("Predictions", {{"seconds", seconds}})));
    // One command goes out for each kind, as the amounts differ. The list is captured by value
    // because the action outlives GetChilds.
    const auto clearAll = [kinds] {
      for (const auto& kind : kinds) Clear(kind.id);
    };
    return {Category("Append for individual", std::move(individual), green),
            Category("Append count for all", std::move(forAll), green),
            Category("Empty tokens", std::move(empty), red),
            Category("Change end of day", std::move(ends), blue), Action("Empty all tokens", clearAll, red)};
  }

 private:
  // The count is read when the item is pressed, not when the menu is built: 7 held tokens are sent
  // as -7. The last pair of brackets runs the action that AddTokens returns.
  static void Clear(int kind) { AddTokens(kind, -DwFortuneTeller::Current().CountOf(kind))(); }
};
const TestersEntry<DwFortuneTellerDebugMenu> teller;

// --- The slots

class DuskwaterSlotsProgressMenu : public TestMenuItem {
 public:
  DuskwaterSlotsProgressMenu() : TestMenuItem("DuskwaterSlotsProgressMenu", {}, "C") {}
  DebugMenuItems GetChilds() override {
    if (!HasAnswers()) return {};
    DebugMenuItems items;
    // The action keeps a copy of the id and not the reference, which may no longer be good once
    // the slots are requested again.
    for (const DwSlot& slot : DwSlots::Current().All())
      if (!slot.isAvailable)
        items.push_back(Action(slot.name, [id = slot.id] {
          TellServer("y_slots.debug.openSlot", {{"slotId", id}}, Refresh);
        }));
    return items;
  }

 private:
  // The tasks and the user's data are asked for as well as the slots, so that all three are
  // renewed after the command.
  static void Refresh() {
    DwTasks::Current().RequestConfig();
    app::ServiceProvider::userServices->RefreshUserData();
    DwSlots::Current().RequestConfig();
  }
};
const TestersEntry<DuskwaterSlotsProgressMenu> progress;

}  // namespace

}  // namespace debug
