#pragma once

#include <memory>

#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/picture/SpriteRenderer.h"

namespace ui {

// What lies over the screen during a cross-fade: a picture that fills the view of its own camera, and a sign
// that something is on its way.
class CrossfadeEffectObject : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> loadingObject;
  engine::Ref<engine::SpriteRenderer> back;

  void Show(std::shared_ptr<engine::Texture> picture);
  engine::Task<> Fade(double seconds);  // and then it is off
  void TurnOnOffLoading(bool turnOn) { loadingObject->SetActive(turnOn); }

  void OnLateUpdate() override;
  DESCRIBE(CrossfadeEffectObject, (Component), loadingObject, back, TurnOnOffLoading)

 private:
  std::unique_ptr<engine::Sprite> _picture;
};

}  // namespace ui
