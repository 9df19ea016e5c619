#pragma once

#include <string>
#include <string_view>

#include "Round.h"

namespace backend {

// What a slot does beyond the common rules and the features that its file lists. The class itself is the
// plain theme: its bonus game is one of picks. Another overrides what it does its own way, in a file in
// backend/slots/themes, and a slot names it in "theme":
//
//   static const Theme::Registration<Zeus> registration("zeus");
//
// The state holds two kinds of questions to the player. An open game stands there as "bonusGame": until it is
// over, the slot refuses to spin. What stands in "offers", by its key, may stay open while the player spins.
class Theme {
 public:
  virtual ~Theme() = default;

  // Stops the reels, respins included. What is kept in the state is taken back when a tester wished for
  // something else, so nothing may be paid here, nor in OnSpin.
  virtual Slot::Spin Play(Turn& turn, bool free) const;
  // The slot's features have done their part. Whole games go into a stop's `extra`, those that wait for the
  // player into the round's choices.
  virtual void OnSpin(Turn& turn, Round& round) const;
  // The slot is opened: what its client must know, in configuration["extra"], and in savedState["extra"] and
  // savedState["choices"] of what was left.
  virtual void OnOpen(Turn& turn, Json& configuration, Json& savedState) const;
  // In coins, at the bet that stands in the state.
  virtual int64_t CostOf(const Turn& turn) const { return turn.TotalBet(); }

  // One open game, one answer a step. The sum is paid with the last one.
  virtual Json::Object Choose(Turn& turn, const std::string& key, int64_t value) const;
  // A player who answers anything until the open game is over: for the simulation.
  virtual void PlayGame(Turn& turn) const;

  template <class T>
  struct Registration {
    explicit Registration(std::string_view name) { Register(name, theme); }
    T theme;
  };
  // The plain one for a name that none is registered for.
  static const Theme& Find(std::string_view name);

 protected:
  virtual std::string GameKey() const { return "bonusGame"; }  // of the choice that plays it
  // Plays one step: counts down the game's "picksLeft" and raises its "coins".
  virtual Json::Object Step(Turn& turn, Json& game, int64_t value) const;

 private:
  static void Register(std::string_view name, const Theme& theme);
};

}  // namespace backend
