#include "WOFPresenter.h"

#include "WOFReminders.h"
#include "app/accounts/ISocialNetworkManager.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "framework/texts/Locale.h"

namespace events::wheel_of_fortune {

using namespace engine;
using namespace app;
using ServiceProvider::serverConnection;
using ServiceProvider::userServices;

// Friends and days away change what the wheel gives.
WOFPresenter::WOFPresenter(EventNames names) : EventOf(std::move(names)) {
  _connections += ServiceProvider::socialNetworkManager->OnStateChange.Connect([this] {
    constexpr double untilServerKnows = 1;
    _tasks.Run(AskAfter(untilServerKnows));
  });
  _connections += World::Current().Paused.Connect([this](bool isPaused) {
    if (!isPaused) RequestConfig();
  });
}

Task<> WOFPresenter::AskAfter(double seconds) {
  co_await RealSeconds(seconds);
  RequestConfig();
}

// The answer says nothing to who has no wheel yet.
framework::JsonObject WOFPresenter::RecordIn(const framework::JsonObject& reply) const {
  return reply.ContainsNonNullValue("sectors") ? reply : nullptr;
}

void WOFPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  const auto read = [this](const framework::JsonObject& reply) { return Read(reply); };
  CommandReply::Ask(*serverConnection, names.configuration, {}, read, std::move(onSuccess),
                    std::move(onError));
}

void WOFPresenter::OnStateReceived(const State& state) {
  _nextDay.Stop();
  if (state && !state->isAvailable) _nextDay = _tasks.Run(AskOnNextDay());
  if (state) WOFReminders::Install(*state);
  EventOf::OnStateReceived(state);
}
Task<> WOFPresenter::AskOnNextDay() {
  co_await Until([this] { return Now().TimeToNextSpin() <= 0; });
  co_await Refresh();
}

bool WOFPresenter::WantsToOpen() const {
  return Running() && Now().canAutoShowWindow && Now().isAvailable && userServices->ShowFreeWOF();
}

// The coins are the player's, whoever still waits for them.
Task<std::optional<WOFResult>> WOFPresenter::Spin(WheelSpinType type) {
  const Answer<WOFResult> answer;
  const auto onSuccess = [this, end = answer.Success()](std::shared_ptr<IWOFMakeSpinResult> spin) {
    const int64_t coins = spin->totalReward;
    const WOFResult result{std::move(spin), commerce::BookedCoins(coins, userServices->ExpectMoney(coins))};
    RequestConfig();
    end(result);
  };
  const auto onError = [this, end = answer.Failure(), spins = Now().SpinCount()](const std::string& error) {
    _tasks.Run(Explain(error, spins));
    end(error);
  };
  WOFMakeSpinCommand(*serverConnection).WOFMakeSpin(type, IfAlive(this, onSuccess), IfAlive(this, onError));
  co_return co_await answer;
}

// After a failure only the server knows whether the wheel has turned.
Task<> WOFPresenter::Explain(std::string error, int spinsBefore) {
  constexpr double patience = 2;
  const State before = GetState();
  RequestConfig();
  co_await UntilOrAfter(patience, [=, this] { return GetState() != before; });
  if (!Running() || Now().SpinCount() >= spinsBefore) co_return IRewardsUI::ExplainFailure(error);
  NetworkProblemByResponse::LogError(error);
  userServices->RefreshUserData();
  IRewardsUI::Current().ShowMessage(framework::Locale::GetText("wof_has_turned"));
}

}  // namespace events::wheel_of_fortune
