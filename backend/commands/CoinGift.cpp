#include <utility>

#include "../Game.h"

namespace backend {

// Newcomers are given coins before their first spin. The player's record["giftAtStart"] holds how many are left
// to take. Scripts count from the first coins, so there the gift comes only by that number.
static int64_t GiftOf(const Call& call) {
  constexpr int64_t gift = 1000;
  const Json& left = std::as_const(call.player.record)["giftAtStart"];
  return left.IsNull() && call.game.hasCalendar ? gift : left.Integer();
}

static Json::Object Describe(Call& call) { return {{"initMoney", GiftOf(call)}}; }

static Json::Object Give(Call& call) {
  call.player.Pay(GiftOf(call));
  call.player.record["giftAtStart"] = 0;
  return {};
}

static const Commands commands{{"user.getInitialMoney", Describe}, {"user.applyInitialMoney", Give}};

}  // namespace backend
