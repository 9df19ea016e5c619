#pragma once

#include "engine/Component.h"

namespace commerce {

// Leads from the lobby into the bank. It takes turns with the buttons of offers.
class LobbyBankButton : public engine::Component {
 public:
  void ShowBank();
  void OnStart() override;
  DESCRIBE(LobbyBankButton, (Component), ShowBank)
};

}  // namespace commerce
