#pragma once

#include <vector>

#include "WindowOf.h"

namespace ui {

// Explains another window, once on each device. That window asks for it when it opens:
//
//   TutorialWindow::TryShowOneTime(type);
class TutorialWindow : public WindowOf<WindowType::TutorialWindow, WindowType> {
 public:
  static void TryShowOneTime(WindowType explained);

  struct TutorialWindowConfig {
    WindowType tutorialType = WindowType::Undefined;
    engine::Ref<engine::SceneObject> container;
    DESCRIBE(TutorialWindowConfig, (), tutorialType, container)
  };
  std::vector<TutorialWindowConfig> config;  // a page for each window that has one
  DESCRIBE(TutorialWindow, (WindowOf), config)

 protected:
  void Fill(const WindowType& explained) override;
  void OnClosed() override;
};

}  // namespace ui
