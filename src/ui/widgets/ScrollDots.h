#pragma once

#include <vector>

#include "engine/touch/Grid.h"
#include "engine/touch/Toggle.h"

namespace ui {

// A dot for each page below what is swiped; that of the current page is lit.
class ScrollDots : public engine::Component {
 public:
  engine::Ref<engine::Grid> grid;
  engine::Ref<engine::Toggle> dot;  // a model, itself hidden

  void SetData(int currentDot, int totalDots);  // 0 keeps the dots that there are
  void RebuildDots(int newCount);
  DESCRIBE(ScrollDots, (Component), grid, dot)

 private:
  std::vector<engine::Ref<engine::Toggle>> _dots;
};

}  // namespace ui
