/*
 * Drives the rotating animation for a single reel window that brings its own visual. The driver
 * keeps only a reference to the settings and reads window and visual through it at each call, so
 * nothing is cached between steps. The band is built at the start, gets its result icons when the
 * landing begins, and rests at the end.
 */
#include "SeparateReelSpinAnimation.h"

#include "engine/TypeInfo.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(SeparateReelSpinAnimation)

class SeparateReelSpinAnimation::Driver : public ISpinAnimDriver {
 public:
  explicit Driver(SeparateReelSpinAnimation& settings) : _settings(&settings) {}

  IReelWindowVisual& Visual() const override { return *Window().Visual(); }
  engine::Vector3 TargetPosition() const override {
    return Visual().position - Visual().GetOffsetTo(0, Window().IndexOnReel());
  }
  float SpeedCoef() const override { return 1; }
  void OnAnimStart() override {
    const int above = _settings->itemsAbove, below = _settings->itemsBelow;
    Visual().reelThinner = nullptr;
    // With 3 rows above, 3 below and a window of 3 at index 5, this asks for 9 rows from index 2.
    Visual().Create(Window().IndexOnReel() - above, above + below + Window().WindowSize(), 0);
    Visual().position = {};
    Visual().loopRotation = _settings->loopRotation;
  }
  void OnFinalizeStart() override {
    const int above = _settings->itemsAbove;
    Visual().RemoveOffScreenItems();
    Visual().AppendIconsAbove(above + Window().WindowSize(), -above);
  }
  void OnAnimEnd() override {
    ui::AudioPlayer::PlayReelStop();
    Visual().Rest();
  }
  void PlayStopSound() override {}

 private:
  const AbstractReelWindow& Window() const { return *_settings->reel; }

  engine::Ref<SeparateReelSpinAnimation> _settings;
};

std::shared_ptr<app::IStoppableAction> SeparateReelSpinAnimation::CreateAnimation() {
  return std::make_shared<SpinRotateAnimation>(std::make_unique<Driver>(*this), animationParameters, this);
}

}  // namespace slot_machine
