/*
 * Gives coins for coming back: an hourly bonus that can be doubled for a while, and a wheel with
 * one free spin a day beside the paid ones. Both rest on TimedReward, which keeps the next moment
 * in the player's record and refuses whoever comes too early. Claims change the record and pay at
 * once, while the configuration replies only read it.
 */
#include <algorithm>

#include "../Commands.h"
#include "../Game.h"

namespace backend {

namespace {

// A reward that comes back with time. The player's record holds when, as {"readyAt"} under its name.
struct TimedReward {
  const char* name;
  Moment period;
  const char* refusal;

  // A clock that was set back makes nobody wait for longer than one period.
  Moment SecondsLeft(const Call& call) const {
    return std::clamp<Moment>(call.player.record[name]["readyAt"].Integer() - call.now, 0, period);
  }
  void Take(Call& call) const {
    if (SecondsLeft(call) > 0) throw CommandError(WrongRequest, refusal);
    // The period runs from the moment of taking, so hours away don't pile up into several rewards.
    call.player.record[name]["readyAt"] = call.now + period;
  }
};

}  // namespace

constexpr TimedReward hourlyBonus{"hourlyBonus", hour, "Hourly bonus is not ready"};
constexpr TimedReward fortuneWheel{"fortuneWheel", day, "Wheel is not ready"};

// record["hourlyBonus"]["x2Until"] tells how long they are doubled.
static Moment DoubledFor(const Call& call) {
  return std::max<Moment>(call.player.record["hourlyBonus"]["x2Until"].Integer() - call.now, 0);
}
static int64_t HourlyCoins(const Call& call) {
  // The doubling counts at the moment of the claim, not for the hour that was waited.
  return HourlyCoinsAt(call.player.Level(), call.player.record["stars"].Integer()) *
         (DoubledFor(call) > 0 ? 2 : 1);
}

static Json::Object DescribeHourlyBonus(Call& call) {
  return {{"timeLeft", hourlyBonus.SecondsLeft(call)},
          {"coins", HourlyCoins(call)},
          {"x2TimeLeft", DoubledFor(call)}};
}

static Json::Object ClaimHourlyBonus(Call& call) {
  // This throws when the bonus isn't ready, so it has to come before the payment.
  hourlyBonus.Take(call);
  call.player.Pay(HourlyCoins(call));
  return DescribeHourlyBonus(call);
}

// The spin's reply names a sector by its place in this list, so the order has to be the one the
// client was shown.
static const std::vector<int> wheelSectors{500, 1000, 750, 2000, 500, 1500, 750, 5000};

static Json::Object DescribeWheel(Call& call) {
  const Moment secondsLeft = fortuneWheel.SecondsLeft(call);
  return {{"sectors", wheelSectors},
          {"coefficients", std::vector(7, 1.0)},  // one a day
          {"multiplier", 1.0},
          {"activeDays", Json::Array()},
          {"activeSectors", Json::Array()},
          {"isAvailable", secondsLeft == 0},
          {"timeToNextSpin", secondsLeft},
          {"paidSpins", call.player.record["fortuneWheel"]["paidSpins"].Integer()}};
}

static Json::Object SpinWheel(Call& call) {
  if (call.arguments["type"] == "paid") {
    // A paid spin leaves "readyAt" alone, so the free one of the day isn't used up by it.
    Json& paidSpins = call.player.record["fortuneWheel"]["paidSpins"];
    if (paidSpins.Integer() < 1) throw CommandError(WrongRequest, "No paid spins");
    paidSpins = paidSpins.Integer() - 1;
  } else {
    fortuneWheel.Take(call);  // also after an ad, which some have to watch for it
  }
  const int sector = Draw(call.game.random, wheelSectors.size());
  call.player.Pay(wheelSectors[sector]);
  // Here "sectors" holds the place of the sector, from 0, whereas in the configuration it holds
  // the sums: 3 stands for 2000 coins.
  return {{"activeSectors", Json::Array()},
          {"sectors", std::vector{sector}},
          {"totalReward", wheelSectors[sector]},
          {"multiplier", 1.0}};
}

static const Commands commands{{"hourlyBonus.configuration", DescribeHourlyBonus},
                               {"hourlyBonus.claim", ClaimHourlyBonus},
                               {"fortuneWheel.configuration", DescribeWheel},
                               {"fortuneWheel.spin", SpinWheel}};

}  // namespace backend
