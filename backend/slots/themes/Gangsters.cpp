/*
 * Adds multiplied wilds, shots, a filling bag and a card game to the spins of a slot. OnSpin works
 * on the last stop of a round: a paid one may get its wilds multiplied and then feeds the bag, a
 * free one may be shot at. If that stop opens the bonus game, the first hand goes into turn.state,
 * where Step changes it until picksLeft is 0. The bag lives there too, so it fills from spin to
 * spin, and OnOpen shows both again.
 */
#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"
#include "../Theme.h"

namespace backend {

namespace {

// Some wilds multiply the lines that go through them. In free spins icons are shot at, and some turn wild. A
// bag takes a share of each bet, until enough money clips have landed.
//
// In the bonus game the player draws cards up to 21, each for a total bet; with more he gets but one bet.
class Gangsters : public Theme {
 public:
  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    if (round.free) {
      Shoot(turn, stop);
    } else {
      MultiplyWilds(turn, stop);
      FillBag(turn, stop);
    }
    if (!stop.bonusGame) return;
    Json game = Json::Object{{"picksLeft", 1}, {"coins", 0}};
    // Deals anew while two cards make 21 or more, so that a choice is left: ace and king (21) or
    // two aces (22) are thrown away.
    do {
      game["cards"] = game["rate"] = Json::Array();
      DrawCard(turn, game);
      DrawCard(turn, game);
    } while (Sum(game) >= full);
    round.choices[GameKey()] = Describe(game);
    turn.state["bonusGame"] = std::move(game);
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    savedState["extra"]["cashback"] = DescribeBag(turn);
    const Json& game = std::as_const(turn.state)["bonusGame"];
    if (!game.IsNull()) savedState["choices"][GameKey()] = Describe(game);
  }

  void PlayGame(Turn& turn) const override {
    // Below 15 he draws. From there on false reaches Step as 0, which ends the game.
    constexpr int enough = 15;
    while (!std::as_const(turn.state)["bonusGame"].IsNull())
      Choose(turn, GameKey(), Sum(std::as_const(turn.state)["bonusGame"]) < enough);
  }

 protected:
  Json::Object Step(Turn& turn, Json& game, int64_t drawsCard) const override {
    if (drawsCard) DrawCard(turn, game);
    const int sum = Sum(game);
    // Reaching 21 ends the game as standing does. Standing at 18 pays 18 total bets, 21 pays 21,
    // and 24 pays one.
    const bool isOver = !drawsCard || sum >= full;
    if (isOver) {
      game["coins"] = (sum > full ? 1 : sum) * turn.TotalBet();
      game["picksLeft"] = 0;
    }
    Json::Object answer{{"coins", game["coins"]}, {"notifications", Json::Array()}};
    if (drawsCard) answer["extra"] = Json::Object{{GameKey(), Describe(game)}};
    return answer;
  }

 private:
  static constexpr int full = 21, clip = 10, clipsToOpen = 10, share = 10;  // percent of a bet

  static int Sum(const Json& game) {
    const auto rate = game["rate"].Integers();
    return std::accumulate(rate.begin(), rate.end(), 0);
  }
  static void DrawCard(Turn& turn, Json& game) {
    // An ace is 11, never 1. Nothing records the cards dealt, so the same one can come twice in a
    // hand.
    static const std::vector<std::pair<const char*, int>> values{
        {"2", 2}, {"3", 3},   {"4", 4},  {"5", 5},  {"6", 6},  {"7", 7}, {"8", 8},
        {"9", 9}, {"10", 10}, {"J", 10}, {"Q", 10}, {"K", 10}, {"A", 11}};
    constexpr std::string_view suits = "DHCS";
    Random& random = turn.call.game.random;
    const auto& [name, points] = DrawFrom(random, values);
    game["cards"].Add(std::string(name) + DrawFrom(random, suits));
    game["rate"].Add(points);
  }
  static Json Describe(const Json& game) {
    return Json::Object{{"cards", game["cards"]}, {"rate", game["rate"]}};
  }

  // Every third wild multiplies, and is an icon of its own from then on.
  static void MultiplyWilds(Turn& turn, Stop& stop) {
    constexpr int firstMultiplying = 15;
    static const std::vector<int> multipliers{2, 2, 2, 3, 3, 4};
    Random& random = turn.call.game.random;
    Json wilds = Json::Array();
    for (const auto& [reel, row] : FindIcon(stop, turn.slot.wild)) {
      if (Draw(random, 3) > 0) continue;
      const int multiplier = DrawFrom(random, multipliers);
      wilds.Add(std::vector{reel, row, multiplier});
      // The first multiplied wild copies the grid; stop.icons keeps the plain wild.
      if (stop.left.empty()) stop.left = stop.icons;
      // Multiplier 2 becomes icon 15, 3 becomes 16 and 4 becomes 17.
      stop.left[size_t(reel)][size_t(row)] = firstMultiplying + multiplier - 2;
      for (auto& line : stop.lines) {
        if (reel >= line.matches || turn.slot.lines[size_t(line.id)][size_t(reel)] != row) continue;
        // The total gets just the gain, so it is raised before the line's own reward changes.
        // Wilds on one line multiply each other: with 2 and 3, a line of 10 adds 10, then 40, and
        // ends at 60.
        stop.reward += line.reward * (multiplier - 1);
        line.reward *= multiplier;
      }
    }
    if (!wilds.Items().empty()) stop.extra["wilds"] = std::move(wilds);
  }

  static void Shoot(Turn& turn, Stop& stop) {
    constexpr int highestIcon = 8;
    Random& random = turn.call.game.random;
    if (Draw(random, 2) == 0) return;
    std::vector<Cell> cells;
    for (int reel = 0; reel < int(stop.icons.size()); ++reel)
      for (int row = 0; row < turn.slot.rows; ++row)
        if (stop.icons[size_t(reel)][size_t(row)] <= highestIcon) cells.push_back({reel, row});
    std::ranges::shuffle(cells, random);
    // Three to five shots, but no more than there are cells, or resize would add cells that nobody
    // chose.
    cells.resize(std::min<size_t>(cells.size(), size_t(3 + Draw(random, 3))));
    Json hits = Json::Array();
    std::vector<Cell> wilds;
    for (const Cell& cell : cells) {
      const bool turnsWild = Draw(random, 2) == 0;
      hits.Add(std::vector{cell.reel, cell.row, int(turnsWild)});
      if (turnsWild) wilds.push_back(cell);
    }
    Stop changed = stop;
    SetIcons(changed, wilds, turn.slot.wild);
    // Has to be read before changed is moved away in the next line.
    stop.left = changed.icons;
    WinAs(turn.slot, stop, std::move(changed));
    stop.extra["icons"] = std::move(hits);
  }

  // A full bag is told as it was.
  static void FillBag(Turn& turn, Stop& stop) {
    Json& bag = turn.state["bag"];
    // Rounded to whole coins: a bet of 26 adds 3, one of 4 adds nothing.
    bag["coins"] += std::llrint(float(share) / 100 * float(turn.TotalBet()));
    bag["icons"] += int64_t(FindIcon(stop, clip).size());
    stop.extra["cashback"] = DescribeBag(turn);
    if (bag["icons"].Integer() < clipsToOpen) return;
    stop.jackpot = bag["coins"].Integer();
    // Clips beyond ten stay for the next bag, so 12 leave 2, while the coins start again from 0.
    bag["icons"] -= clipsToOpen;
    bag["coins"] = 0;
  }
  static Json DescribeBag(const Turn& turn) {
    const Json& bag = std::as_const(turn.state)["bag"];
    return Json::Object{{"icons", bag["icons"].Integer()},
                        {"limit", clipsToOpen},
                        {"coins", bag["coins"].Integer()},
                        {"rate", share}};
  }
};

}  // namespace

static const Theme::Registration<Gangsters> registration("gangsters");

}  // namespace backend
