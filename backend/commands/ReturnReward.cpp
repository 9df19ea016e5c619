#include <utility>

#include "../Game.h"
#include "../slots/SpinListener.h"
#include "QuestBooster.h"

namespace backend {

// Who comes back after a long time gets coins and four times the experience. It is theirs until they have
// taken it ("returnRewardIsDue"), however much they have played since. Each spin tells that they are here,
// and each lobby, which asks for the reward: there are those who only look after their garden.

constexpr int64_t coins = 20'000, boosterSeconds = 3600;

static bool IsDue(Call& call) {
  Json& record = call.player.record;
  const std::string lastActivity = std::as_const(record)["lastActivityAt"].Text();
  if (!lastActivity.empty() && call.now - ReadMoment(lastActivity) >= longAbsence)
    record["returnRewardIsDue"] = true;
  record["lastActivityAt"] = WriteMoment(call.now);
  return std::as_const(record)["returnRewardIsDue"].Truth();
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
  call.player.record.Remove("returnRewardIsDue");
  return {};
}

static const SpinListener listener([](SpinOutcome& outcome) { IsDue(outcome.call); });
static const Commands commands{{"loginBonus.info", Describe}, {"loginBonus.get", Collect}};

}  // namespace backend
