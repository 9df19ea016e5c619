#pragma once

#include "engine/touch/ScrollArea.h"

namespace ui {

// Lets an entry be dragged out of an upright list: once the finger goes sideways, the list goes back to where
// it was.
class ToolkitScrollDragAndDropDokatka : public engine::Component {
 public:
  engine::Ref<engine::ScrollArea> scroll;
  engine::Ref<engine::TouchItem> uiItem;
  float dragTresholdNormalized = 0.05f;  // of the screen's width
  float duration = 0.35f;

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(ToolkitScrollDragAndDropDokatka, (Component), scroll, uiItem, dragTresholdNormalized, duration)

 private:
  float _rememberScrollPos = 0, _pressedAt = 0;
  engine::Connection _pressed;
};

}  // namespace ui
