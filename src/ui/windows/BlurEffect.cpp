/*
 * Fades a backdrop in when the first window opens and out after the last has closed. While it is
 * shown, OnUpdate samples the frame rate; if the median is below 10, isSlow is set and Shown picks
 * the plainer object from then on in this world.
 */
#include "BlurEffect.h"

#include "WindowManager.h"
#include "engine/World.h"
#include "engine/picture/Drawable.h"

namespace ui {

using namespace engine;

REGISTER(BlurEffect)

static const PerWorld<bool> isSlow;

const Ref<SceneObject>& BlurEffect::Shown() const { return *isSlow ? blurEffectOnLowFps : blurEffectObj; }

void BlurEffect::OnCreate() {
  WindowManager& manager = WindowManager::Current();
  _windows += manager.OnFirstWindowShow.Connect([this] { ShowBlur(); });
  _windows += manager.OnLastWindowClose.Connect([this] {
    // An inactive one belongs to a scene that goes, together with its windows.
    if (IsActiveAndEnabled()) _hiding = Run(HideBlur());
  });
  if (showAnyway || manager.IsAnyWindowOpened()) ShowBlur();
}

void BlurEffect::ShowBlur() {
  constexpr int analyseFrames = 11;
  // A hiding still under way would switch the new backdrop off at its end.
  _hiding.Stop();
  if (!*isSlow) _fpsStats.emplace(analyseFrames);
  if (Shown()) Shown()->SetActive(true);
  Fade(opacity, 0.2);
}

// The next window may follow at once.
Task<> BlurEffect::HideBlur() {
  // Frames without the backdrop would say nothing about its cost.
  _fpsStats.reset();
  co_await RealSeconds(1. / 15);
  co_await Fade(0, 0.1);
  if (Shown()) Shown()->SetActive(false);
}

Tween BlurEffect::Fade(float to, double seconds) const {
  const auto picture = Shown() ? Shown()->Get<Drawable>() : Ref<Drawable>();
  if (!picture) return {};
  // Two fades at once would pull the opacity both ways.
  Tween::KillAll(*picture);
  return Tween::Fade(*picture, to, seconds);
}

void BlurEffect::OnUpdate() {
  constexpr float lowFPS = 10;
  if (!_fpsStats) return;
  _fpsStats->AddSample();
  if (!_fpsStats->IsFulfilled()) return;
  const bool isTooSlow = _fpsStats->Median() < lowFPS;
  _fpsStats.reset();
  if (!isTooSlow) return;
  // Has to happen before isSlow changes, since Shown no longer returns this object afterwards.
  if (blurEffectObj) blurEffectObj->SetActive(false);
  *isSlow = true;
  ShowBlur();
}

}  // namespace ui
