/*
 * Turns the server's JSON into a list of coins and a grid of icons by reel. The grid's size is
 * checked on construction, so those who use it can index every cell without asking again.
 */
#include "LuckyChilliBonusData.h"

#include <algorithm>

#include "framework/values/Errors.h"

namespace themes::luckychilli {

std::optional<LuckyChilliCoins> LuckyChilliCoins::Parse(const framework::JsonObject& data) {
  const auto state = data ? data.GetArray("luckyChilli.bonusState") : nullptr;
  if (!state) return {};
  LuckyChilliCoins coins;
  for (int i = 0; i < state.Count(); ++i) {
    const auto entry = state.GetArray(i);
    // An entry is reel, row, icon, coins: [2, 1, 100, 5000] is a hot coin worth 5000 on reel 2,
    // row 1.
    coins.all.push_back({{entry.GetInt(0), entry.GetInt(1)}, entry.GetInt(2), entry.GetInt64(3)});
  }
  return coins;
}

// The pointer leads into the vector and is good only until that changes.
const LuckyChilliCoins::Coin* LuckyChilliCoins::Find(const app::ItemLocation& location) const {
  const auto coin = std::ranges::find(all, location, &Coin::location);
  return coin == all.end() ? nullptr : &*coin;
}

int LuckyChilliCoins::CountJackpots() const {
  return int(std::ranges::count(all, int(JACKPOT_ICON_ID), &Coin::iconId));
}

LuckyChilliBonusData::LuckyChilliBonusData(const framework::JsonObject& data, size_t reels, size_t rows)
    : bonusSpins(data.GetInt("luckyChilli.bonusRespins")),
      coins(LuckyChilliCoins::Parse(data).value_or(LuckyChilliCoins())) {
  const auto map = data.GetArray("luckyChilli.bonusMap");
  for (int i = 0; map && i < map.Count(); ++i) {
    visibleState.push_back(map.GetIntArray(i));
    // The field is made of single cells, so a column 0, 4, 0 becomes 9, 4, 9.
    std::ranges::replace(visibleState.back(), int(WILD_ICON), int(WILD_ICON_SMALL));
  }
  // A missing map leaves no reels at all and so fails here too, as does a single reel of the wrong
  // length.
  const bool fits = visibleState.size() == reels &&
                    std::ranges::all_of(visibleState, [&](const auto& reel) { return reel.size() == rows; });
  if (!fits) throw framework::FormatError("Wrong bonus game data");
}

}  // namespace themes::luckychilli
