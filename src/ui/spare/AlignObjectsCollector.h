#pragma once

#include "ui/widgets/AlignObjects.h"

namespace ui {

// Realigns all rows and columns below it at once.
class AlignObjectsCollector : public engine::Component {
 public:
  void ForceAlign() {
    for (const auto& aligner : Owner().FindAll<AlignObjects>()) aligner->ForceAlign();
  }
  DESCRIBE(AlignObjectsCollector, (Component), ForceAlign)
};

}  // namespace ui
