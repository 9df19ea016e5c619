/*
 * Turns runs of equal ids on a strip into single icons with a height. GetItems first has
 * GetValidRange widen the places asked for, then steps over them icon by icon, while CreateItems
 * takes its ids as they are and widens nothing.
 */
#include "ReelItemFactoryExtension.h"

#include <fmt/format.h>

#include <numeric>

#include "framework/values/Errors.h"

namespace slot_machine::ReelItemFactoryExtension {

std::vector<engine::Ref<app::IReelItem>> CreateItems(IReelItemFactory& factory,
                                                     const std::vector<int>& itemIds) {
  std::vector<engine::Ref<app::IReelItem>> items(itemIds.size());
  for (size_t i = 0; i < items.size();) {
    auto& item = items[i] = factory.CreateItem(itemIds[i]);
    // With heights of 3 for id 7 and 1 for id 2, the ids 7 7 7 2 fill places 0 and 3 and leave 1
    // and 2 null. At least one place is passed, so the loop always ends.
    i += size_t(std::max(item->ItemHeight(), 1));
  }
  return items;
}

Range GetValidRange(const app::IReel& reel, IReelItemFactory& factory, int index, int count) {
  // Bounds the walk over a strip without gaps: 3 places of a strip of 10 may grow to 26, and then
  // it throws.
  const int limit = 2 * (count + reel.Count());
  int start = index, end = index + count - 1;
  const auto isTall = [&](int place) { return factory.GetItemHeight(reel.GetItemIdByIndex(place)) != 1; };
  const auto widen = [&](int& edge, int step) {
    if (!isTall(edge)) return;
    while (isTall(edge + step)) {
      edge += step;
      if (end - start + 1 > limit)
        throw framework::ArgumentError(
            fmt::format("Bad reel format. Need gaps between wide items. Bad item id:{} index:{} count:{}",
                        reel.GetItemIdByIndex(edge), index, count),
            "reel");
    }
  };
  // On the strip 1 7 7 7 2, where 7 is three high, index 2 and count 1 widen to places 1 to 3,
  // which gives {1, 3}. Neighbouring tall icons count as one run, whatever their ids.
  widen(start, -1);
  widen(end, 1);
  return {start, end - start + 1};
}

void GetItems(const app::IReel& reel, IReelItemFactory& factory, int index, int count,
              std::vector<ItemPosition>& result) {
  const auto [start, length] = GetValidRange(reel, factory, index, count);
  result.clear();
  for (int place = start; place < start + length; place += result.back().itemHeight) {
    const int id = reel.GetItemIdByIndex(place);
    // A height below 1 counts as 1, or the loop would stay at this place.
    result.push_back({place, id, std::max(factory.GetItemHeight(id), 1)});
  }
}

int GetHeight(const std::vector<ItemPosition>& items) {
  return std::accumulate(items.begin(), items.end(), 0,
                         [](int sum, const ItemPosition& item) { return sum + item.itemHeight; });
}

}  // namespace slot_machine::ReelItemFactoryExtension
