/*
 * Shows the piggy bank button in a slot, opens the pig's window for a sale and animates the coin
 * of a paid spin. Each change of the presenter's state passes the config to the look and, unless
 * one is waiting already, starts a task that opens the window once the machine is at rest. Configs
 * found in spin answers are handed to the presenter, which keeps the state that all of this reads.
 */
#include "PigBonusContoller.h"

#include "PigBonusWindow.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/FeaturePlace.h"
#include "ui/windows/WindowManager.h"

namespace commerce {

REGISTER(PigBonusButton)
REGISTER(PigBonusContoller)
static const ui::PartOfPlace inSlot("Slot", "pig/slot");

void PigBonusContoller::OnStart() {
  slot_machine::SlotMachineDriver::Join(*this);
  _look.emplace(Owner(), PigBonusLook::Piece::Button);
  _configUpdate = PigBonusPresenter::Current().OnStateChanged.Connect([this](auto&) { OnConfigUpdate(); });
  // The presenter may have had its state before this button started; then no change would come to
  // draw it.
  OnConfigUpdate();
}

void PigBonusContoller::OnConfigUpdate() {
  PigBonusPresenter& pig = PigBonusPresenter::Current();
  if (!pig.GetState()) return;
  _look->Show(*pig.GetState(), [this](engine::SceneObject& button) { SetData(button); });
  // One waiting task is enough: it reads the state only after its wait, so it sees later configs
  // too.
  if (!_opening.IsRunning()) _opening = Run(ShowSale());
}

// Nothing is to play on unseen behind the window, and who has just bought the pig isn't offered it again.
engine::Task<> PigBonusContoller::ShowSale() {
  const auto machine = slot_machine::SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  PigBonusPresenter& pig = PigBonusPresenter::Current();
  co_await engine::Until([machine, &pig] {
    const ui::WindowManager& windows = ui::WindowManager::Current();
    return slot_machine::IsAtRest(machine) && !pig.IsOld() && !windows.IsAnyWindowOpened() &&
           !windows.WillOpenAnyWindow();
  });
  // TakeWindowShow comes last because it clears the flag. Without a running sale the flag stays
  // set.
  if (pig.GetState() && pig.GetState()->Sale() && pig.TakeWindowShow()) OpenWindow();
}

void PigBonusContoller::SetData(engine::SceneObject& view) {
  PigBonusButton& button = *view.Get<PigBonusButton>();
  button.openWindow = engine::IfAlive(this, [this] { OpenWindow(); });
  PigBonusPresenter& pig = PigBonusPresenter::Current();
  if (!button.timer || !pig.GetState()->Sale()) return;
  button.timer->StartTimer(pig.GetState()->Sale()->endIn,
                           engine::IfAlive(&pig, [&pig] { pig.RequestConfig(); }));
}

void PigBonusContoller::OpenWindow() {
  const auto& config = PigBonusPresenter::Current().GetState();
  if (!config) return;
  // A pig that the config reports as breaking doesn't open its window from here; the hint appears
  // instead.
  if (config->isBreaking)
    pigIsLockedHint->Show();
  else
    PigBonusWindow::Show();
}

// A full pig takes nothing.
bool PigBonusContoller::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  const auto& view = _look->View();
  if (!view || info.parameters->IsFreeSpin() || info.parameters->IsReSpin()) return false;
  const auto& config = PigBonusPresenter::Current().GetState();
  // With a limit of 500, a pig holding 300 gets the coin animation and one holding 500 doesn't.
  if (config->bonusMoney < config->limit) view->Get<PigBonusButton>()->pigAnimator->SetTrigger("deposite");
  return false;
}

// The answer to a spin tells how much is in the pig by now.
bool PigBonusContoller::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  using app::NotificationsContainerExtensions::GetNotifications;
  for (const framework::JsonObject& notification : GetNotifications(&*info.parameters, "moneybox"))
    if (const auto config = notification.GetObject("configMoneybox"))
      PigBonusPresenter::Current().TakeConfig(config.ToObject<PigBonusConfigResult>());
  return false;
}

}  // namespace commerce
