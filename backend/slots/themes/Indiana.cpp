/*
 * Multiplies the wins of a cascade and runs two choices: a mask for free spins, and where to stop
 * in a row of numbers. When a paid round wins free spins, OnSpin takes them out and stores an
 * offer of masks with the bet. Choose turns the accepted offer into the mask and the spins left,
 * which later rounds use, and passes other keys on to Theme::Choose. The bonus numbers are all
 * drawn in OnSpin, so Step just looks up the one taken.
 */
#include <algorithm>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"
#include "../Theme.h"

namespace backend {

namespace {

// Each fall of a cascade multiplies what it wins. Before his free spins the player chooses a mask, which
// multiplies that once more, and adds itself for each wild that has won.
//
// In the bonus game the player sees one number after another, and takes the one at which he stops.
class Indiana : public Theme {
 public:
  void OnSpin(Turn& turn, Round& round) const override {
    Multiply(turn, round);
    if (round.free) {
      for (Stop& stop : round.spin) stop.extra[maskKey] = std::as_const(turn.state)["mask"];
    } else if (round.FreeSpins() > 0) {
      // The spins come with the chosen mask instead: 15, 8 or 5 of them.
      for (Stop& stop : round.spin) stop.freeSpins = 0;
      turn.state["offers"][maskChoice] = round.choices[maskChoice] = Masks();
      turn.state["maskBet"] = turn.state["bet"];
    }
    if (!round.HasBonusGame()) return;
    Json::Array steps;
    for (int i = 0; i < torches; ++i) {
      const int points = DrawFrom(turn.call.game.random, numbers);
      // Points and their worth at the present bet: 12 points at a bet of 20 are stored as 12 and
      // 240.
      steps.push_back(Json::Array{points, points * turn.TotalBet()});
    }
    round.choices[GameKey()] = steps;
    turn.state["bonusGame"] = Json::Object{{"picksLeft", 1}, {"coins", 0}, {"steps", std::move(steps)}};
  }

  void OnOpen(Turn& turn, Json& configuration, Json& savedState) const override {
    configuration["extra"]["multipliers"] = std::vector(std::begin(ladder), std::end(ladder));
    if (turn.HasFreeSpins()) savedState["extra"][maskKey] = std::as_const(turn.state)["mask"];
    const Json& game = std::as_const(turn.state)["bonusGame"];
    if (game.IsNull()) return;
    savedState["choices"][GameKey()] = game["steps"];
    savedState["extra"]["indiana.lastBet"] = turn.TotalBet();
  }

  Json::Object Choose(Turn& turn, const std::string& key, int64_t value) const override {
    if (key != maskChoice) return Theme::Choose(turn, key, value);
    const auto options = std::as_const(turn.state)["offers"][maskChoice].Items();
    if (value < 0 || value >= std::ssize(options)) throw CommandError(WrongRequest, "No such choice");
    const Json& option = options[size_t(value)];
    turn.state["offers"].Remove(maskChoice);
    turn.state["mask"] = Json::Object{{"color", option["color"]}, {"multiplier", option["multiplier"]}};
    // Asked before the spins are added below. Without free spins left, the new ones run at the bet
    // that won them; otherwise the bet stays as it is.
    if (!turn.HasFreeSpins()) turn.state["bet"] = turn.state["maskBet"];  // the offer may be older
    turn.state["freeSpinsLeft"] += option["spins"].Integer();
    return {{"freeSpinsEarned", option["spins"]}, {"notifications", Json::Array()}};
  }

  // Takes any mask, and the first number that is above the average.
  void PlayGame(Turn& turn) const override {
    if (!std::as_const(turn.state)["offers"][maskChoice].IsNull())
      Choose(turn, maskChoice, Draw(turn.call.game.random, Masks().size()));
    const auto steps = std::as_const(turn.state)["bonusGame"]["steps"].Items();
    if (steps.empty()) return;
    // The numbers average about 10.9, so 12 is the first above that. With 5, 8, 15 he stops at
    // index 2; if the first five are all lower, he gets the last, whatever it is.
    size_t taken = 0;
    while (taken + 1 < steps.size() && steps[taken].Items()[0].Integer() < 12) ++taken;
    Choose(turn, GameKey(), int64_t(taken));
  }

 protected:
  Json::Object Step(Turn&, Json& game, int64_t step) const override {
    const auto steps = std::as_const(game)["steps"].Items();
    if (step < 0 || step >= std::ssize(steps)) throw CommandError(WrongRequest, "No such choice");
    game["coins"] = steps[size_t(step)].Items()[1];
    game["picksLeft"] = 0;
    return {{"coins", game["coins"]}, {"index", step}, {"notifications", Json::Array()}};
  }

 private:
  static constexpr auto maskKey = "indiana.freeSpin", maskChoice = "freeSpin";
  static constexpr int torches = 6, ladder[] = {1, 2, 3, 5},
                       numbers[] = {3, 4, 5, 6, 7, 8, 10, 12, 15, 20, 30};

  static Json::Array Masks() {
    const auto describe = [](const char* color, int spins, int multiplier) {
      return Json::Object{{"color", color}, {"spins", spins}, {"multiplier", multiplier}};
    };
    // More spins go with a smaller multiplier: the products are 15, 16 and 15.
    return {describe("ra", 15, 1), describe("bastet", 8, 2), describe("anubis", 5, 3)};
  }

  static void Multiply(const Turn& turn, Round& round) {
    // A paid round counts with 1, whatever mask the state still holds.
    const int64_t mask = round.free ? std::as_const(turn.state)["mask"]["multiplier"].Integer(1) : 1;
    int64_t added = 0;
    for (size_t link = 0; link < round.spin.size(); ++link) {
      Stop& stop = round.spin[link];
      // Falls after the fourth stay at 5. The factor is fixed before this fall's wilds are added,
      // so they count from the next one: with mask 3 and two winning wilds in the first fall, that
      // fall is paid by 3 and the second by 2 * 3 + 6 = 12.
      const int64_t factor = ladder[std::min(link, std::size(ladder) - 1)] * mask + added;
      const auto winning = WinningCells(turn.slot, stop);
      // A mask of 1 adds nothing for its wilds.
      if (mask > 1)
        added += mask * std::ranges::count_if(winning, [&](const Cell& cell) {
                   return stop.icons[size_t(cell.reel)][size_t(cell.row)] == turn.slot.wild;
                 });
      for (auto& line : stop.lines) line.reward *= factor;
      stop.reward *= factor;
    }
  }
};

}  // namespace

static const Theme::Registration<Indiana> registration("indiana");

}  // namespace backend
