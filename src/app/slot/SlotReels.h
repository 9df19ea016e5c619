/*
 * Holds the strips of a slot behind the IReel interface, either handed in ready-made or read from
 * JSON into the nested Reel.
 */
#pragma once

#include <memory>
#include <vector>

#include "IReel.h"
#include "framework/json/Json.h"

namespace app {

// The reel strips of a slot.
class SlotReels {
 public:
  class Reel;

  explicit SlotReels(std::vector<std::shared_ptr<IReel>> reels) : _reels(std::move(reels)) {}
  explicit SlotReels(const framework::JsonArray& array);

  int Count() const { return int(_reels.size()); }
  // An index out of range throws, a negative one too. The reel is shared, not copied: ReplaceAll
  // on it changes this strip for everyone.
  std::shared_ptr<IReel> GetReel(int index) const { return _reels.at(size_t(index)); }

 private:
  std::vector<std::shared_ptr<IReel>> _reels;
};

using ISlotReels = const SlotReels;

class SlotReels::Reel : public IReel {
 public:
  explicit Reel(std::vector<int> items);

  int GetItemIdByIndex(int index) const override;
  int Count() const override { return int(_items.size()); }
  std::vector<int> GetItems(int index, int count) const override;
  void ReplaceAll(int oldItemId, int newItemId) override;

 private:
  std::vector<int> _items;
};

}  // namespace app
