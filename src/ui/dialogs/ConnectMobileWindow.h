#pragma once

#include "ui/windows/WindowOf.h"

namespace ui {

// Tells who plays elsewhere that the game is there for phones, too.
class ConnectMobileWindow : public WindowOf<WindowType::ConnectMobileWindow> {
 public:
  DESCRIBE(ConnectMobileWindow, (WindowOf))
};

}  // namespace ui
