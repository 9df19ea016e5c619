#pragma once

#include "engine/Component.h"

namespace ui {

// For testers: asks for windows in different orders, to see which one opens first.
// `./play --show WindowPriorityTestScreen` has a button for each.
class WindowPriorityTestScreen : public engine::Component {
 public:
  void Run1();
  void Run2();
  void Run3();
  void Run4();
  void Run5();
  void Run6();
  DESCRIBE(WindowPriorityTestScreen, (Component), Run1, Run2, Run3, Run4, Run5, Run6)
};

}  // namespace ui
