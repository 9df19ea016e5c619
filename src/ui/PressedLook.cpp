#include "PressedLook.h"

#include "engine/motion/Tween.h"
#include "engine/sound/AudioSource.h"

namespace ui {

REGISTER(PressedLook)

void PressedLook::OnStart() {
  _scaleAtRest = Owner().transform.Scale();
  const auto button = Owner().Get<engine::TouchItem>();
  _touches += button->Pressed.Connect([this] { Show(true); });
  _touches += button->Released.Connect([this] { Show(false); });
}

void PressedLook::Show(bool pressed) {
  const auto source = Owner().Get<engine::AudioSource>();
  if (pressed && source && sound) source->PlayOneShot(*sound);
  engine::Tween::Scale(Owner(), _scaleAtRest * (pressed ? scale : 1.f), pressed ? 0.05 : 0.2)
      .SetEase(pressed ? engine::Ease::OutQuad : engine::Ease::OutBack);
}

}  // namespace ui
