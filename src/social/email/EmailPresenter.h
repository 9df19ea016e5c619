#pragma once

#include "EmailCommands.h"
#include "app/features/EventPresenter.h"
#include "ui/menu/IMenuFeature.h"

namespace social {

// Knows whether the player gets the game's letters, and what they get for it.
class EmailPresenter : public app::EventPresenter<EmailConfig>, public ui::IEmailFeature {
 public:
  explicit EmailPresenter(app::IServerConnection& connection) : _commands(connection) {}
  // None while the server has nothing to say of letters.
  static EmailPresenter* FindRunning();

  // Both answer with the state after it.
  void SetEmail(const std::string& email, bool isPromo, OnConfig onSuccess, OnFailure onError);
  void CollectReward(OnConfig onSuccess, OnFailure onError);

  bool HasState() const override { return bool(GetState()); }
  void ShowWindow() override;

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  OnConfig KeepStateAndCall(OnConfig onSuccess);
  OnFailure AskAndCall(OnFailure onError);

  EmailCommands _commands;
};

}  // namespace social
