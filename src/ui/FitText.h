#pragma once

#include <string>

#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"

namespace ui {

// Fits the text on its object and the picture of the object above it to each other: the text gets smaller
// where there is too little room, or else the picture as wide as the text.
class FitText : public engine::Component {
 public:
  float margin = 0.3f;  // on either side
  float width = 0;      // room for the text; 0 is that of the picture
  float height = 0;     // room for several lines; 0 is for one
  bool fitsPicture = false;

  // As Drawable::BoundsOf, with all texts as they will be in the next picture.
  static engine::Rect BoundsOf(const engine::SceneObject& object, const engine::SceneObject& in);
  void Fit();

  void OnLateUpdate() override { Fit(); }
  DESCRIBE(FitText, (Component), margin, width, height, fitsPicture)

 private:
  void Prepare();
  void FitLines();
  float LongestWord() const;
  engine::Vector2 Needed() const { return _mesh->Measure(_text).Size(); }

  engine::Ref<engine::TextMesh> _mesh;
  engine::Ref<engine::SpriteRenderer> _picture;
  float _fullSize = 0, _leastWidth = 0;
  // What it was last fitted to.
  std::string _text;
  float _room = 0, _high = 0;
};

}  // namespace ui
