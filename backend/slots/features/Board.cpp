#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game in which a token moves by dice along points to a chest. Its outcome comes whole with the spin.
//
//   "key": "pirates.bonusGame"
//   "points": 14                   before the chest; the token starts on the first
//   "money": [1, 2, 3, 5]          in total bets; lies on every third point
//   "attempts": 2                  points that give one more throw
//   "throws": 3
//   "chest": 20                    in total bets
class Board : public BonusGame {
 public:
  explicit Board(const Json& settings)
      : BonusGame(settings),
        _money(settings["money"].Integers()),
        _points(settings["points"].Integer()),
        _attempts(settings["attempts"].Integer()),
        _throws(settings["throws"].Integer(1)),
        _chest(settings["chest"].Integer()) {
    if (_money.empty() || _points < 2 || _attempts >= _points)
      throw std::invalid_argument("Leads nowhere: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    Random& random = turn.call.game.random;
    std::vector<int> money(size_t(_points), 0);
    for (size_t i = 2; i < money.size(); i += 3) money[i] = DrawFrom(random, _money);
    std::vector<bool> attempts(size_t(_points), false);
    for (int64_t placed = 0; placed < _attempts;) {
      const auto point = size_t(1 + Draw(random, size_t(_points - 1)));
      if (money[point] > 0 && ++placed) continue;  // coins are enough
      placed += !attempts[point];
      attempts[point] = true;
    }

    std::vector<int> steps;
    int64_t position = 0, sum = 0;
    for (int64_t left = _throws; left > 0 && position < _points; --left) {
      steps.push_back(1 + Draw(random, 6));
      sum += steps.back();
      position += steps.back();
      if (position >= _points) {
        sum += _chest;
      } else {
        sum += money[size_t(position)];
        left += attempts[size_t(position)];
      }
    }
    Json::Array map;
    for (size_t i = 0; i < money.size(); ++i)
      map.push_back(Json::Object{{"money", money[i]}, {"attempt", bool(attempts[i])}});
    return Json::Object{{"steps", steps}, {"map", map}, {"position", 0}, {"reward", sum * turn.TotalBet()}};
  }

 private:
  const std::vector<int> _money;
  const int64_t _points, _attempts, _throws, _chest;
};

}  // namespace

static const Feature::Registration<Board> registration("board");

}  // namespace backend
