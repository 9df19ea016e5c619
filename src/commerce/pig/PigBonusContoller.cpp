#include "PigBonusContoller.h"

#include "PigBonusWindow.h"

namespace commerce {

REGISTER(PigBonusButton)
REGISTER(PigBonusContoller)
REGISTER(PigBonusSpinParser)
REGISTER(PigBonusNotificationParser)

void PigBonusContoller::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _look.emplace(Owner(), PigBonusLook::Piece::Button);
  _connections += PigBonusPresenter::Current().OnStateChanged.Connect([this](auto&) { OnConfigUpdate(); });
  OnConfigUpdate();
}

void PigBonusContoller::OnConfigUpdate() {
  PigBonusPresenter& pig = PigBonusPresenter::Current();
  if (!pig.GetState()) return;
  _look->Show(*pig.GetState(), [this](engine::SceneObject& button) { SetData(button); });
  if (pig.TakeWindowShow()) OpenWindow();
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
  if (config->isBreaking)
    pigIsLockedHint->Show();
  else
    PigBonusWindow::Show();
}

void PigBonusContoller::PlayDepositeAnimation() {
  const auto& config = PigBonusPresenter::Current().GetState();
  const auto button = _look && _look->View() ? _look->View()->Get<PigBonusButton>() : nullptr;
  if (button && config && config->bonusMoney < config->limit) button->pigAnimator->SetTrigger("deposite");
}

bool PigBonusSpinParser::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  if (!info.parameters->IsFreeSpin() && !info.parameters->IsReSpin()) controller->PlayDepositeAnimation();
  return false;
}

std::shared_ptr<app::IAction> PigBonusNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  ForEachNotifWithType(notifications, "moneybox", [](const framework::JsonObject& notification) {
    if (const auto config = notification.GetObject("configMoneybox"))
      PigBonusPresenter::Current().TakeConfig(config.ToObject<PigBonusConfigResult>());
  });
  return nullptr;
}

}  // namespace commerce
