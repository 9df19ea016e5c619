#pragma once

#include <vector>

#include "engine/picture/SpriteRenderer.h"

namespace ui {

// Puts the parts of a window below one another, without those that are hidden, and makes the window's board
// as high as they need. The board's own height is that for all of them.
class StackedParts : public engine::Component {
 public:
  void Reposition() { _isDue = true; }  // before the next picture

  std::vector<engine::Ref<engine::SceneObject>> parts;
  float top = 3.4f;  // of the first one, on the board
  float gap = 0.05f;
  float bottom = 0.45f;  // free room below the last one, the board's edge included

  void OnCreate() override;
  void OnLateUpdate() override;
  DESCRIBE(StackedParts, (Component), parts, top, gap, bottom, Reposition)

 private:
  bool _isDue = false;
  engine::Ref<engine::SpriteRenderer> _board;
  float _fullHeight = 0;
  engine::Vector3 _place;
};

}  // namespace ui
