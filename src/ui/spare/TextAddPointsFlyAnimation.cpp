/*
 * Keeps a total of points and sends a copy of its label flying for each addition. AddPoints leaves
 * the total as it is; only the end of the flight calls Land, which adds the points.
 */
#include "TextAddPointsFlyAnimation.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"

namespace ui {

REGISTER(TextAddPointsFlyAnimation)

void TextAddPointsFlyAnimation::SetValue(int points) {
  _currentPoints = points;
  lblValue->SetText(std::to_string(points));
}

void TextAddPointsFlyAnimation::AddPoints(int points, const engine::Vector3& fromPos) {
  const engine::SceneObject& total = lblValue->Owner();
  engine::SceneObject& flying = total.Clone(*total.Parent());
  flying.Get<engine::TextMesh>()->SetText(std::to_string(points));
  flying.transform.SetWorldPosition(fromPos);
  engine::Tween::Move(flying, total.transform.WorldPosition(), timeToFly, engine::Tween::Space::World)
      .OnEnd(engine::IfAlive(this, [this, points, &flying] {
        flying.Destroy();
        Land(points);
      }));
}

void TextAddPointsFlyAnimation::Land(int points) {
  // Adds to the total as it is at the landing, so flights may overlap: from 10, landings of 5 and
  // then 3 give 15 and 18.
  SetValue(_currentPoints + points);
  if (const auto animation = lblValue->Owner().Get<engine::ClipPlayer>()) animation->Play();
  if (!addValueFX) return;
  // Switching on what is already on would change nothing, so it goes off first.
  addValueFX->SetActive(false);
  addValueFX->SetActive(true);
}

}  // namespace ui
