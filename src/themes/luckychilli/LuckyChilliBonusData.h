#pragma once

#include "app/slot/ItemLocation.h"

namespace themes::luckychilli {

enum { BONUS_ICON_ID = 100, JACKPOT_ICON_ID = 101, BONUS_IDLE_ICON_ID = 102, JACKPOT_IDLE_ICON_ID = 103 };
enum { WILD_ICON = 0, WILD_ICON_SMALL = 9 };

// The hot coins and crowns on the reels, with what they are worth.
struct LuckyChilliCoins {
  struct Coin {
    app::ItemLocation location;
    int iconId = 0;
    int64_t coins = 0;
  };
  std::vector<Coin> all;

  // None where nothing is said of them.
  static std::optional<LuckyChilliCoins> Parse(const framework::JsonObject& data);
  const Coin* Find(const app::ItemLocation& location) const;
  int CountJackpots() const;
};

// The field of the bonus game, in which coins stay and all else turns again.
struct LuckyChilliBonusData {
  int bonusSpins = 0;                          // that are left
  std::vector<std::vector<int>> visibleState;  // the icons by reel, from the top row down
  LuckyChilliCoins coins;

  // An error for a field of another size.
  LuckyChilliBonusData() = default;
  LuckyChilliBonusData(const framework::JsonObject& data, size_t reels, size_t rows);
};

}  // namespace themes::luckychilli
