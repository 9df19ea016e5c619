/*
 * Lets the rotating animation drive a machine reel by translating its driver calls into calls on a
 * Band. The driver holds the band by value, so the state of a roll lives as long as its driver.
 * OnAnimStart builds the band, OnFinalizeStart adds the result to it, and OnAnimEnd puts it to
 * rest.
 */
#include "SlotReelSpinRotateAnimation.h"

#include "engine/TypeInfo.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(SlotReelSpinRotateAnimation)

class SlotReelSpinRotateAnimation::Driver : public ISpinAnimDriver {
 public:
  Driver(SlotReelSpinRotateAnimation& settings, IReelWindowVisual& visual, int reelIndex,
         IReelSpinAnimationState& state)
      : _band(settings, visual, reelIndex, state), _intrigueOffset(-2 * settings.itemsAbove) {}

  IReelWindowVisual& Visual() const override { return _band.Visual(); }
  engine::Vector3 TargetPosition() const override { return _band.ResultPosition(); }
  float SpeedCoef() const override { return _band.SpeedFactor(); }
  void OnAnimStart() override { _band.BeginRoll(); }
  // The returned target is dropped, since TargetPosition works it out anew from the current
  // position at each call.
  void OnFinalizeStart() override { _band.AppendResult(_intrigueOffset); }
  void OnAnimEnd() override { _band.Rest(); }
  void PlayStopSound() override { ui::AudioPlayer::PlayReelStop(); }

 private:
  Band _band;
  int _intrigueOffset;
};

std::shared_ptr<app::IStoppableAction> SlotReelSpinRotateAnimation::Create(IReelWindowVisual& window,
                                                                           int reelIndex,
                                                                           IReelSpinAnimationState& state) {
  return std::make_shared<SpinRotateAnimation>(std::make_unique<Driver>(*this, window, reelIndex, state),
                                               animationParameters, this);
}

}  // namespace slot_machine
