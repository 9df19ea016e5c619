/*
 * Adds up the time that the player waits and, once patience is used up, shows the text that
 * Explain chooses. The time goes back to zero when a window opens, while the player is the one
 * awaited, and when the notice is enabled. Failures of commands come in by an event and change
 * only the words, not the moment when they appear.
 */
#include "TroubleNotice.h"

#include "app/connection/IServerConnection.h"
#include "app/connection/NetworkStateProvider.h"
#include "app/player/ClientInfo.h"
#include "app/services/ServiceProvider.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "ui/windows/WindowManager.h"

namespace ui {

using app::InternetState;

REGISTER(TroubleNotice)

// Who reads a window needn't know why it has come late, and the time that they take for it is their own.
void TroubleNotice::OnStart() {
  _connections += WindowManager::Current().OnWindowOpened.Connect([this] { _waited = 0; });
  Run(HearOfFailures());
}

void TroubleNotice::OnEnable() {
  _waited = 0;
  // The connection to OnFailure outlasts a disabled notice, so what failed in the meantime is
  // forgotten here.
  _hasFailed = false;
}

// At the start the notice is there before the connection.
engine::Task<> TroubleNotice::HearOfFailures() {
  co_await engine::Until([] { return app::ServiceProvider::serverConnection.Find(); });
  _connections += app::ServiceProvider::serverConnection->OnFailure.Connect([this] { _hasFailed = true; });
}

// Without a network provider this is false, so time counts as waiting even if a window is open.
static bool IsPlayerAwaited() {
  const auto* network = app::ServiceProvider::networkStateProvider.Find();
  return WindowManager::Current().IsAnyWindowOpened() && network &&
         !network->requestStateListener.HasWorkingRequests();
}

void TroubleNotice::OnUpdate() {
  _waited = IsPlayerAwaited() ? 0 : _waited + GetWorld().Now().delta;
  const std::string why = Explain();
  // An empty text stands for nothing to tell, and it alone decides whether the place shows.
  place->SetActive(!why.empty());
  text->SetText(why);
}

std::string TroubleNotice::Explain() const {
  if (_waited < patience) return "";
  const auto* network = app::ServiceProvider::networkStateProvider.Find();
  // While there is no provider yet, Ok leads to the default case, so a long start is explained,
  // too.
  const InternetState state = network ? network->CurrentState() : InternetState::Ok;
  switch (state) {
    case InternetState::NoInternet:
    case InternetState::Timeout:
      return framework::Locale::GetText("error_bad_internet");
    case InternetState::HostNotFound:
      return framework::Locale::GetText("bad_server_descr");
    default: {
      const auto* client = app::ServiceProvider::clientInfo.Find();
      // A reason that the client info has goes before the general texts, but behind a lost
      // connection or a host that wasn't found.
      if (client && !client->trouble.why.empty()) return client->trouble.why;
      const bool isError = _hasFailed || state == InternetState::ErrorsInCommunication;
      return framework::Locale::GetText(isError ? "error_smth_goes_wrong" : "long_wait");
    }
  }
}

}  // namespace ui
