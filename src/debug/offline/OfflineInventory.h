#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "framework/json/Json.h"

namespace debug {

// The spades and lanterns for which the offline hunt and its games are played. They only get fewer.
class OfflineInventory {
 public:
  static constexpr int spade = 2, lantern = 8;
  static OfflineInventory& Current();

  int64_t AmountOf(int id) const;
  bool Spend(int id, int64_t amount);  // false, and nothing is taken, where there isn't enough
  framework::JsonObject Describe() const;

 private:
  struct Item {
    int id;
    int64_t amount;
    std::string name;
    DESCRIBE(Item, (), id, amount, name)
  };
  std::vector<Item> _items{{lantern, 100, "lantern"}, {spade, 1000, "spade"}};
};

}  // namespace debug
