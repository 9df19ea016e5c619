#include "RaiseBet.h"

#include <algorithm>

#include "../Game.h"
#include "Duel.h"

namespace backend {

// In Cobbleton quests tell of it.
static const OnlyIn projects{Project::Velmora, Project::Duskwater};

static int64_t HighestBetAt(const Slot& slot, int64_t level) {
  return slot.BetsAt(int(std::max<int64_t>(level, slot.level))).back();
}

// A new level has a window of its own, which is gone with the next spin.
void TellOfHigherBet(SpinOutcome& outcome, Json& knownLevel, std::string_view news) {
  constexpr int64_t leastSpins = 50;
  if (outcome.cost == 0 || outcome.levels > 0 || IsInDuel(outcome)) return;
  const Player& player = outcome.call.player;
  const int64_t highest = HighestBetAt(outcome.slot, player.Level());
  const bool isNew = highest > HighestBetAt(outcome.slot, knownLevel.Integer()) && outcome.bet < highest;
  if (isNew && player.Money() < leastSpins * highest * int64_t(outcome.slot.lines.size())) return;
  knownLevel = player.Level();
  if (isNew) outcome.notifications.push_back(Json::Object{{"type", news}});
}

// The player's record["raiseBet"] holds the "level" whose bets they know. Testers hear of higher ones only
// after "set raiseBet.tells true". The client itself tells newcomers how to raise the bet.
static const SpinListener listener([](SpinOutcome& outcome) {
  constexpr int64_t lastLevelOfNewcomers = 5;
  Player& player = outcome.call.player;
  if (!outcome.call.game.hasCalendar && !std::as_const(player.record)["raiseBet"]["tells"].Truth()) return;
  Json& known = player.record["raiseBet"]["level"];
  known = std::max(known.Integer(player.Level()), lastLevelOfNewcomers);
  TellOfHigherBet(outcome, known, "maxBetUp");
});

}  // namespace backend
