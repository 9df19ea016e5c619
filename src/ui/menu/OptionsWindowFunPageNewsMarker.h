#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/TextMesh.h"

namespace ui {

// Tells on a button how much news waits behind it.
class OptionsWindowFunPageNewsMarker : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> newsMarker;
  engine::Ref<engine::TextMesh> newsMarkerLabel;

  void ShowMarker(int count);
  DESCRIBE(OptionsWindowFunPageNewsMarker, (Component), newsMarker, newsMarkerLabel)
};

}  // namespace ui
