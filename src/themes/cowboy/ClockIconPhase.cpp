/*
 * Turns clock hands to the phase that the server names and keeps it in the shared ClockPhase.
 * TryParse queues SetClocks, which turns the clock icons and the large clock together; ApplyState
 * sets the phase without a turn. A clock that is enabled later takes its angle from ClockPhase.
 */
#include "ClockIconPhase.h"

#include "app/slot/Actions.h"
#include "engine/motion/Tween.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::cowboy {

REGISTER(ClockPhase)
REGISTER(ClockIconPhaseController)
REGISTER(ExtraSpinActionClockIconPhase)

static float AngleOf(int phase) { return float(phase % 4) * -90; }

// From 0 to less than 360.
static float AngleOf(const engine::SceneObject& hand) {
  // fmod keeps the sign, so phase 1, at -90, becomes 270.
  const float angle = std::fmod(hand.transform.Rotation().z, 360.f);
  return angle < 0 ? angle + 360 : angle;
}

void ClockIconPhaseController::SetPhase(int phase) { hourArrow->transform.SetAngle(AngleOf(phase)); }

void ClockIconPhaseController::OnUpdate() {
  const float angle = AngleOf(*hourArrow);
  // The glow grows as the hand goes round: phase 1 gives (360 - 270) / 360 = 0.25, phase 3 gives
  // 0.75. At 0 the angle can't tell phase 0 from phase 4, so the stored time decides.
  glow->color.a = angle > 0 ? (360 - angle) / 360 : float(ClockPhase::IsNoon(time->now));
}

engine::Task<> ClockIconPhaseController::ChangePhase(int phase, float duration) {
  // No sound when the hand already points there; whole turns between the two angles don't count.
  if (std::lround(AngleOf(*hourArrow) - AngleOf(phase)) % 360 != 0) ui::AudioPlayer::PlayOneShot(clockSound);
  co_await engine::Tween::Turn(*hourArrow, AngleOf(phase), duration);
  SetPhase(phase);
  if (ClockPhase::IsNoon(phase)) ui::AudioPlayer::PlayOneShot(noonSound);
}

constexpr auto field = "cowboy.clockPhase";

void ExtraSpinActionClockIconPhase::ApplyState(const app::SpinInfo& info) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return;
  time->now = std::max(0, info.spin->extra.GetInt(field));
  if (globalClock) globalClock->SetPhase(time->now);
}

bool ExtraSpinActionClockIconPhase::TryParse(const app::SpinInfo& info,
                                             app::IExtraSpinActionsContext& context) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  const int phase = std::max(0, info.spin->extra.GetInt(field));
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [this, machine = info.machine, phase] { return SetClocks(machine, phase); }, this));
  return true;
}

engine::Task<> ExtraSpinActionClockIconPhase::SetClocks(engine::Ref<app::ISlotMachine> machine, int phase) {
  // The turns are all started before the first is awaited, so they run side by side.
  std::vector<engine::TaskHandle> clocks;
  for (const auto& icon : slot_machine::SlotMachineExtension::GetItems(*machine, clockItemId)) {
    const auto clock = icon->GameObject().Get<ClockIconPhaseController>();
    clocks.push_back(clock->Run(clock->ChangePhase(phase, duration)));
  }
  if (globalClock) globalClock->Run(globalClock->ChangePhase(phase, duration));
  for (const auto& clock : clocks) co_await clock;
  time->now = phase;
}

}  // namespace themes::cowboy
