/*
 * Rolls a reel until it is stopped, lets it run on to a row boundary, and then moves it onto the
 * result in two tweens, a straight one and an eased one. The velocity stays on the visual through
 * ReachWholeRow, and Land takes it off before the tweens write the position. Rest, the stop sound
 * and CompleteAction follow only once the last tween is over.
 */
#include "SlotReelSpinAnimationMiniSlot.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(SlotReelSpinAnimationMiniSlot)

using engine::NextFrame;
using engine::Task;
using engine::Vector3;

class SlotReelSpinAnimationMiniSlot::Animation : public Roll {
 public:
  Animation(SlotReelSpinAnimationMiniSlot& settings, IReelWindowVisual& visual, int reelIndex,
            IReelSpinAnimationState& state)
      : Roll(settings, visual, reelIndex, state), _settings(&settings) {}

 private:
  Task<> Process() override {
    BeginRoll();
    for (float time = 0; !_stopRequested; time += FrameSeconds()) {
      Visual().velocity = Vector3(_settings->direction * _settings->beginVelocity.Evaluate(time));
      co_await NextFrame();
    }
    co_await ReachWholeRow();
    co_await Land();
    Rest();
    ui::AudioPlayer::PlayOneShot(_settings->stopSound);
    CompleteAction();
  }

  // However far the reel gets in a frame, it passes a whole row in the end.
  Task<> ReachWholeRow() {
    const auto& layout = Visual().GetWindow(0).Layout();
    const float row = (layout.CalcLocalPosition(1) - layout.CalcLocalPosition(0)).Length();
    const Vector3 velocity = Visual().velocity, position = Visual().position;
    const float speed = velocity.Length();
    // With no row height or no speed the divisions below would be by zero, and there is no
    // boundary to wait for.
    if (row == 0 || speed == 0) co_return;
    constexpr float tolerance = 0.05f;
    // Projects the position on the way the reel moves, in rows. At y = -5 with a velocity of -40
    // and rows of 2 that is 2.5 rows, so 0.5 of a row, or 1 unit, is left.
    const float rows = (position.x * velocity.x + position.y * velocity.y) / speed / row;
    float left = (std::ceil(rows) - rows) * row;
    // Counts the way down from the speed read above, and takes the last 0.05 units as done.
    for (; left > tolerance; left -= speed * FrameSeconds()) co_await NextFrame();
  }

  Task<> Land() {
    const Vector3 target = AppendResult(-2 * _settings->itemsAbove);
    const Vector3 from = Visual().position, speed = std::exchange(Visual().velocity, {});
    // With 10 units to go and an endDistance of 1, the first 9 are run at the rolling speed and
    // the last 1 is eased. A way shorter than endDistance is eased as a whole.
    const float distance = (target - from).Length(),
                straight = std::max(distance - _settings->endDistance, 0.f);
    if (straight > 0 && speed.Length() > 0) {
      // Must come before MoveTo, which starts from where the visual stands when it is called.
      Visual().position = from + speed * (2 * FrameSeconds());
      co_await MoveTo(Mix(from, target, straight / distance), straight / speed.Length(),
                      engine::Ease::Linear);
    }
    co_await MoveTo(target, _settings->endDuration, _settings->endEase);
  }

  engine::Tween MoveTo(const Vector3& to, float seconds, engine::Ease ease) {
    // The tween holds a Ref and tests it at each step, since the visual may be gone before the
    // tween ends.
    const auto move = [visual = engine::Ref<IReelWindowVisual>(&Visual()), from = Visual().position,
                       to](float part) {
      if (visual) visual->position = Mix(from, to, part);
    };
    return engine::Tween::Run(*_settings, seconds, move).SetEase(ease);
  }

  engine::Ref<SlotReelSpinAnimationMiniSlot> _settings;
};

std::shared_ptr<app::IStoppableAction> SlotReelSpinAnimationMiniSlot::Create(IReelWindowVisual& window,
                                                                             int reelIndex,
                                                                             IReelSpinAnimationState& state) {
  return std::make_shared<Animation>(*this, window, reelIndex, state);
}

}  // namespace slot_machine
