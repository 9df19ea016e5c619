#include "CrossfadeEffectObject.h"

#include "engine/picture/Camera.h"

namespace ui {

REGISTER(CrossfadeEffectObject)

void CrossfadeEffectObject::Show(std::shared_ptr<engine::Texture> picture) {
  _picture = std::make_unique<engine::Sprite>(std::move(picture));
  back->sprite = _picture.get();
  back->color.a = 1;
  TurnOnOffLoading(true);
  Owner().SetActive(true);
}

engine::Task<> CrossfadeEffectObject::Fade(double seconds) {
  TurnOnOffLoading(false);
  co_await engine::Tween::Fade(*back, 0, seconds).SetEase(engine::Ease::Linear);
  Owner().SetActive(false);
  _picture.reset();
}

// The camera's view may still change, with the window or with its first frame.
void CrossfadeEffectObject::OnLateUpdate() { back->size = Owner().Get<engine::Camera>()->View().Size(); }

}  // namespace ui
