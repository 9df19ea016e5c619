/*
 * Throws copies of a model coin one after another, each along a curve with random bends. Spawn
 * sets the pace, and Throw builds one coin with its tweens, which fly on while Spawn goes on to
 * the next.
 */
#include "SpawnBonusCoins.h"

#include "engine/World.h"
#include "engine/motion/Tween.h"

namespace ui {

using namespace engine;

REGISTER(SpawnBonusCoins)

Task<> SpawnBonusCoins::Spawn() {
  for (int i = 0; i < coinsCount; ++i) {
    Throw();
    co_await Seconds(GetWorld().random.Range(0.08f, 0.14f));
  }
}

void SpawnBonusCoins::Throw() {
  const auto random = [this](float from, float to) { return GetWorld().random.Range(from, to); };
  const Vector2 start = coinsStartPos->transform.WorldPosition().Flat();
  const Vector2 end = coinsFinalPos->transform.WorldPosition().Flat();
  const float aside = random(-0.5f, 0.5f), high = random(2, 3);
  // Both bends share one sideways shift, but the first lies 2 to 3 above the straight line and the
  // second equally far below it.
  const std::vector<Vector2> way{start, Mix(start, end, random(0.15f, 0.25f)) + Vector2{aside, high},
                                 Mix(start, end, random(0.8f, 0.9f)) + Vector2{aside, -high}, end};

  SceneObject& thrown = coin->Clone(Owner());
  thrown.transform.SetWorldPosition(coinsStartPos->transform.WorldPosition());
  thrown.transform.SetScale(0);
  thrown.SetActive(true);
  const auto flight = Tween::MoveAlong(thrown, way, pathTime + random(-0.1f, 0.1f), Tween::Space::World)
                          .SetEase(Ease::InOutQuad);
  // The coin grows while it already flies; it shrinks only when both of these are over.
  Tween::Sequence({Tween::Together({Tween::Scale(thrown, 1, coinScaleTime), flight}),
                   Tween::Scale(thrown, 0, coinScaleTime)})
      .OnEnd([object = Ref<SceneObject>(&thrown)] {
        if (object) object->Destroy();
      });
}

}  // namespace ui
