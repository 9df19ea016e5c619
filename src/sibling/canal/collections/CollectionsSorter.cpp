/*
 * Gives each pack a number from its level, progress and the current tasks, and sorts by it, lowest
 * first. Equal numbers keep their former order.
 */
#include "CollectionsSorter.h"

#include <algorithm>

#include "sibling/canal/tasks/DwTasks.h"

namespace sibling::canal {

bool IsActiveInTasksPack(const CollectionPack& pack) {
  return std::ranges::any_of(DwTasks::Current().All(), [&](const DwTask& task) {
    if (task.taskType == DwTaskType::FirstCollectionItem)
      return std::ranges::count(pack.items, task.goal, &CollectionItem::id) > 0;
    return task.taskType == DwTaskType::SecondCollectionItem && pack.reward.item.id == task.goal;
  });
}

float GetCollectionPackOrder(const CollectionPack& pack, bool isActiveInTasks) {
  if (pack.type == DwCollectionType::SecondLevel) return 1 - pack.Progress();
  if (pack.CanCollect()) return pack.reward.key == CollectionKeyType::None ? -50 : -100;
  // With 3 of 5 finds a drawer gets 0.4 if asked for, else 1.4. An incomplete one that is asked
  // for never exceeds 1, and others stay above it.
  return (isActiveInTasks ? 1.f : 2.f) - pack.Progress();
}

std::vector<CollectionPack> SortCollectionPacks(std::vector<CollectionPack> packs) {
  std::ranges::stable_sort(packs, {}, [](const CollectionPack& pack) {
    return GetCollectionPackOrder(pack, IsActiveInTasksPack(pack));
  });
  return packs;
}

}  // namespace sibling::canal
