/*
 * UpdateValue turns a value into a part of _maxValue and runs a tween from the part now shown to
 * the new one, with the flash kept at the end of the fill. Callbacks gather in _waiting and are
 * called together when a growth ends or the bar is already there. Init must come first, as it sets
 * the maximum that later values are divided by.
 */
#include "ProgressWithEffects.h"

#include <algorithm>

#include "engine/picture/Drawable.h"
#include "framework/scene/TransformUtils.h"

namespace ui {

using engine::Tween;

REGISTER(ProgressWithEffects)

void ProgressWithEffects::Init(int64_t value, int64_t maxValue) {
  _growth.Kill();
  // At least 1, so that a maximum of 0 doesn't divide by zero.
  _maxValue = std::max<int64_t>(maxValue, 1);
  Show(float(value) / float(_maxValue));
}

void ProgressWithEffects::Show(float part) {
  progressBar->SetValue(part);
  framework::TransformUtils::SetGlobalPosX(effect->transform, progressBar->FillBounds().max.x);
}

void ProgressWithEffects::Complete() {
  // The list is emptied before the calls, so a callback may ask for a new value, and its own
  // callback then waits for that one.
  for (const auto& call : std::exchange(_waiting, {})) call();
}

// Its animation begins anew.
static void Restart(engine::SceneObject& effect) {
  effect.SetActive(false);
  effect.SetActive(true);
}

// What still grows goes on to the new end.
void ProgressWithEffects::UpdateValue(int64_t value, std::function<void()> onComplete) {
  if (onComplete) _waiting.push_back(std::move(onComplete));
  // This is read before the kill, after which nothing plays any more.
  const bool wasGrowing = _growth.IsPlaying();
  _growth.Kill();
  const float from = progressBar->Value(), to = float(value) / float(_maxValue);
  if (to <= from) {
    Show(to);
    if (to == from || wasGrowing) Complete();
    return;
  }

  Restart(*effect);
  constexpr double duration = 0.3;
  _growth =
      Tween::Run(*this, duration, [=, this](float part) { Show(std::lerp(from, to, part)); }).OnEnd([this] {
        effect->SetActive(false);
        Complete();
      });
  _growth.SetDelay(delay);
  RunSpark(from);
}

// It fades where the bar ends.
void ProgressWithEffects::RunSpark(float part) {
  framework::TransformUtils::SetPosX(tailFX->transform, 0);
  Restart(*tailFX);
  // The time shrinks with the way: at a tailFXDuration of 1, a bar that is half full takes 0.5
  // seconds, so the spark keeps its pace.
  Tween run =
      Tween::MoveX(*tailFX, progressBar->FillBounds().max.x, tailFXDuration * part, Tween::Space::World);
  run.SetEase(engine::Ease::Linear);
  const auto picture = tailFX->Get<engine::Drawable>();
  if (!picture) return;
  // A fade left from the last run would take the alpha down again while the new spark runs.
  Tween::KillAll(*picture);
  picture->color.a = 1;
  run.OnEnd([picture] { Tween::Fade(*picture, 0, 0.3); });
}

}  // namespace ui
