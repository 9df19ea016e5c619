#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game in which closed gems are opened until one of them ends it. Its outcome comes whole with the
// spin.
//
//   "key": "rarure777.bonusGame"
//   "gems": [2, 3, 5, "collect", "end", "end"]   in total bets; "collect" brings all that the closed ones
//   hold
class Gems : public BonusGame {
 public:
  explicit Gems(const Json& settings) : BonusGame(settings), _gems(settings["gems"].Items()) {
    if (std::ranges::none_of(_gems, IsMultiplier))
      throw std::invalid_argument("Nothing to win: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    auto gems = _gems;
    do std::ranges::shuffle(gems, turn.call.game.random);
    while (!IsMultiplier(gems.front()));
    const auto last = std::ranges::find_if_not(gems, IsMultiplier);
    const auto closed = last == gems.end() ? last : last + 1;

    int64_t sum = 0;
    Json::Array steps, couldBe;
    for (auto gem = gems.begin(); gem != gems.end(); ++gem) {
      const bool isOpened = gem < closed;
      (isOpened ? steps : couldBe).push_back(Describe(*gem));
      if (IsMultiplier(*gem) && (isOpened || (last != gems.end() && *last == "collect")))
        sum += gem->Integer();
    }
    return Json::Object{{"steps", steps}, {"couldBe", couldBe}, {"reward", sum * turn.TotalBet()}};
  }

 private:
  static bool IsMultiplier(const Json& gem) { return gem.Text().empty(); }
  static Json Describe(const Json& gem) {
    if (IsMultiplier(gem)) return Json::Object{{"type", "mult"}, {"mult", gem}};
    return Json::Object{{"type", gem}};
  }

  const Json::Array _gems;
};

}  // namespace

static const Feature::Registration<Gems> registration("gems");

}  // namespace backend
