/*
 * Turns the distance an icon moves between two frames into a speed, and the speed into the opacity
 * of a blurred picture. The base class measures in OnLateUpdate; the sprite class smooths the
 * value and fades its two renderers against each other.
 */
#include "SlotItemMotionBlur.h"

#include <algorithm>

#include "engine/World.h"

namespace slot_machine {

REGISTER(SlotItemMotionBlurSprite)

void SlotItemMotionBlurAbstract::OnLateUpdate() {
  const engine::Vector3 position = Owner().transform.Position();
  const double seconds = GetWorld().Now().smooth;
  // Without an earlier position there is no speed yet, so the first frame after enabling shows no
  // blur.
  if (!_lastPos)
    Reset();
  else if (seconds > 0)
    SetMotionBlurValue(((*_lastPos - position) * mask).Length() / float(seconds));
  _lastPos = position;
}

void SlotItemMotionBlurAbstract::Reset() {
  _lastPos.reset();
  SetMotionBlurValue(0);
}

void SlotItemMotionBlurSprite::OnEnable() {
  SlotItemMotionBlurAbstract::OnEnable();
  SetAlpha(0);
}

void SlotItemMotionBlurSprite::SetMotionBlurValue(float velocity) {
  // At a maxVelocity of 10, a move of 0.1 in 0.02 seconds is a speed of 5 and feeds 0.5 to the
  // filter.
  SetAlpha(_lowPassFilter.GetFilteredValue(std::clamp(velocity / maxVelocity, 0.f, 1.f)));
}

void SlotItemMotionBlurSprite::Reset() {
  SlotItemMotionBlurAbstract::Reset();
  // The base has just sent 0 through the filter, which may still remember earlier speeds; this
  // clears them.
  _lowPassFilter.SetState(0);
}

void SlotItemMotionBlurSprite::SetAlpha(float alpha) {
  // _alpha starts empty, so the first call reaches the renderers even with 0.
  if (_alpha == alpha) return;
  _alpha = alpha;
  if (blurRenderer) blurRenderer->color.a = alpha;
  if (backRenderer) backRenderer->color.a = 1 - alpha;
}

}  // namespace slot_machine
