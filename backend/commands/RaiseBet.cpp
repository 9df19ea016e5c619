#include <algorithm>

#include "../Game.h"
#include "Duel.h"

namespace backend {

// Cobbleton's quests tell by themselves when a higher bet helps.
static const OnlyIn projects{Project::Velmora, Project::Duskwater};

// The player's record["raiseBet"] holds the "level" whose bets they know. Testers hear of higher ones only
// after "set raiseBet.tells true".

static int64_t HighestBetAt(const Slot& slot, int64_t level) {
  return slot.BetsAt(int(std::max<int64_t>(level, slot.level))).back();
}

// With the spin after a new level, when its window is gone, or as soon as the coins last for some spins. The
// client itself tells newcomers how to raise the bet.
static void TellOfHigherBet(SpinOutcome& outcome) {
  constexpr int64_t lastLevelOfNewcomers = 5, leastSpins = 50;
  const Player& player = outcome.call.player;
  const Json& state = std::as_const(player.record)["raiseBet"];
  if (!outcome.call.game.hasCalendar && !state["tells"].Truth()) return;
  if (outcome.cost == 0 || outcome.levels > 0 || IsInDuel(outcome)) return;

  const int64_t known = std::max(state["level"].Integer(player.Level()), lastLevelOfNewcomers);
  const int64_t highest = HighestBetAt(outcome.slot, player.Level());
  const bool isNew = highest > HighestBetAt(outcome.slot, known) && outcome.bet < highest;
  if (isNew && player.Money() < leastSpins * highest * int64_t(outcome.slot.lines.size())) return;
  outcome.call.player.record["raiseBet"]["level"] = player.Level();
  if (isNew) outcome.notifications.push_back(Json::Object{{"type", "maxBetUp"}});
}

static const SpinListener listener(TellOfHigherBet);

}  // namespace backend
