#pragma once

#include <functional>
#include <memory>

#include "BonusGameFlyingPoints.h"
#include "engine/Geometry.h"
#include "framework/scene/Pool.h"

namespace slot_machine {

// Lets what a pick has brought fly to its place on the panel. Several may be on their way.
//
//   co_await flyingFX->StartRewardAnimationFX(step, bottle.WorldPosition(), points->GetPointsPos());
//   points->AddPoints(step);
class FlyingFXController : public engine::Component {
 public:
  using Callback = std::function<void()>;

  // A number, or a copy of a picture, from one point of the world to another.
  engine::TaskHandle StartRewardAnimationFX(int64_t reward, const engine::Vector3& from,
                                            const engine::Vector3& to, Callback onComplete = nullptr,
                                            double pauseBeforeInstantiate = 0);
  engine::TaskHandle StartRewardAnimationFX(engine::Ref<engine::SceneObject> picture,
                                            const engine::Vector3& from, const engine::Vector3& to,
                                            Callback onComplete = nullptr, double pauseBeforeInstantiate = 0);

  engine::Ref<BonusGameFlyingPoints> flyingFXRewardInstance;  // a model
  float flyFXDuration = 1;                                    // seconds
  float waitBeforeStartMoving = 0.2f;                         // seconds for which it can be read
  DESCRIBE(FlyingFXController, (Component), flyingFXRewardInstance, flyFXDuration, waitBeforeStartMoving)

 private:
  using SetUp = std::function<void(BonusGameFlyingPoints&)>;
  engine::Task<> Fly(SetUp setUp, engine::Vector3 from, engine::Vector3 to, Callback onComplete,
                     double pause);

  std::shared_ptr<framework::Pool> _pool;
};

}  // namespace slot_machine
