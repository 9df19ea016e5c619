/*
 * Joins the touches of a button to its look: Pressed and Released both lead to Show, which changes
 * the color, the sound and the scale. SetUsable works on the touch item and on the pictures and
 * texts found at the time of the call.
 */
#include "PressedLook.h"

#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "ui/sound/AudioPlayer.h"

namespace ui {

REGISTER(PressedLook)

void PressedLook::OnStart() {
  _scaleAtRest = Owner().transform.Scale();
  if (const auto picture = Owner().Get<engine::SpriteRenderer>()) _colorAtRest = picture->color;
  // The flag can come from the described values without SetUsable having run, so the grey look is
  // put on here.
  if (!_isUsable) SetUsable(false);
  const auto button = Owner().Get<engine::TouchItem>();
  _touches += button->Pressed.Connect([this] { Show(true); });
  _touches += button->Released.Connect([this] { Show(false); });
}

void PressedLook::SetUsable(bool usable) {
  _isUsable = usable;
  Owner().Get<engine::TouchItem>()->SetEnabled(usable);
  for (const auto& picture : Owner().FindAll<engine::SpriteRenderer>()) picture->grey = usable ? 0 : 0.85f;
  for (const auto& text : Owner().FindAll<engine::TextMesh>()) text->color.a = usable ? 1 : 0.6f;
}

void PressedLook::Show(bool pressed) {
  if (const auto picture = Owner().Get<engine::SpriteRenderer>())
    picture->color = pressed ? shade : _colorAtRest;
  if (pressed) AudioPlayer::PlayOneShot(sound, Channels::Fx);
  // Others may have scaled the button since the last touch.
  if (pressed && !_motion.IsPlaying()) _scaleAtRest = Owner().transform.Scale();
  // Two motions at once would both set the scale. A scale on its way is never taken for the one at
  // rest, or quick presses would make the button smaller each time.
  _motion.Kill();
  // With the default 0.92, a button at scale 2 goes down to 1.84 and then back to 2.
  _motion = engine::Tween::Scale(Owner(), _scaleAtRest * (pressed ? scale : 1.f), pressed ? 0.05 : 0.2)
                .SetEase(pressed ? engine::Ease::OutQuad : engine::Ease::OutBack);
}

}  // namespace ui
