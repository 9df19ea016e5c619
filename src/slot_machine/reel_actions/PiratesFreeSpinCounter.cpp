/*
 * Drives a ladder of panels from the respins. ApplyConfig gives the panels their numbers, each
 * incrementer action climbs one step when it plays, and SetPoint lights the panel reached and
 * picks its sound. The ladder returns to the ground at a spin that is not a respin and after the
 * last respin.
 */
#include "PiratesFreeSpinCounter.h"

#include "app/slot/Actions.h"
#include "framework/log/Log.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(PiratesMultiplierPanel)
REGISTER(PiratesFreeSpinCounter)
REGISTER(PiratesFreeSpinCounterIncrementer)

void PiratesMultiplierPanel::SetValue(int value) {
  _value = value;
  number->SetText(value == 0 ? "" : std::to_string(value));
  skull->SetActive(value == 0);
}

void PiratesFreeSpinCounter::ApplyConfig(const app::SpinInfo& info) {
  constexpr auto field = "pirates.freeSpinsOnRespins";
  const bool isTold = app::ExtraContainerExtension::ContainsField(info.spin.get(), field);
  const auto values = isTold ? info.spin->extra.GetIntArray(field) : std::vector<int>();
  // A missing field counts as an empty list, so it ends here too unless there are no panels. The
  // panels then keep the values they had.
  if (values.size() != panels.size()) {
    framework::Log::Error("Numbers views and freeSpinsOnRespins in pirates mismatch");
    return;
  }
  for (size_t i = 0; i < panels.size(); ++i) panels[i]->SetValue(values[i]);
}

bool PiratesFreeSpinCounter::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  if (grade) grade->SetActive(!info.machine->IsFreeSpin());
  // Resets at once, while OnEndAllRespins queues its reset as a step, so that the ladder stays lit
  // until that step plays.
  if (!info.parameters->IsReSpin()) SetPoint(0);
  return false;
}

bool PiratesFreeSpinCounter::OnEndAllRespins(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  context.AppendAction(
      std::make_shared<app::AnonymousAction>(engine::IfAlive(this, [this] { SetPoint(0); })));
  return true;
}

bool PiratesFreeSpinCounter::OnFreeSpinsStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  if (grade) grade->SetActive(false);
  return false;
}

bool PiratesFreeSpinCounter::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  if (grade) grade->SetActive(true);
  return false;
}

// Stops at the top: with 4 panels, step 4 gives min(5, 4) = 4, and SetPoint returns without a
// sound.
void PiratesFreeSpinCounter::IncrementCounter() { SetPoint(std::min(_currentPointIdx + 1, panels.size())); }

void PiratesFreeSpinCounter::SetPoint(size_t step) {
  if (step == _currentPointIdx) return;
  _currentPointIdx = step;
  // Steps count from 1 and panels from 0: step 3 lights only panels[2], and step 0 lights none.
  for (size_t i = 0; i < panels.size(); ++i) panels[i]->SetLit(i + 1 == step);
  if (step > 0) ui::AudioPlayer::PlayOneShot(panels[step - 1]->Value() == 0 ? fireSound : numberSound);
}

std::shared_ptr<app::IAction> PiratesFreeSpinCounterIncrementer::Create(engine::Ref<app::ISlotMachine>,
                                                                        Respin) {
  return std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [this] { counter->IncrementCounter(); }));
}

}  // namespace slot_machine
