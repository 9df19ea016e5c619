#pragma once

#include <memory>
#include <vector>

#include "app/slot/IReel.h"

namespace slot_machine {

// A strip that can be written on. Positions beyond its ends go round.
class Reel : public app::IReel {
 public:
  explicit Reel(std::shared_ptr<std::vector<int>> items) : _items(std::move(items)) {}  // shares the icons
  explicit Reel(const app::IReel& strip);                                               // copies the icons

  int GetItemIdByIndex(int index) const override { return At(index); }
  int Count() const override { return int(_items->size()); }
  std::vector<int> GetItems(int index, int count) const override;
  void ReplaceAll(int oldItemId, int newItemId) override;

  void SetItem(int index, int item) { At(index) = item; }
  void SetItems(int index, const std::vector<int>& items);

  static int NormalizeIndex(int index, int count);

 private:
  int& At(int index) const { return _items->at(size_t(NormalizeIndex(index, Count()))); }

  std::shared_ptr<std::vector<int>> _items;
};

// Where an icon begins on a strip. A tall icon takes a place for each of its rows, all with the same id.
struct ItemPosition {
  int reelPosition = 0;
  int itemId = 0;
  int itemHeight = 1;

  bool Match(int indexOnReel) const {
    return reelPosition <= indexOnReel && indexOnReel < reelPosition + itemHeight;
  }
};

}  // namespace slot_machine
