#pragma once

#include <vector>

#include "BaseUIComponent.h"
#include "ui/texts/BaseTimer.h"

namespace lobby {

// The strongest of the boosters that multiply the player's experience, and how long it lasts.
class UIX2Component : public BaseUIComponent {
 public:
  struct ViewsData {
    int mode = 0;  // by how much it multiplies
    engine::Ref<engine::SceneObject> controller;
    DESCRIBE(ViewsData, (), mode, controller)
  };
  engine::Ref<engine::SceneObject> view;  // is there while one runs
  engine::Ref<ui::BaseTimer> timer;
  std::vector<ViewsData> views;

  void Init(Presenter presenter) override;
  DESCRIBE(UIX2Component, (BaseUIComponent), view, timer, views)

 private:
  void UpdateData();
};

}  // namespace lobby
