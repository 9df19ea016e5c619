/*
 * Plays a spin as two falls with a wait between them. Process moves the whole visual out of the
 * window, waits for the flag that Stop sets, then resets the icons beyond the other edge and lets
 * them fall to rest. Stop does not cut a fall short: a call during the first one takes effect when
 * that is over.
 */
#include "SlotReelSpinAnimationStack.h"

#include "app/slot/ExtraSpinAction.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(SlotReelSpinAnimationStack)

using engine::Task;
using engine::Vector3;

class SlotReelSpinAnimationStack::Animation : public app::StoppableAction {
 public:
  Animation(SlotReelSpinAnimationStack& settings, IReelWindowVisual& visual)
      : StoppableAction(&settings), _settings(&settings), _visual(&visual) {}
  void Stop() override { _stopRequested = true; }

 private:
  Task<> Process() override {
    const int rows = _visual->GetWindow(0).WindowSize();
    const auto loopRotation = std::exchange(_visual->loopRotation, ReelWindowVisualLoopTotation::None);
    co_await Fall(rows, _settings->begin);
    co_await engine::Until([this] { return _stopRequested; });

    // With 3 rows the first fall ran to row 3; the new icons start at row -3 and fall to 0. The
    // position must be set before Fall, which takes its start from it.
    _visual->position = RowPosition(-rows);
    _visual->reelThinner = _settings->GetThinner();
    _visual->Reset();
    _visual->reelThinner = nullptr;
    ui::AudioPlayer::PlayReelStop();
    co_await Fall(0, _settings->end);
    _visual->position = {};
    _visual->loopRotation = loopRotation;
    CompleteAction();
  }

  engine::Tween Fall(int toRow, const engine::Curve& curve) {
    const auto move = [visual = _visual, from = _visual->position, to = RowPosition(toRow),
                       curve](float part) {
      if (visual) visual->position = Mix(from, to, curve.Evaluate(part * curve.LastTime()));
    };
    // The curve alone shapes the fall, so the tween's own ease stays linear.
    return engine::Tween::Run(*_settings, curve.LastTime(), move).SetEase(engine::Ease::Linear);
  }
  Vector3 RowPosition(int row) const {
    return Vector3(_visual->GetWindow(0).Layout().CalcLocalPosition(row));
  }

  engine::Ref<SlotReelSpinAnimationStack> _settings;
  engine::Ref<IReelWindowVisual> _visual;
  bool _stopRequested = false;
};

std::shared_ptr<app::IStoppableAction> SlotReelSpinAnimationStack::Create(IReelWindowVisual& window, int,
                                                                          IReelSpinAnimationState&) {
  return std::make_shared<Animation>(*this, window);
}

}  // namespace slot_machine
