#pragma once

#include "app/slot/ExtraSpinAction.h"
#include "engine/motion/Curve.h"
#include "slot_machine/reels/IReelWindowVisual.h"

namespace slot_machine {

struct SpinAnimationParams {
  engine::Vector2 direction;                     // units a second
  engine::Curve beginVelocity;                   // factor of the speed, by seconds
  engine::Curve finalInterpolationCoeff;         // how much of the way to the target is left
  float finalInterpolationDurationOverride = 0;  // lands in this time in place of the curve's, if above 0
  DESCRIBE(SpinAnimationParams, (), direction, beginVelocity, finalInterpolationCoeff,
           finalInterpolationDurationOverride)
};

// What a rotating animation turns, and who is told how far it has got.
class ISpinAnimDriver {
 public:
  virtual ~ISpinAnimDriver() = default;
  virtual IReelWindowVisual& Visual() const = 0;
  virtual engine::Vector3 TargetPosition() const = 0;
  virtual float SpeedCoef() const = 0;
  virtual void OnAnimStart() = 0;
  virtual void OnFinalizeStart() = 0;
  virtual void OnFinalizeUpdate(float /*duration*/, float /*time*/) {}
  virtual void OnAnimEnd() = 0;
  virtual void PlayStopSound() = 0;
};

// Turns something until it is stopped, and lands it on its target, which may move meanwhile.
class SpinRotateAnimation : public app::StoppableAction {
 public:
  SpinRotateAnimation(std::unique_ptr<ISpinAnimDriver> animDriver, SpinAnimationParams data,
                      engine::Ref<engine::Component> containingObject)
      : StoppableAction(std::move(containingObject)),
        _driver(std::move(animDriver)),
        _data(std::move(data)) {}
  void Stop() override { _stopRequested = true; }

 private:
  engine::Task<> Process() override;
  engine::Task<> Land();
  float FrameSeconds() const;

  std::unique_ptr<ISpinAnimDriver> _driver;
  SpinAnimationParams _data;
  bool _stopRequested = false;
};

}  // namespace slot_machine
