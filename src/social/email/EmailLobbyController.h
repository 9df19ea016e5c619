#pragma once

#include "EmailPresenter.h"
#include "engine/picture/TextMesh.h"
#include "ui/texts/BaseTimer.h"

namespace social {

// The lobby's button for the offer that runs out, shown while it does. It also hands over what the player
// gets for having confirmed their address.
class EmailLobbyController : public engine::Component {
 public:
  void OpenEventWindow();

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::TextMesh> coinsLabel;

  void OnStart() override;
  DESCRIBE(EmailLobbyController, (Component), timer, coinsLabel, OpenEventWindow)

 private:
  void OnConfig(const EmailPresenter::State& config);

  engine::Connection _stateChange;
};

}  // namespace social
