#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace engine {

// Lays its active children out in rows of equal cells. The first one stands at its origin, the rows go down.
class Grid : public Component {
 public:
  void Reposition();
  // The children that get a cell, in their order.
  std::vector<SceneObject*> Items() const;

  float cellWidth = 1;
  float cellHeight = 1;
  int columns = 0;          // 0 puts all into one row
  bool sortByName = false;  // "10" comes after "9"
  bool isCentered = false;  // the origin is the middle of each row, also of a shorter last one
  float longest = 0;        // the items of what would be a longer row shrink; 0 never does that

  void OnStart() override { Reposition(); }
  DESCRIBE(Grid, (Component), cellWidth, cellHeight, columns, sortByName, isCentered, longest, Reposition)
};

}  // namespace engine
