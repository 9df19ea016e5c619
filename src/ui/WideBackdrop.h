#pragma once

#include "engine/picture/SpriteRenderer.h"

namespace ui {

// Stretches a picture behind a scene where the screen is wider than it was drawn for.
class WideBackdrop : public engine::Component {
 public:
  float part = 1;  // of the screen's width, which it covers
  void OnStart() override;
  void OnUpdate() override;
  DESCRIBE(WideBackdrop, (Component), part)

 private:
  engine::Ref<engine::SpriteRenderer> _picture;
  engine::Vector2 _size;  // as it was drawn
};

}  // namespace ui
