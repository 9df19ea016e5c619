#pragma once

#include <string>
#include <string_view>

#include "Commands.h"
#include "Slot.h"

namespace backend {

// A player at a slot machine.
struct Turn {
  Call& call;
  const Slot& slot;
  Json& state;  // the player's record["slots"][NAME]

  int64_t TotalBet() const { return state["bet"].Integer() * int64_t(slot.lines.size()); }
};

// What a slot does beyond the common rules. This is the plain theme: its bonus game is one of picks. Another
// overrides what it does its own way, in a file in backend/themes, and a slot names it in "theme":
//
//   static const Theme::Registration<Zeus> registration("zeus");
//
// An open game stands in the state as "bonusGame"; until it is gone, the slot refuses to spin.
class Theme {
 public:
  virtual ~Theme() = default;

  // The reels have stopped, and nothing is paid yet. Whole games go into a stop's `extra`, those that wait
  // for the player into the reply's "choices".
  virtual void OnSpin(Turn& turn, Slot::Spin& spin, Json::Object& choices) const;
  // The slot is opened again: what its client must know of a game that was left.
  virtual void OnOpen(Turn& turn, Json& savedState) const;
  virtual Json::Object Choose(Turn& turn, const std::string& key, int64_t value) const;
  // What one bonus game gives, in total bets: for the simulation.
  virtual int64_t PlayBonusGame(const Slot& slot, Random& random) const;

  template <class T>
  struct Registration {
    explicit Registration(std::string_view name) { Register(name, theme); }
    T theme;
  };
  // The plain one for a name that none is registered for.
  static const Theme& Find(std::string_view name);

 private:
  static void Register(std::string_view name, const Theme& theme);
};

}  // namespace backend
