#pragma once

#include <vector>

#include "framework/json/Json.h"

namespace app {

// An array of arrays of numbers, such as reel strips. A missing array is an error.
inline std::vector<std::vector<int>> ReadLists(const framework::JsonArray& array) {
  std::vector<std::vector<int>> lists;
  for (int i = 0; i < array.Count(); ++i) lists.push_back(array.GetIntArray(i));
  return lists;
}

}  // namespace app
