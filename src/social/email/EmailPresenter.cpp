/*
 * Holds the player's e-mail state and passes requests on to EmailCommands. A change that succeeds
 * stores the state from the reply; one that fails has the state asked for again. Setting the
 * presenter up also registers the parser through which a spin reply can bring up an offer.
 */
#include "EmailPresenter.h"

#include "EmailOffers.h"
#include "EmailWindows.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/slot/SlotSpinServices.h"

namespace social {

namespace ServiceProvider = app::ServiceProvider;

static const app::PresenterInitializer emailPresenter(19, [] {
  ServiceProvider::slotSpinNotifications->RegisterParser(std::make_shared<EmailSpinParser>());
  return std::make_shared<EmailPresenter>(*ServiceProvider::serverConnection);
});

// A pointer from here promises a state as well, and callers follow GetState without a check
// because of it.
EmailPresenter* EmailPresenter::FindRunning() {
  auto* presenter = app::FindPresenter<EmailPresenter>();
  return presenter && presenter->HasState() ? presenter : nullptr;
}

void EmailPresenter::ShowWindow() { EmailChangeWindow::Show(); }

void EmailPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _commands.GetConfig(std::move(onSuccess), std::move(onError));
}

EmailPresenter::OnConfig EmailPresenter::KeepStateAndCall(OnConfig onSuccess) {
  return engine::IfAlive(this, [=, this](const State& state) {
    // Stored before the caller is told, so that GetState already gives the new state inside
    // onSuccess.
    SetState(state);
    engine::Fire(onSuccess, state);
  });
}
// The server may have done it all the same.
EmailPresenter::OnFailure EmailPresenter::AskAndCall(OnFailure onError) {
  return engine::IfAlive(this, [=, this](const std::string& error) {
    engine::Fire(onError, error);
    // Until a new state comes, IsOld keeps EmailLobbyController from opening the reward window on
    // this one.
    MarkAsOld();
    RequestConfig();
  });
}
void EmailPresenter::SetEmail(const std::string& email, bool isPromo, OnConfig onSuccess, OnFailure onError) {
  _commands.SetEmail(email, isPromo, KeepStateAndCall(std::move(onSuccess)), AskAndCall(std::move(onError)));
}
void EmailPresenter::CollectReward(OnConfig onSuccess, OnFailure onError) {
  _commands.CollectReward(KeepStateAndCall(std::move(onSuccess)), AskAndCall(std::move(onError)));
}

}  // namespace social
