#include <algorithm>

#include "../Rewards.h"
#include "../Shop.h"
#include "../slots/SpinListener.h"

namespace backend {

// VIP players get coins and packs once a day. The player's record["vip"] holds when the status ends,
// "until", when the next bonus is ready, "nextBonusAt", and how long the status costs less, "saleUntil".

constexpr Moment duration = 30 * day;
constexpr int64_t bonusCoins = 50'000;
constexpr int64_t bonusPacks = 2;

static Moment SecondsLeft(const Call& call, std::string_view what) {
  return std::max<Moment>(call.player.record["vip"][what].Integer() - call.now, 0);
}

// What was ready before the status ended can still be claimed.
static bool IsBonusReady(Call& call) {
  SecondsUntil(call.player.record["vip"]["nextBonusAt"], call.now, day);
  const Json& vip = std::as_const(call.player.record)["vip"];
  const Moment until = vip["until"].Integer();
  return until > 0 && vip["nextBonusAt"].Integer() <= std::min(call.now, until);
}

static Json::Object Describe(Call& call) {
  const auto payment = [](const char* type, const char* product) {
    return Json::Object{{"type", type}, {"productId", product}};
  };
  return {{"bonusCanClaim", IsBonusReady(call)},
          {"bonusTimeLeft", SecondsLeft(call, "nextBonusAt")},
          {"bonusCoins", bonusCoins},
          {"bonusTickets", bonusPacks},
          {"vipTimeLeft", SecondsLeft(call, "until")},
          {"vipDuration", duration},
          {"promoTimeLeft", SecondsLeft(call, "until") > 0 ? 0 : SecondsLeft(call, "saleUntil")},
          {"showWindow", true},
          {"payments", Json::Array{payment("regularPayment", "vip"), payment("timerPayment", "vip_sale"),
                                   payment("prolongPayment", "vip_more")}}};
}

static Json::Object Claim(Call& call) {
  if (!IsBonusReady(call)) throw CommandError(WrongRequest, "VIP bonus is not ready");
  call.player.record["vip"]["nextBonusAt"] = call.now + day;
  Grant(call.player, Json::Object{{"coins", bonusCoins}, {"collectionPacks", bonusPacks}}, call.now);
  return Describe(call);
}

static Json::Object Prolong(Purchase& purchase) {
  Json& until = purchase.player.record["vip"]["until"];
  until = std::max(until.Integer(), purchase.now) + duration;
  return {};
}

// The levels 8, 13, 18 and so on have an offer for those who have no VIP status. The news of the level bring
// it, or else the slot that is opened next. Newcomers reach the next of these levels while the sale goes on,
// which they have heard of.
static void OfferAtLevel(SpinOutcome& outcome) {
  constexpr int firstLevel = 8, levels = 5;
  constexpr Moment saleTime = 3600;
  if (SecondsLeft(outcome.call, "until") > 0 || SecondsLeft(outcome.call, "saleUntil") > 0) return;
  const int last = outcome.call.player.Level();
  for (int level = last - outcome.levels + 1; level <= last; ++level) {
    if (level < firstLevel || (level - firstLevel) % levels != 0) continue;
    Json& vip = outcome.call.player.record["vip"];
    vip["saleUntil"] = outcome.call.now + saleTime;
    const Json windows = Json::Array{"BuyVipStatusDiscountWindow"};
    const auto news = std::ranges::find_if(outcome.notifications, [level](const Json& each) {
      return each["type"] == "levelUp" && each["level"] == level;
    });
    (news == outcome.notifications.end() ? vip : *news)["windows"] = windows;
  }
}

static const Products products{
    {.id = "vip", .price = 4.99, .give = Prolong},
    {.id = "vip_sale", .price = 2.99, .card = {{"plusPercentage", 40}}, .give = Prolong},
    {.id = "vip_more", .price = 3.99, .give = Prolong}};
static const Commands commands{{"vip.configuration", Describe}, {"vip.bonusClaim", Claim}};
static const SpinListener listener(OfferAtLevel);

}  // namespace backend
