#pragma once

#include "ui/windows/WindowOf.h"

namespace ui {

// Announces that coins are sold on a web page, too. Opened with whom to tell that the player has seen it.
class SupportPageWindow : public WindowOf<WindowType::SupportPageWindow, std::function<void()>> {
 public:
  DESCRIBE(SupportPageWindow, (WindowOf))

 protected:
  void Fill(const std::function<void()>& onShow) override { engine::Fire(onShow); }
};

}  // namespace ui
