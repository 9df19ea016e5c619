#pragma once

#include <string>
#include <string_view>

#include "slots/SpinListener.h"

namespace backend {

// A task that a player follows in one slot. Clients know twenty kinds of them, by names such as
// "win_n_coins_for_m_spins"; Quests.cpp tells what each counts. In the player's record a quest has the
// members that the client reads, but for its texts:
//
//   {"id": 11, "slot": "Starter", "type": "make_n_spins", "goal": 20, "progress": 0, "finished": false,
//    "reward": {"money": 2000}, "recommendedBet": 5, "icon": "", "state": {}}
//
// The state holds what else the kind needs: "spinsLimit", "betsCount" and "coinsCount" in coins,
// "iconsCount", "figure" (the icon that is counted), "chains" and "portals" (cells of the reels).
Json::Object MakeQuest(int id, const Slot& slot, std::string_view type, int64_t goal,
                       Json::Object state = {});

// The same as it is planned, before it is known who will play it: goals of coins count in total bets.
struct QuestPlan {
  enum Unit { Count, Bets };
  std::string_view type;
  int64_t goal = 1;
  Unit unit = Count;
  int64_t spins = 0;   // in which it is to be done; any number if 0
  int64_t amount = 0;  // of icons at once, or of total bets in one spin
};
// It recommends a bet that suits the player's coins, and none above the one that they have chosen in the slot.
Json MakeQuest(int id, const Slot& slot, const QuestPlan& plan, const Player& player);

// Who has lost most of their coins since, or plays at a lower bet, could never end it: it becomes like the one
// that would be planned now, and what is done of it stays done.
void Ease(Json& quest, const Json& planned);
// Tells how a quest would be planned now; null for one that nobody would be given any more.
using PlanAnew = Json (*)(Call& call, const Json& quest);
// Eases it once the player's coins last for few spins at its bet.
void EaseIfTooDear(Call& call, Json& quest, PlanAnew plan);

Json::Object DescribeQuest(const Player& player, const Json& quest);
void BeginAnew(Json& quest);
bool AddSpins(Json& quest, int64_t count);  // that were bought; false for one without a limit
int64_t TakeBoughtSpins(Json& quest);       // those that weren't played
bool IsOutOfSpins(const Json& quest);

// Who gives quests keeps them, and hears how they end. Their rewards are paid by then. It stands in the
// giver's file:
//
//   static const QuestGiver journey(Find, GoOn, OfferSpins, PlanOneAnew);
class QuestGiver {
 public:
  using Find = Json* (*)(Call& call, int64_t id);  // none where it isn't a quest of this giver and player
  using OnEnd = void (*)(SpinOutcome& outcome, Json& quest);

  // Without a plan its quests stay as they are while they are played.
  QuestGiver(Find find, OnEnd onFinished, OnEnd onOutOfSpins, PlanAnew plan = nullptr,
             std::source_location where = std::source_location::current());
};

// For the commands of a slot, which carry the number of the quest that the slot is played for. The quest
// counts first: it may bring a level, of which others hear then.
void CountForQuest(SpinOutcome& outcome);
// Before a paid spin: the game has lowered the bet of who couldn't pay for it, and the quest must go on to
// count.
void KeepQuestWithinReach(Call& call);
bool IsSpinPaidByQuest(Call& call);
Wish WishForQuest(Call& call, const Slot& slot);  // for a paid spin
Json::Object AddQuest(Call& call, Json::Object reply);
template <Commands::Answer answer>
Json::Object InQuest(Call& call) {
  return AddQuest(call, answer(call));
}

}  // namespace backend
