/*
 * Links the wheel's state to its reminders, decides whether the window wants to open unasked, and
 * explains failed spins.
 */
#include "WOFPresenter.h"

#include "WOFReminders.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/rewards/IRewardsUI.h"
#include "framework/texts/Locale.h"

namespace events::wheel_of_fortune {

using namespace app;

void ExplainFailedSpin(const std::string& error, bool hasTurned) {
  if (!hasTurned) return IRewardsUI::ExplainFailure(error);
  NetworkProblemByResponse::LogError(error);
  // The turn counted though its answer was lost, so the user's data is fetched anew.
  ServiceProvider::userServices->RefreshUserData();
  IRewardsUI::Current().ShowMessage(framework::Locale::GetText("wof_has_turned"));
}

void WOFPresenter::OnStateReceived(const State& state) {
  // An empty state leaves the reminders as they are.
  if (state) WOFReminders::Install(*state);
  WheelEvent::OnStateReceived(state);
}

bool WOFPresenter::WantsToOpen() const {
  return Running() && Now().canAutoShowWindow && Now().isAvailable &&
         ServiceProvider::userServices->ShowFreeWOF();
}

}  // namespace events::wheel_of_fortune
