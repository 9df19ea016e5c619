#include "ServicesStart.h"

#include "app/GlobalComponents.h"
#include "app/PerformanceStopwatch.h"
#include "engine/World.h"
#include "framework/Locale.h"

namespace game {

using app::InternetState;

REGISTER(ServicesStart)

engine::Task<> ServicesStart::Start() {
  app::GlobalComponents::ForceInit();
  auto& network = *app::ServiceProvider::networkStateProvider;
  _stateChanged = network.OnStateChanged.Connect(std::bind_front(&ServicesStart::ShowTrouble, this));
  ShowTrouble(network.CurrentState());
  Run(LosePatience());
  co_await app::ServiceProvider::WaitForInitialization();
  app::PerformanceStopwatch::Start("slotLoading");
  GetWorld().scenes.Load(nextScene);
}

// The network may seem fine all the while: it doesn't know of the commands that a wave of services sends.
engine::Task<> ServicesStart::LosePatience() {
  co_await engine::Seconds(8);
  if (trouble->Text().empty()) trouble->SetText(framework::Locale::GetText("error_smth_goes_wrong"));
}

static std::string Explain(InternetState state) {
  switch (state) {
    case InternetState::Ok:
      return "";
    case InternetState::NoInternet:
    case InternetState::Timeout:
      return framework::Locale::GetText("error_bad_internet");
    case InternetState::HostNotFound:
      return framework::Locale::GetText("bad_server_descr");
    default:
      return framework::Locale::GetText("error_smth_goes_wrong");
  }
}

void ServicesStart::ShowTrouble(InternetState state) {
  const bool isUnknown = state == InternetState::PossibleBadInternet;
  if (!isUnknown) trouble->SetText(Explain(state));
}

}  // namespace game
