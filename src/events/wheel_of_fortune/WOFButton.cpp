#include "WOFButton.h"

#include "ui/FeaturePlace.h"

namespace events::wheel_of_fortune {

REGISTER(WOFButton)
REGISTER(WOFLobbyButton)
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/wheel");

void WOFButton::Update(const WOFConfig& now) {
  ready->SetActive(now.SpinCount() > 0);
  if (now.isAvailable)
    timeToNextSpin->DisableTimer();
  else
    timeToNextSpin->StartTimer(now.timeToNextSpin);
}

void WOFLobbyButton::OnStart() {
  auto& wheel = app::PresenterOf<WOFPresenter>();
  const auto showOrHide = [this, &wheel] { Owner().SetActive(wheel.Running()); };
  _change = wheel.OnChange.Connect(showOrHide);
  showOrHide();
  Show(wheel);
}

}  // namespace events::wheel_of_fortune
