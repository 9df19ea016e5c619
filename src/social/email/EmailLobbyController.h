#pragma once

#include "EmailPresenter.h"
#include "engine/picture/TextMesh.h"
#include "lobby/LobbyEventButtons.h"
#include "ui/texts/BaseTimer.h"

namespace social {

// The lobby's button for the offer that runs out.
class EmailWithTImerButton : public engine::Component {
 public:
  void UpdateData(const EmailPromo& promo, std::function<void()> onTimerEnd);
  void OpenEventWindow();

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::TextMesh> coinsLabel;
  DESCRIBE(EmailWithTImerButton, (Component), timer, coinsLabel, OpenEventWindow)
};

// Hangs that button among the lobby's offers while there is one. It also hands over what the player gets for
// having confirmed their address.
class EmailLobbyController : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> buttonPrefab;
  void OnStart() override;
  DESCRIBE(EmailLobbyController, (Component), buttonPrefab)

 private:
  void OnConfig(const EmailPresenter::State& config);
  engine::Task<> Offer();  // by itself

  bool _isHandedOver = false;                 // once at each visit
  engine::Ref<EmailWithTImerButton> _button;  // while there is an offer
  engine::TaskHandle _offer;
  engine::Connection _stateChange;
};

}  // namespace social
