/*
 * Lets a number or a picture fly from one place to another. Both public methods only differ in how
 * they fill the view; Fly does the rest as a task on this component, with copies taken from one
 * pool. The callback comes only after a whole flight.
 */
#include "FlyingFXController.h"

#include <algorithm>

#include "PooledObject.h"
#include "engine/Event.h"
#include "engine/motion/Tween.h"

namespace slot_machine {

REGISTER(FlyingFXController)

using engine::Vector3;

engine::TaskHandle FlyingFXController::StartRewardAnimationFX(int64_t reward, const Vector3& from,
                                                              const Vector3& to, Callback onComplete,
                                                              double pause) {
  const auto setUp = [reward](BonusGameFlyingPoints& view) { view.SetData(reward); };
  return Run(Fly(setUp, from, to, std::move(onComplete), pause));
}

engine::TaskHandle FlyingFXController::StartRewardAnimationFX(engine::Ref<engine::SceneObject> picture,
                                                              const Vector3& from, const Vector3& to,
                                                              Callback onComplete, double pause) {
  // Holds the reference itself, since the view is filled after the pause, when the caller has long
  // gone on.
  const auto setUp = [picture](BonusGameFlyingPoints& view) { view.SetData(*picture); };
  return Run(Fly(setUp, from, to, std::move(onComplete), pause));
}

// The places are taken by value because the task outlives the call that started it.
engine::Task<> FlyingFXController::Fly(SetUp setUp, Vector3 from, Vector3 to, Callback onComplete,
                                       double pause) {
  if (pause > 0) co_await engine::Seconds(pause);
  // Made at the first flight, by which time the model has been set.
  if (!_pool) _pool = std::make_shared<framework::Pool>(&flyingFXRewardInstance->Owner());
  {
    // Lives only in this block, so the flying copy is given back before onComplete runs.
    const PooledObject flying(_pool);
    const auto view = flying->Get<BonusGameFlyingPoints>();
    // Filled and placed while still hidden, so that nothing of the previous flight is seen.
    setUp(*view);
    // From z 5 to z 3 the whole flight stays at 2.9.
    from.z = to.z = std::min(from.z, to.z) - 0.1f;  // in front of both ends
    flying->transform.SetWorldPosition(from);
    flying->SetActive(true);
    co_await engine::Seconds(waitBeforeStartMoving);
    view->OnStartAnimation(flyFXDuration);
    co_await engine::Tween::Move(*flying, to, flyFXDuration, engine::Tween::Space::World);
    view->OnEndAnimation();
  }
  engine::Fire(onComplete);
}

}  // namespace slot_machine
