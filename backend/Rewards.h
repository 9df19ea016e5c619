#pragma once

#include <string>

#include "Player.h"

namespace backend {

class Game;

// Gives all that a reward, a gift or a purchase holds, by the names that clients know: "coins" or "money",
// "collectionPacks", "upgrades" of a wheel's colours, "inventories", "x2Exp" to "x8Exp", "booster",
// "x2HourlyBonus", "vipDuration". What else there is, such as dice, the feature itself gives.
//
// Boosters wait until the player starts them: record["waitingBoosters"] holds their seconds, as {"x2": 1800}.
void Grant(Player& player, const Json& reward, Moment now);

// Multiplies the player's experience from now on. In Cobbleton it waits, as all boosters there, for the next
// paid spin.
void StartBooster(const Game& game, Player& player, int multiplier, Moment seconds, Moment now);

// Gives coins that nobody came for in time: the lobby hands them over, with a word on what they are for.
void GiveLater(Player& player, int64_t coins, const char* english, const char* russian);

// Something that players have in numbers, such as spades. Its feature makes it known, with its picture's
// name:
//
//   static const Item spade{2, "spade"};
//
// The player's record["items"] holds how many there are, by the item's number.
class Item {
 public:
  Item(int id, std::string name);

  int64_t CountOf(const Player& player) const;
  void Add(Player& player, int64_t count) const;
  // False when the player hasn't got so many; none are taken then.
  bool Take(Player& player, int64_t count) const;

  const int id;
  const std::string name;
};

}  // namespace backend
