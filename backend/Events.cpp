#include "Events.h"

#include <algorithm>
#include <array>

#include "Game.h"

namespace backend {

namespace {

// The lobby's places, by what they ask the player. Several events take turns in one.
enum class Place { UpperBanner, LowerBanner, RightCorner, LeftCorner, Elsewhere };

// Events come again every two weeks, each on its days. Nobody meets them before they have reached the level.
// The endless sale wins games of the card pick, so both run at once.
constexpr int cycle = 14;
struct Planned {
  std::string_view name;
  Place place;
  int level;
  int firstDay, days;
};
using enum Place;
constexpr Planned calendar[] = {
    {"challenge", UpperBanner, 6, 0, 5},   {"paidChallenge", UpperBanner, 8, 7, 7},
    {"journey", UpperBanner, 7, 5, 5},     {"giveaway", UpperBanner, 6, 3, 2},
    {"openSlot", UpperBanner, 6, 10, 1},   {"treasureHunt", LowerBanner, 10, 0, 6},
    {"scratch", LowerBanner, 10, 6, 4},    {"duel", LowerBanner, 10, 10, 4},
    {"cardPick", LowerBanner, 10, 4, 4},   {"double", LowerBanner, 10, 8, 3},
    {"holiday", RightCorner, 8, 0, 5},     {"football", RightCorner, 8, 5, 3},
    {"garden", RightCorner, 8, 4, 10},     {"gatcha", RightCorner, 8, 9, 4},
    {"endlessSale", LeftCorner, 10, 4, 4}, {"discount", LeftCorner, 7, 0, 3},
    {"friday", LeftCorner, 7, 7, 1},       {"customSale", LeftCorner, 7, 8, 2},
    {"jackpotEvent", Elsewhere, 9, 2, 3},  {"cashback", Elsewhere, 7, 0, cycle},
    {"questBooster", Elsewhere, 5, 11, 2},
};

constexpr bool HasRoomForAll() {
  for (const Place place : {UpperBanner, LowerBanner, RightCorner, LeftCorner})
    for (int day = 0; day < cycle; ++day) {
      const auto runs = [&](const Planned& event) {
        return event.place == place && event.firstDay <= day && day < event.firstDay + event.days;
      };
      const int atOnce = place == LeftCorner ? 2 : 3;  // beside the shop
      if (std::ranges::count_if(calendar, runs) > atOnce) return false;
    }
  return true;
}
static_assert(HasRoomForAll(), "Too many events take turns in one place on one day");

// The first moment of the run that goes on now, and its last; none when there is none.
struct Run {
  Moment begin = 0, end = 0;
};
Run FindRun(std::string_view name, Moment now) {
  const auto event = std::ranges::find(calendar, name, &Planned::name);
  if (event == std::end(calendar)) return {};
  const Moment begin = now / (cycle * day) * cycle * day + event->firstDay * day;
  return begin <= now && now < begin + event->days * day ? Run{begin, begin + event->days * day} : Run{};
}

int LevelsLeftTo(std::string_view name, const Player& player) {
  return std::max(0, std::ranges::find(calendar, name, &Planned::name)->level - player.Level());
}

// Filled before main() begins, and never changed after.
std::vector<const TimedEvent*>& EventsThatSettle() {
  static std::vector<const TimedEvent*> events;
  return events;
}

}  // namespace

TimedEvent::TimedEvent(std::string name, Begin begin, Describe describe, std::string endKey, Settle settle,
                       std::source_location where)
    : _name(std::move(name)),
      _begin(begin),
      _describe(describe),
      _endKey(std::move(endKey)),
      _settle(settle),
      _where(where) {
  if (settle) EventsThatSettle().push_back(this);
}

void TimedEvent::SettleAll(const Playing& who) {
  for (const TimedEvent* event : EventsThatSettle()) event->Find(who);
}

void TimedEvent::SettleLastRun(const Playing& who) const {
  Json& record = who.player.record;
  const Json& last = std::as_const(record)["running"][_name];
  if (_settle && !last.IsNull() && !last["isSettled"].Truth()) _settle(who, record["running"][_name]);
}

// The player's record["events"] holds for how many seconds an event was switched on, until the event is next
// asked for; record["running"] the states of the events, each with its "endAt" and, by the calendar, the
// first moment of its "run"; record["otherRuns"] the last ones before them, by that moment. One that was
// ended before its time "isSettled": it is over for good.
void TimedEvent::Start(const Playing& who, Moment end, Moment run) const {
  SettleLastRun(who);
  Json state = end > who.now ? _begin(who) : Json::Object{{"isSettled", true}};
  state["endAt"] = end;
  state["run"] = run;
  who.player.record["running"][_name] = state;
}

// A clock may be wrong for a while. So each run keeps its own state: one that lies ahead waits for its time,
// and one that has ended too early goes on.
void TimedEvent::GoTo(const Playing& who, Moment begin, Moment end) const {
  Json& record = who.player.record;
  Json& others = record["otherRuns"][_name];
  if (std::as_const(record)["running"][_name]["run"].Integer() <= who.now) SettleLastRun(who);
  if (const Json last = std::as_const(record)["running"][_name]; last["run"].Integer() > 0)
    others[last["run"].Write()] = last;
  record["running"].Remove(_name);

  constexpr size_t mostKept = 2;
  const std::string run = std::to_string(begin);
  if (const Json known = std::as_const(others)[run]; known.IsNull()) {
    Start(who, end, begin);
  } else {
    record["running"][_name] = known;
    others.Remove(run);
  }
  if (others.Members().size() > mostKept) others.Remove(others.Members().begin()->first);
}

Json* TimedEvent::Find(const Playing& who) const {
  if (!IsIn(who.game.project, _where)) return nullptr;
  Json& record = who.player.record;
  const Run run = who.game.hasCalendar ? FindRun(_name, who.now) : Run();
  if (const Json seconds = std::as_const(record)["events"][_name]; !seconds.IsNull()) {
    record["events"].Remove(_name);
    Start(who, who.now + seconds.Integer(), run.begin);
  } else if (run.begin > 0 && run.begin != std::as_const(record)["running"][_name]["run"].Integer() &&
             LevelsLeftTo(_name, who.player) == 0) {
    GoTo(who, run.begin, run.end);
  }
  const Json& state = std::as_const(record)["running"][_name];
  if (state["isSettled"].Truth() || state["run"].Integer() > who.now) return nullptr;
  if (state["endAt"].Integer() > who.now) {
    if (state["scale"].IsNull()) record["running"][_name]["scale"] = who.player.Scale();
    return &record["running"][_name];
  }
  SettleLastRun(who);
  return nullptr;
}

Json* TimedEvent::FindLast(const Playing& who) const {
  if (Find(who) || std::as_const(who.player.record)["running"][_name].IsNull()) return nullptr;
  return &who.player.record["running"][_name];
}

Json* TimedEvent::FindForPaid(const Playing& who) const {
  Json* const state = Find(who);
  return state ? state : FindLast(who);
}

Json& TimedEvent::Require(const Playing& who) const {
  if (Json* state = Find(who)) return *state;
  throw CommandError(WrongRequest, "The event is over");
}

Json::Object TimedEvent::Configuration(const Playing& who, const Json& state) const {
  Json::Object configuration = _describe(who, state);
  configuration[_endKey] = state["endAt"].Integer() - who.now;
  return configuration;
}

Json::Object TimedEvent::Reply(const Playing& who) const {
  Json* const state = Find(who);
  if (!state) return {};
  const Json showWindow = std::as_const(*state)["showWindow"].Truth();
  state->Remove("showWindow");
  return {{"config", Configuration(who, *state)}, {"showWindow", showWindow}};
}

int TimedEvent::LevelsLeft(const Playing& who) const {
  const bool isOn = who.game.hasCalendar && FindRun(_name, who.now).end > 0;
  return isOn ? LevelsLeftTo(_name, who.player) : 0;
}

bool TimedEvent::IsInBank(const Playing& who, bool isPaid) const {
  const Moment ended = std::as_const(who.player.record)["running"][_name]["endAt"].Integer();
  return Find(who) || (isPaid && ended + day > who.now);
}

Json TimedEvent::News(const Playing& who, std::string_view type) const {
  const Json* const state = Find(who);
  return state ? Json(Json::Object{{"type", type}, {"config", Configuration(who, *state)}}) : Json();
}

int64_t ScaleOf(const Playing& who, const Json& state) { return state["scale"].Integer(who.player.Scale()); }

}  // namespace backend
