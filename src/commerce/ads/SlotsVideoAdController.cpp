#include "SlotsVideoAdController.h"

#include "VideoAdsWindow.h"
#include "app/player/UserServices.h"
#include "app/services/ServiceInitializer.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace engine;

// The game starts without ads, too.
static const app::ServiceInitializer slotsVideoAdControllerInitializer(
    app::ServiceProvider::slotVideoAdController,
    app::Needs(app::ServiceProvider::serverConnection, app::ServiceProvider::userServices),
    [](Ref<app::IServerConnection> connection, Ref<app::UserServices>) {
      return std::make_shared<SlotsVideoAdController>(*connection);
    });

SlotsVideoAdController::SlotsVideoAdController(app::IServerConnection& connection)
    : _videoAdCommands(connection) {
  _tasks.Run(FetchConfig());
}

Task<> SlotsVideoAdController::FetchConfig() {
  constexpr double secondsToNextTry = 10;
  while (true) {
    const Answer<AdConfig::Link> answer;
    UpdateAdsConfig(answer.Success());
    co_await answer;
    if (_currentConfig) co_return;
    co_await Seconds(secondsToNextTry);
  }
}

void SlotsVideoAdController::SetConfig(AdConfig::Link config) {
  _currentConfig = std::move(config);
  if (_manager) {
    _manager->UseConfig(*_currentConfig);
  } else {
    _manager = std::make_unique<VideoAdManager>(*_currentConfig);
    _availability = _manager->Unit(AdKind::Rewarded).OnVideoAvailableEvent.Connect([this] {
      World::Current().Raise(OnVideoAvailabilityChanged);
    });
  }
  World::Current().Raise(OnConfigChanged);
}

int64_t SlotsVideoAdController::MaxReward() const {
  return _currentConfig && !_currentConfig->checkPoints.empty() ? _currentConfig->checkPoints.back().money
                                                                : 0;
}

int64_t SlotsVideoAdController::Reward() const {
  int64_t coins = 0;
  if (_currentConfig)
    for (const AdViewCheckPoint& point : _currentConfig->checkPoints)
      if (point.show <= _currentConfig->unusedShow) coins = point.money;
  return coins;
}

bool SlotsVideoAdController::ShowBanner() const {
  return (_currentConfig && _currentConfig->unusedShow > 0) || IsVideoAvailable();
}

void SlotsVideoAdController::UpdateAdsConfig(OnConfig onComplete) {
  const auto take = [this, onComplete](const AdConfig::Link& config) {
    SetConfig(config);
    Fire(onComplete, _currentConfig);
  };
  const auto fail = [this, onComplete](const std::string& error) {
    framework::Log::Error("[AdController] Error: {0}", error);
    Fire(onComplete, _currentConfig);
  };
  _videoAdCommands.GetAdConfig(IfAlive(this, take), IfAlive(this, fail));
}

void SlotsVideoAdController::ClaimReward(std::function<void(const BookedCoins& coins)> onComplete) {
  const int64_t coins = Reward();
  if (coins == 0 || std::exchange(_isClaiming, true)) return Fire(onComplete, BookedCoins());
  const auto take = [this, coins, onComplete](const AdConfig::Link& config) {
    _isClaiming = false;
    const BookedCoins booked(coins, app::ServiceProvider::userServices->ExpectMoney(coins));
    SetConfig(config);
    Fire(onComplete, booked);
  };
  // The server may have paid all the same.
  const auto fail = [this, onComplete](const std::string&) {
    _isClaiming = false;
    app::ServiceProvider::userServices->RefreshUserData();
    UpdateAdsConfig();
    Fire(onComplete, BookedCoins());
  };
  _videoAdCommands.ClaimReward(IfAlive(this, take), IfAlive(this, fail));
}

void SlotsVideoAdController::TrackOffer(const std::string& source) {
  if (_manager)
    _videoAdCommands.AdTrack(AdTrackType::Add, IfAlive(this, &SlotsVideoAdController::SetConfig), source,
                             _manager->Unit(AdKind::Rewarded).CurrentProviderId());
}

void SlotsVideoAdController::ShowWindow(const std::string& source, bool urgent) {
  const auto info = std::make_shared<VideoAdsWindow::Info>(VideoAdsWindowInfo{source});
  info->isUrgent = urgent;
  ui::BaseWindow::Show(info);
}

void SlotsVideoAdController::Show(AdKind kind, const std::string& source, OnShown onComplete) {
  if (!_manager || _showing.IsRunning()) return Fire(onComplete, false);
  _showing = _tasks.Run(Finish(kind, source, std::move(onComplete)));
}

Task<> SlotsVideoAdController::Finish(AdKind kind, std::string source, OnShown onComplete) {
  const bool isWatched = co_await Play(kind, std::move(source));
  _showing = {};  // the next one may begin at once
  Fire(onComplete, isWatched);
}

// The server counts a video that it was told of before, and after.
Task<bool> SlotsVideoAdController::Play(AdKind kind, std::string source) {
  AdUnit& unit = _manager->Unit(kind);
  const AdUnit::Provider provider = unit.ReadyProvider();
  const std::string providerId = unit.CurrentProviderId();
  const auto added = co_await Track(AdTrackType::Add, source, providerId);
  if (!added) co_return false;
  SetConfig(added);
  const auto started = co_await Track(AdTrackType::Start, source, providerId);
  if (!started) co_return false;
  const bool isWatched = co_await unit.ShowAd(provider);

  // It counts once, however often it is told.
  const auto outcome = isWatched ? AdTrackType::Complete : AdTrackType::Incomplete;
  AdConfig::Link counted;
  for (int tries = isWatched && kind == AdKind::Rewarded ? 3 : 1; tries > 0 && !counted; --tries)
    counted = co_await Track(outcome, source, providerId, started->id);
  if (!counted) co_return false;
  SetConfig(counted);
  co_return isWatched;
}

Task<AdConfig::Link> SlotsVideoAdController::Track(AdTrackType type, std::string source, std::string provider,
                                                   std::string id) {
  const Answer<AdConfig::Link> answer;
  _videoAdCommands.AdTrack(type, answer.Success(), source, provider, id, answer.Failure());
  co_return (co_await answer).value_or(nullptr);
}

}  // namespace commerce
