#include <algorithm>

#include "../Shop.h"
#include "../slots/SpinListener.h"

namespace backend {

// Each paid spin puts a part of its bet into the piggy bank, which the player can buy. The player's
// record["pig"] holds how much was "saved" since the last one was broken, and until when a full pig is a
// golden one, "saleUntil".

constexpr int64_t firstCoins = 100'000;  // each pig is worth its price from the beginning
constexpr int64_t mostCoins = 1'000'000;
constexpr int64_t percent = 50;
constexpr Moment saleTime = 3600;

static int64_t CoinsOf(const Player& player) { return firstCoins + player.record["pig"]["saved"].Integer(); }

static Json::Object DescribeAt(const Player& player, Moment now) {
  Json::Object pig{{"money", CoinsOf(player)},
                   {"cost", 4.99},
                   {"moneyboxLimitMoney", mostCoins},
                   {"moneyboxPercent", percent},
                   {"isBreaking", false},
                   {"autoOpen", player.record["pig"]["saved"].Integer() > 0},
                   {"showWindow", false},
                   {"payment", Json::Object{{"productId", "pig"}}}};
  const Moment saleLeft = player.record["pig"]["saleUntil"].Integer() - now;
  if (saleLeft > 0)
    pig["promo"] = Json::Object{{"endIn", saleLeft}, {"productId", "pig_sale"}, {"graphics", "Gold"}};
  return pig;
}
static Json::Object Describe(Call& call) { return DescribeAt(call.player, call.now); }

static Json::Object Break(Purchase& purchase) {
  const int64_t coins = CoinsOf(purchase.player);
  purchase.player.Pay(coins);
  purchase.player.record.Remove("pig");
  return {{"coins", coins}};
}

static void Feed(SpinOutcome& outcome) {
  Player& player = outcome.call.player;
  const int64_t room = mostCoins - CoinsOf(player);
  if (outcome.cost <= 0 || room <= 0) return;
  player.record["pig"]["saved"] =
      player.record["pig"]["saved"].Integer() + std::min(room, outcome.cost * percent / 100);
  if (CoinsOf(player) >= mostCoins) player.record["pig"]["saleUntil"] = outcome.call.now + saleTime;
  outcome.notifications.push_back(
      Json::Object{{"type", "moneybox"}, {"configMoneybox", DescribeAt(player, outcome.call.now)}});
}

static const Products products{
    {.id = "pig", .price = 1.99, .give = Break},
    {.id = "pig_sale", .price = 1.99, .card = {{"coins", 250'000}}, .give = Break}};
static const Commands commands{{"moneybox.configuration", Describe}, {"moneybox.breakDown", Describe}};
static const SpinListener listener(Feed);

}  // namespace backend
