#pragma once

#include <vector>

namespace app {

// A strip of icon ids, which goes round.
class IReel {
 public:
  virtual ~IReel() = default;
  virtual int GetItemIdByIndex(int index) const = 0;
  virtual int Count() const = 0;
  virtual std::vector<int> GetItems(int index, int count) const = 0;
  virtual void ReplaceAll(int oldItemId, int newItemId) = 0;
};

}  // namespace app
