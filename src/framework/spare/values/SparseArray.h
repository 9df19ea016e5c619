#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "framework/values/Errors.h"

namespace framework {

// Values that each take up a run of positions, as an item that spans several cells of a grid. The others read
// as empty.
template <class T>
class SparseArray {
 public:
  explicit SparseArray(int capacity = 0) { _items.reserve(size_t(capacity)); }

  T operator[](int index) const {
    const auto found = Find(index);
    return found == _items.end() ? T() : found->item;
  }
  // Takes the place of those that cover its first or last position; what lies between them stays, and hides
  // it.
  void Add(T value, int index, int size) {
    RemoveAt(index, size);
    _items.push_back({std::move(value), index, size});
  }
  void RemoveAt(int index, int size) {
    if (size < 1) throw OutOfRangeError("Size must be positive", "size");
    RemoveRunAt(index);
    if (size > 1) RemoveRunAt(int64_t(index) + size - 1);
  }
  int GetIndexOf(const T& item) const {
    const auto found = std::ranges::find(_items, item, &SparceArrayItem::item);
    if (found == _items.end()) throw OutOfRangeError("There is no such item", "item");
    return found->index;
  }
  void Clear() { _items.clear(); }

  struct SparceArrayItem {
    T item;
    int index, size;
  };
  // Each value once.
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.end(); }

 private:
  auto Find(int64_t index) const {
    return std::ranges::find_if(
        _items, [&](const auto& run) { return index >= run.index && index - run.index < run.size; });
  }
  void RemoveRunAt(int64_t index) {
    if (const auto found = Find(index); found != _items.end()) _items.erase(found);
  }

  std::vector<SparceArrayItem> _items;
};

}  // namespace framework
