#include "../Game.h"
#include "QuestBooster.h"

namespace backend {

// Who comes back after a long time gets coins and four times the experience. The record's "returnReward"
// tells for which absence they have had it: the moment at which it began.

constexpr Moment longAbsence = 7 * day;
constexpr int64_t coins = 20'000, boosterSeconds = 3600;

static bool IsDue(const Call& call) {
  const Json& record = call.player.record;
  const std::string& lastActivity = record["lastActivityAt"].Text();
  return !lastActivity.empty() && call.now - ReadMoment(lastActivity) >= longAbsence &&
         record["returnReward"] != lastActivity;
}

static Json::Object Describe(Call& call) {
  if (!IsDue(call)) return {};
  return {{"reward", Json::Object{{"money", coins}, {"x4Exp", boosterSeconds}}}};
}

static Json::Object Collect(Call& call) {
  if (!IsDue(call)) throw CommandError(WrongRequest, "No reward");
  call.player.Pay(coins);
  if (call.game.project == Project::Cobbleton)
    quest_map::GiveBooster(call.player, {4, boosterSeconds, "login"});
  else
    call.player.Boost(4, boosterSeconds, call.now);
  call.player.record["returnReward"] = call.player.record["lastActivityAt"];
  return {};
}

static const Commands commands{{"loginBonus.info", Describe}, {"loginBonus.get", Collect}};

}  // namespace backend
