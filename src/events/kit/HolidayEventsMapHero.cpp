/*
 * Moves a figure along a path, one tween a step, and reports each point after the first. A new
 * walk stops the one before, and Hurry makes the figure jump over what is left, with its points
 * still reported.
 */
#include "HolidayEventsMapHero.h"

namespace events {

using namespace engine;

REGISTER(HolidayEventsMapHero)

void HolidayEventsMapHero::SetToPos(Vector2 place) {
  const float depth = Owner().transform.Position().z;
  Owner().transform.SetPosition({place.x, place.y, depth});
}

Task<> HolidayEventsMapHero::SetPathAndGo(std::vector<Vector2> path, OnStep onStep) {
  _walk.Stop();
  Tween::KillAll(Owner());
  _isInHurry = false;
  if (path.empty()) co_return;
  SetToPos(path.front());
  _walk = Run(Walk(std::move(path), std::move(onStep)));
  co_await _walk;
}

Task<> HolidayEventsMapHero::Walk(std::vector<Vector2> path, OnStep onStep) {
  // The figure already stands at point 0, so a path of three points reports 1 and 2.
  for (size_t i = 1; i < path.size(); ++i) {
    if (!_isInHurry) {
      heroAnimator->SetTrigger("Step");
      const Tween step = Tween::Move(Owner(), path[i], heroStepDuration).SetEase(heroMotionCurve);
      co_await Until([this, step] { return _isInHurry || !step.IsPlaying(); });
      step.Kill();
    }
    // Hurry may have cut the tween short, so the figure is put on the point itself.
    SetToPos(path[i]);
    Fire(onStep, i);
  }
}

void HolidayEventsMapHero::ShowReward(const std::string& text) {
  heroRewardVal->SetText(text);
  heroRewardFX->SetActive(false);
  heroRewardFX->SetActive(true);  // its effect begins anew
}

}  // namespace events
