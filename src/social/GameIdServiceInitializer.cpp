/*
 * Starts a Game ID service, claims and shows a waiting reward, and then lets promo events queue an
 * offer of the code. One object holds the service, the event connection and the running tasks, and
 * the pointer handed back owns that object while pointing at the service. An offer has to pass
 * CanShowPromo twice, before and after the code is fetched.
 */
#include "GameIdServiceInitializer.h"

#include <algorithm>

namespace social {

using namespace app;

engine::Task<std::shared_ptr<IGameIdService>> GameIdServiceInitializer::InitializeAsync(
    std::shared_ptr<IGameIdService> service, engine::Ref<UserServices> userServices, GameIdWindows windows) {
  const auto initializer =
      std::make_shared<GameIdServiceInitializer>(service, *userServices, std::move(windows));
  co_await initializer->_tasks.Run(initializer->PayWaitingReward());
  // Whoever holds the service also keeps its offers going.
  co_return std::shared_ptr<IGameIdService>(initializer, service.get());
}

GameIdServiceInitializer::GameIdServiceInitializer(std::shared_ptr<IGameIdService> service,
                                                   UserServices& userServices, GameIdWindows windows)
    : _service(std::move(service)),
      _windows(std::move(windows)),
      _promos(userServices.OnGetPromosFinished.Connect(
          [this](const GetPromosFinishedData& data) { _tasks.Run(OfferGameId(data.eventId)); })) {}

engine::Task<> GameIdServiceInitializer::PayWaitingReward() {
  const GameIdStatus status = co_await _service->InitializeAsync();
  if (status.availableReward < 1) co_return;
  const GameIdClaimRewardResult claim = co_await _service->ClaimRewardAsync();
  // Waits until the window is closed. A failed claim, or one of 0 coins, shows none.
  if (claim.success && claim.reward > 0) co_await _windows.showThanks(claim.reward);
}

engine::Task<> GameIdServiceInitializer::OfferGameId(std::string eventId) {
  if (!MayOfferAt(eventId)) co_return;
  const GameIdResult gameId = co_await _service->GetGameIdAsync();
  // Another event may have offered it meanwhile.
  if (!gameId.success || !_service->CanShowPromo()) co_return;
  // Nothing is awaited between the last check, the queueing and the report, so this coroutine
  // can't be suspended halfway.
  _windows.queuePromo(gameId);
  _service->ReportPromoShown();
}

bool GameIdServiceInitializer::MayOfferAt(const std::string& eventId) const {
  // Players without coins get the offer in place of their spin.
  if (eventId == "no_coins" || !_service->AllowedToEncouragement() || !_service->CanShowPromo()) return false;
  return std::ranges::count(_service->EncourageAtEvents(), eventId) > 0;
}

}  // namespace social
