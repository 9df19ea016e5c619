#pragma once

#include <string>

#include "Commands.h"
#include "Shop.h"

namespace backend {

// Who plays, and when: in a command, or while a purchase is given.
struct Playing {
  Playing(Call& call) : game(call.game), player(call.player), now(call.now) {}
  Playing(Purchase& purchase) : game(purchase.game), player(purchase.player), now(purchase.now) {}

  Game& game;
  Player& player;
  const Moment now;
};

// Something that runs for a time and has a state of its own for each player. It stands in the event's file,
// and runs only in that file's projects:
//
//   static const TimedEvent discount{"discount", Begin, Describe};
//   static Json::Object Buy(Call& call) {
//     Json& state = discount.Require(call);
//     ...
//     return discount.Reply(call);
//   }
//
// One that owes its players something in the end has one more function, which gives it and books it in the
// state as taken: when a clock that was ahead is set right, the run goes on, and nothing may come twice.
//
// "set events.discount 3600" starts it for an hour, anew if it runs, and 0 ends it. "set
// running.discount.bought 2" changes its state. Players also meet it by the calendar in Events.cpp, which has
// all events with their days.
//
// Each state has its "scale", by which the event counts its coins: that of the player at its beginning.
class TimedEvent {
 public:
  using Begin = Json::Object (*)(const Playing& who);                        // the state of a run that begins
  using Describe = Json::Object (*)(const Playing& who, const Json& state);  // what the client's record reads
  using Settle = void (*)(const Playing& who, Json& state);  // gives what a run that is over still owes

  TimedEvent(std::string name, Begin begin, Describe describe, std::string endKey = "endIn",
             Settle settle = nullptr, std::source_location where = std::source_location::current());
  // What the player is owed by all that is over. It is in the profile that they see next.
  static void SettleAll(const Playing& who);

  Json* Find(const Playing& who) const;      // its state; none while it doesn't run
  Json& Require(const Playing& who) const;   // refuses the command while it doesn't run
  Json* FindLast(const Playing& who) const;  // the state of the run that is over; none while it runs
  // The one of them that there is: what was paid in time counts, though it is confirmed later.
  Json* FindForPaid(const Playing& who) const;
  // What answers its commands: {"config": {...}, "showWindow": false}, or nothing while it doesn't run. A
  // state with "showWindow" opens the window once.
  Json::Object Reply(const Playing& who) const;
  // The same for a spin's notification; null while it doesn't run.
  Json News(const Playing& who, std::string_view type) const;
  // How many levels the player lacks to meet the run that goes on now; 0 when there is none.
  int LevelsLeft(const Playing& who) const;
  // Whether the bank's packs bring more for it (BankItems). What was paid late does, though the event is
  // over.
  bool IsInBank(const Playing& who, bool isPaid) const;

 private:
  void Start(const Playing& who, Moment end, Moment run) const;
  void GoTo(const Playing& who, Moment begin, Moment end) const;
  void SettleLastRun(const Playing& who) const;
  Json::Object Configuration(const Playing& who, const Json& state) const;

  std::string _name;
  Begin _begin;
  Describe _describe;
  std::string _endKey;  // the time left, by the name that this event's clients know
  Settle _settle;
  std::source_location _where;
};

int64_t ScaleOf(const Playing& who, const Json& state);

}  // namespace backend
