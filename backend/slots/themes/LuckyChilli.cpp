/*
 * Draws a worth for each coin on the last stop and runs the respin game that such a stop can open.
 * OnSpin stores the reels as map and the coins as field, a list of reel, row, icon and coins. Step
 * redraws the loose cells of map, adds what lands to field, then sets the tries and counts the
 * coins anew from it. Describe makes what the player is sent at the start, after a step and when
 * the slot is opened again.
 */
#include <algorithm>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"
#include "../Theme.h"

namespace backend {

namespace {

// Coins on the reels bear a number. Enough of them start a game in which they stay while all other cells turn
// again. Each step ends with one try less, or with all three again when something has landed. In the end all
// coins are paid, and one of the jackpots for enough crowns.
class LuckyChilli : public Theme {
 public:
  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    Json coins = Json::Array();
    for (const Cell& cell : FindIcon(stop, turn.slot.bonus))
      coins.Add(WriteCoin(cell, turn.slot.bonus, DrawCoins(turn)));
    // Set even when empty, so that a spin without coins clears those of the one before.
    turn.state["coins"] = coins;
    if (coins.Items().empty()) return;
    stop.extra[coinsKey] = coins;
    if (!stop.bonusGame) return;
    turn.state["bonusGame"] =
        Json::Object{{"picksLeft", tries}, {"coins", 0}, {"map", stop.icons}, {"field", std::move(coins)}};
    round.choices[GameKey()] = Describe(turn.state["bonusGame"]);
  }

  void OnOpen(Turn& turn, Json& configuration, Json& savedState) const override {
    Json::Array jackpots;
    for (const auto& [count, multiplier] : Jackpots()) jackpots.push_back(std::vector{count, multiplier});
    configuration["extra"]["jackpot_mults"] = std::move(jackpots);
    const Json& game = std::as_const(turn.state)["bonusGame"];
    if (!std::as_const(turn.state)["coins"].IsNull()) savedState["extra"][coinsKey] = turn.state["coins"];
    if (game.IsNull()) return;
    savedState["choices"][GameKey()] = Describe(game);
    // Replaces the whole extra, with the coins set above, as field may hold more by now. So
    // lastBet must come after it.
    savedState["extra"] = Describe(game);
    savedState["extra"]["lastBet"] = turn.TotalBet();
  }

  void PlayGame(Turn& turn) const override {
    while (!std::as_const(turn.state)["bonusGame"].IsNull()) Choose(turn, GameKey(), 1);
  }

 protected:
  Json::Object Step(Turn& turn, Json& game, int64_t) const override {
    Random& random = turn.call.game.random;
    constexpr int coinIn1000 = 45, crownIn1000 = 12, highestIcon = 8;
    std::vector<Cell> landed;
    std::vector<std::vector<int>> map;
    for (const Json& reel : std::as_const(game)["map"].Items()) map.push_back(reel.Integers());
    for (int reel = 0; reel < int(map.size()); ++reel)
      for (int row = 0; row < turn.slot.rows; ++row) {
        int& icon = map[size_t(reel)][size_t(row)];
        // Coins and crowns stay, and what has landed is not entered in field twice.
        if (icon == turn.slot.bonus || icon == crown) continue;
        const int drawn = Draw(random, 1000);
        // Of the numbers 0 to 999, those up to 44 give a coin, 45 to 56 a crown, and the rest an
        // icon from 1 to 8.
        icon = drawn < coinIn1000                 ? turn.slot.bonus
               : drawn < coinIn1000 + crownIn1000 ? crown
                                                  : 1 + Draw(random, highestIcon);
        // Relies on the slot's bonus icon being numbered above 8, as crown is.
        if (icon <= highestIcon) continue;
        landed.push_back({reel, row});
        game["field"].Add(WriteCoin({reel, row}, icon, icon == crown ? 0 : DrawCoins(turn)));
      }
    game["map"] = map;
    const int64_t left = game["picksLeft"].Integer();
    const bool isFull = game["field"].Items().size() == map.size() * size_t(turn.slot.rows);
    // A full grid ends the game at once. Otherwise a last try without a landing goes from 1 to 0,
    // and one with a landing back to 3.
    game["picksLeft"] = isFull ? 0 : landed.empty() ? left - 1 : tries;
    game["coins"] = CountCoins(turn, game);
    Json extra = Describe(game);
    // Here left is still the count before this step, so 1 means the last try.
    if (left == 1) extra["luckyChilli.intrigueIcons"] = WriteCells(landed);
    return {{"coins", game["coins"]}, {"extra", std::move(extra)}, {"notifications", Json::Array()}};
  }

 private:
  static constexpr auto coinsKey = "luckyChilli.bonusState";
  static constexpr int tries = 3, crown = 101;
  // How many crowns win it, and how many total bets it is worth.
  static const std::vector<std::pair<int, int>>& Jackpots() {
    static const std::vector<std::pair<int, int>> jackpots{{2, 10}, {3, 50}, {4, 500}};
    return jackpots;
  }

  static int64_t DrawCoins(Turn& turn) {
    static const std::vector<int> halfBets{1, 1, 1, 2, 2, 2, 2, 3, 4, 6, 10};
    const int drawn = DrawFrom(turn.call.game.random, halfBets);
    // Multiplied before it is halved, to lose less: 3 half bets at a bet of 5 give 7. At a bet of
    // 1, one half would give 0, so 1 is the least.
    return std::max<int64_t>(1, drawn * turn.TotalBet() / 2);
  }
  static Json WriteCoin(const Cell& cell, int icon, int64_t coins) {
    return Json::Array{cell.reel, cell.row, icon, coins};
  }
  static Json Describe(const Json& game) {
    return Json::Object{{"luckyChilli.bonusRespins", game["picksLeft"]},
                        {"luckyChilli.bonusMap", game["map"]},
                        {coinsKey, game["field"]}};
  }
  static int64_t CountCoins(const Turn& turn, const Json& game) {
    int64_t coins = 0;
    int crowns = 0;
    for (const Json& entry : game["field"].Items()) {
      coins += entry.Items()[3].Integer();
      crowns += entry.Items()[2] == crown;
    }
    int64_t jackpot = 0;
    // The list must rise by crowns, for the last match stands: three crowns first set 10 bets,
    // then 50, and win 50 alone. More than four still win 500.
    for (const auto& [count, multiplier] : Jackpots())
      if (crowns >= count) jackpot = multiplier * turn.TotalBet();
    return coins + jackpot;
  }
};

}  // namespace

static const Theme::Registration<LuckyChilli> registration("luckyChilli");

}  // namespace backend
