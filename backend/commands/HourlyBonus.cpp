#include <algorithm>

#include "../Commands.h"

namespace backend {

static const OnlyIn projects{Project::Velmora};

// The player's record["hourlyBonus"] tells when the next coins are "readyAt", and how long they are doubled
// ("x2Until").

static Moment SecondsLeft(Call& call) {
  return SecondsUntil(call.player.record["hourlyBonus"]["readyAt"], call.now, hour);
}
static Moment DoubledFor(const Call& call) {
  return std::max<Moment>(call.player.record["hourlyBonus"]["x2Until"].Integer() - call.now, 0);
}
// The next ones, if the doubling lasts until they are ready. Then they stay doubled until they are taken.
static bool AreDoubled(const Call& call) {
  const Json& bonus = call.player.record["hourlyBonus"];
  return bonus["x2Until"].Integer() > bonus["readyAt"].Integer();
}
static int64_t HourlyCoins(const Call& call) {
  return HourlyCoinsAt(call.player.Level(), call.player.record["stars"].Integer()) *
         (AreDoubled(call) ? 2 : 1);
}

static Json::Object Describe(Call& call) {
  return {{"timeLeft", SecondsLeft(call)},
          {"coins", HourlyCoins(call)},
          {"x2TimeLeft", AreDoubled(call) ? std::max<Moment>(DoubledFor(call), 1) : 0}};
}

static Json::Object Claim(Call& call) {
  if (SecondsLeft(call) > 0) throw CommandError(WrongRequest, "Hourly bonus is not ready");
  call.player.Pay(HourlyCoins(call));
  call.player.record["hourlyBonus"]["readyAt"] = call.now + hour;
  return Describe(call);
}

// For testers: the coins are doubled for so many seconds more.
static Json::Object DoubleForLonger(Call& call) {
  const Moment seconds = std::clamp<Moment>(call.arguments["secondsX2"].Integer(), 0, day);
  call.player.record["hourlyBonus"]["x2Until"] = call.now + DoubledFor(call) + seconds;
  return Describe(call);
}

static const Commands commands{{"hourlyBonus.configuration", Describe}, {"hourlyBonus.claim", Claim}};
static const Commands forTesters{{{"hourlyBonus.debugAddX2", DoubleForLonger}}, Commands::Needs::Tester};

}  // namespace backend
