#include "BlurEffect.h"

#include "WindowManager.h"
#include "engine/World.h"

namespace ui {

using namespace engine;

REGISTER(BlurEffect)

static const PerWorld<bool> isSlow;

void BlurEffect::OnCreate() {
  WindowManager& manager = WindowManager::Current();
  _windows += manager.OnFirstWindowShow.Connect([this] { ShowBlur(); });
  _windows += manager.OnLastWindowClose.Connect([this] { HideBlur(); });
  if (showAnyway || manager.IsAnyWindowOpened()) ShowBlur();
}

void BlurEffect::ShowBlur() {
  constexpr int analyseFrames = 11;
  _hiding.Stop();
  if (!*isSlow) _fpsStats.emplace(analyseFrames);
  if (const auto& shown = *isSlow ? blurEffectOnLowFps : blurEffectObj) shown->SetActive(true);
}

void BlurEffect::OnUpdate() {
  constexpr float lowFPS = 10;
  if (!_fpsStats) return;
  _fpsStats->AddSample();
  if (!_fpsStats->IsFulfilled()) return;
  *isSlow = _fpsStats->Median() < lowFPS;
  _fpsStats.reset();
  if (!*isSlow) return;
  if (blurEffectObj) blurEffectObj->SetActive(false);
  ShowBlur();
}

void BlurEffect::HideBlur() {
  _fpsStats.reset();
  _hiding = Run(HideLater());
}
// The next window may follow at once.
Task<> BlurEffect::HideLater() {
  co_await RealSeconds(1. / 15);
  for (const auto& shown : {blurEffectObj, blurEffectOnLowFps})
    if (shown) shown->SetActive(false);
}

}  // namespace ui
