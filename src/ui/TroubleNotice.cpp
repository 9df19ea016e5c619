#include "TroubleNotice.h"

#include "app/connection/NetworkStateProvider.h"
#include "app/player/ClientInfo.h"
#include "app/services/ServiceProvider.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"

namespace ui {

using app::InternetState;

REGISTER(TroubleNotice)

void TroubleNotice::OnUpdate() {
  _waited += GetWorld().Now().delta;
  const std::string why = Explain();
  place->SetActive(!why.empty());
  text->SetText(why);
}

std::string TroubleNotice::Explain() const {
  if (_waited < patience) return "";
  const auto* network = app::ServiceProvider::networkStateProvider.Find();
  switch (network ? network->CurrentState() : InternetState::Ok) {
    case InternetState::NoInternet:
    case InternetState::Timeout:
      return framework::Locale::GetText("error_bad_internet");
    case InternetState::HostNotFound:
      return framework::Locale::GetText("bad_server_descr");
    default: {
      const auto* client = app::ServiceProvider::clientInfo.Find();
      const bool isKnown = client && !client->trouble.why.empty();
      return isKnown ? client->trouble.why : framework::Locale::GetText("error_smth_goes_wrong");
    }
  }
}

}  // namespace ui
