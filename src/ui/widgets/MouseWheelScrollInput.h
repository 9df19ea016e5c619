#pragma once

#include "BaseScroll.h"
#include "engine/touch/ScrollBar.h"

namespace ui {

// Lets the wheel of a mouse move a list while the mouse is over it.
class MouseWheelScrollInput : public engine::Component {
 public:
  engine::Ref<engine::TouchItem> backgroundUIItem;
  engine::Ref<BaseScroll> scroll;
  engine::Ref<engine::ScrollBar> scrollBar;  // where there is one, it is moved instead
  float scrollWheelFactor = 1;               // how far a notch moves the list

  void OnEnable() override;
  void OnDisable() override { _connections.Clear(); }
  DESCRIBE(MouseWheelScrollInput, (Component), backgroundUIItem, scroll, scrollBar, scrollWheelFactor)

 private:
  void Turn(float notches);

  bool _isBackgroundButtonOver = false;
  engine::Connections _connections;
};

}  // namespace ui
