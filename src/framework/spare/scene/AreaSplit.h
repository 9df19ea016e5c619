#pragma once

#include <vector>

#include "engine/Geometry.h"

namespace framework {

// Cuts an area into cells, one around each of some rectangles, without gaps.
class AreaSplit {
 public:
  struct AreaPiece {
    engine::Rect borders;
    engine::Rect includedRect;
  };
  // Rectangles that touch are an error, unless they may be joined; the given list then shrinks too.
  static std::vector<AreaPiece> Split(const engine::Rect& area, std::vector<engine::Rect>& rectangles,
                                      bool joinIntersections);
};

}  // namespace framework
