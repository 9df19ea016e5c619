/*
 * Runs the video ads for the player: it gets the config from the server, hands it to the ad units,
 * shows ads, reports their end and claims the coins. A config that is adopted goes through
 * SetConfig, which drops outdated ones and raises OnConfigChanged. A show passes from Show through
 * Finish to Play, which announces the video, has the unit show it and reports the result. A
 * rewarded video whose report is lost is kept in the preferences, and CountLater repeats it, in a
 * later run if need be.
 */
#include "SlotsVideoAdController.h"

#include <algorithm>

#include "VideoAdsWindow.h"
#include "app/connection/CommandReply.h"
#include "app/player/CurrentPlayer.h"
#include "app/services/ServiceInitializer.h"
#include "engine/Answer.h"
#include "engine/Finally.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/MessageBox.h"

namespace commerce {

using namespace engine;
using framework::JsonObject;

static constexpr auto uncountedVideo = "UncountedVideo";  // in the preferences

// The game starts without ads, too.
static const app::ServiceInitializer slotsVideoAdControllerInitializer(
    app::ServiceProvider::slotVideoAdController,
    app::Needs(app::ServiceProvider::serverConnection, app::ServiceProvider::userServices),
    [](Ref<app::IServerConnection> connection, Ref<app::UserServices> player) {
      return std::make_shared<SlotsVideoAdController>(*connection, *player);
    });

SlotsVideoAdController::SlotsVideoAdController(app::IServerConnection& connection, app::UserServices& player)
    : _videoAdCommands(connection) {
  // Another or a changed profile can mean another offer.
  const auto update = [this](const app::SlotUserProfile&) { UpdateAdsConfig(); };
  _connections += player.OnUserChanged.Connect(update);
  _connections += player.OnUserInitialized.Connect(update);
  _tasks.Run(FetchConfig());
  // A video that was still uncounted when an earlier run ended is taken up again.
  if (const auto video = framework::Json::Parse(Preferences::GetText(uncountedVideo)))
    _tasks.Run(CountLater(video->AsObject()));
}

// Asks every ten seconds until there is a config. The answer comes after a failure as well, so the
// field is checked and not the answer.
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

// 0 stands for no profile. The id is saved with a video, so that it is counted for the player who
// watched it.
static int64_t IdOfPlayer() {
  const auto& player = app::ServiceProvider::userServices->UserData();
  return player ? player->id : 0;
}
static int64_t LevelOfPlayer() {
  const auto& player = app::ServiceProvider::userServices->UserData();
  return player ? player->level : 0;
}

// Takes a config that isn't null. Replies may overtake each other: once the answer to question 5
// is in, a late one to question 4 is dropped.
void SlotsVideoAdController::SetConfig(AdConfig::Link config) {
  if (_currentConfig && config->question < _currentConfig->question) return;
  _currentConfig = std::move(config);
  // RefreshOffer compares this with the level of the day.
  _levelOfConfig = LevelOfPlayer();
  // The manager is made once, with the first config, and its event is connected once. Later
  // configs go to the same manager, so a loaded ad needn't be lost.
  if (_manager) {
    _manager->UseConfig(*_currentConfig);
  } else {
    _manager = std::make_unique<VideoAdManager>(*_currentConfig);
    _connections += _manager->Unit(AdKind::Rewarded).OnVideoAvailableEvent.Connect([this] {
      World::Current().Raise(OnVideoAvailabilityChanged);
    });
  }
  // Raised last, so listeners find the config and the manager in step.
  World::Current().Raise(OnConfigChanged);
}

int64_t SlotsVideoAdController::MaxReward() const {
  return _currentConfig && !_currentConfig->checkPoints.empty() ? _currentConfig->checkPoints.back().money
                                                                : 0;
}

// What could be claimed now. With steps of 2 videos for 100 coins and 5 for 300, 4 watched give
// 100, and 1 gives 0.
int64_t SlotsVideoAdController::Reward() const {
  const size_t steps = _currentConfig ? _currentConfig->StepsReached() : 0;
  return steps > 0 ? _currentConfig->checkPoints[steps - 1].money : 0;
}

// Videos watched below the first step count here as well, though Reward is still 0.
bool SlotsVideoAdController::ShowBanner() const {
  return (_currentConfig && _currentConfig->unusedShow > 0) || IsVideoAvailable();
}

// The callback gets the config now in force, not the reply itself, which SetConfig may have
// dropped. After a failure that is the earlier one, or null if there was none yet.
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

// The sums grow with the player's level, and each day has videos of its own.
void SlotsVideoAdController::RefreshOffer() {
  // Without providers a new day may bring some, and a player who rose from level 9 to 10 needs the
  // sums of level 10.
  if (_currentConfig && (_currentConfig->providers.empty() || _levelOfConfig != LevelOfPlayer()))
    UpdateAdsConfig();
}

void SlotsVideoAdController::ClaimReward(OnClaimed onComplete) {
  const int64_t coins = Reward();
  // The order matters: with nothing to claim the flag isn't touched. A second claim during the
  // first gets empty coins, and so can't be paid twice.
  if (coins == 0 || std::exchange(_isClaiming, true)) return Fire(onComplete, BookedCoins());
  // Remembers who is claiming, for another account may have logged in when the answer comes.
  const app::CurrentPlayer player;
  const auto take = [this, coins, onComplete](const AdConfig::Link& config, std::function<void()> arrive) {
    // Cleared before the callbacks, so that they can claim anew.
    _isClaiming = false;
    const BookedCoins booked(coins, std::move(arrive));
    SetConfig(config);
    Fire(onComplete, booked);
  };
  const auto refuse = [this, player, onComplete] {
    _isClaiming = false;
    // The profile is loaded again because it is open what the server has booked.
    app::ServiceProvider::userServices->RefreshUserData();
    if (player.IsHere()) Say(app::CommandReply::Explain(""));
    Fire(onComplete, BookedCoins());
  };
  const auto succeed = [=](const AdConfig::Link& config) {
    if (player.IsHere())
      take(config, app::ServiceProvider::userServices->ExpectMoney(coins));
    else
      refuse();
  };
  // The server may have paid all the same. Then it counts from the beginning again, and a profile that came
  // meanwhile has the coins already.
  const auto check = [=, watched = _currentConfig->unusedShow](const AdConfig::Link& config) {
    // Of 5 videos watched, a count of 0 shows that the claim was paid, and 5 that it wasn't. If
    // this request fails too, the old config comes back with the same count, and the claim is
    // refused.
    if (player.IsHere() && config->unusedShow < watched)
      take(config, ui::RefreshBalance);
    else
      refuse();
  };
  // An error doesn't prove that the claim failed, so the server's count is asked for before the
  // player is told.
  const auto fail = [this, check](const std::string&) { UpdateAdsConfig(IfAlive(this, check)); };
  _videoAdCommands.ClaimReward(IfAlive(this, succeed), IfAlive(this, fail));
}

void SlotsVideoAdController::Say(const std::string& text) {
  ui::MessageBox::Tell(framework::Locale::GetText("videoads_title"), text);
}

void SlotsVideoAdController::TrackOffer(const std::string& source) {
  // Before the first config there is no manager, and no provider to name.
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
  // One ad at a time, of either kind. A call that can't be served is answered with false at once,
  // so callers that wait for the callback don't hang.
  if (!_manager || _showing.IsRunning()) return Fire(onComplete, false);
  _showing = _tasks.Run(Finish(kind, source, std::move(onComplete)));
}

// Takes its arguments by value, since it runs on after Show has returned.
Task<> SlotsVideoAdController::Finish(AdKind kind, std::string source, OnShown onComplete) {
  const bool isWatched = co_await Play(kind, std::move(source));
  // Must come before the callback: Show looks at this handle, and the callback may ask for the
  // next video.
  _showing = {};  // the next one may begin at once
  Fire(onComplete, isWatched);
}

// The server counts a video that it was told of before, and after.
Task<bool> SlotsVideoAdController::Play(AdKind kind, std::string source) {
  AdUnit& unit = _manager->Unit(kind);
  // Both are noted before the first wait, for the unit may move on to another provider meanwhile.
  // The server hears the same name from the announcement to the report.
  const AdUnit::Provider provider = unit.ReadyProvider();
  const std::string providerId = unit.CurrentProviderId();
  const auto started = co_await Announce(source, providerId);
  const bool isRewarded = kind == AdKind::Rewarded;  // the player waits for it
  // An ad the server doesn't know of wouldn't be counted, so it isn't shown.
  if (!started) {
    // The server may have told meanwhile that there are none any more.
    if (isRewarded)
      Say(IsVideoAvailable() ? app::CommandReply::Explain("") : framework::Locale::GetText("ET_NO_ADS_NOW"));
    co_return false;
  }
  const AdEnd end = co_await unit.ShowAd(provider);
  // An interstitial that fails passes in silence, as the player hasn't asked for it.
  if (end == AdEnd::NotShown && isRewarded) Say(framework::Locale::GetText("ET_NO_ADS_NOW"));
  const bool isWatched = end == AdEnd::Watched;

  // It counts once, however often it is told, and for who has watched it.
  const JsonObject video{
      {"source", source}, {"provider", providerId}, {"id", started->id}, {"player", IdOfPlayer()}};
  const auto outcome = isWatched ? AdTrackType::Complete : AdTrackType::Incomplete;
  Reply reply = co_await Track(outcome, source, providerId, started->id);
  // A watched rewarded video is told up to three times in all, three seconds apart, and just while
  // replies are lost. A refusal ends it. Other outcomes are told once, as no reward hangs on them.
  for (int tries = isWatched && isRewarded ? 2 : 0; tries > 0 && reply.isLost; --tries) {
    co_await Seconds(3);
    reply = co_await Track(outcome, source, providerId, started->id);
  }
  // A reply with a config is the server's confirmation, and just then can the result be true.
  if (reply.config) {
    SetConfig(reply.config);
    co_return isWatched;
  }
  if (isWatched && isRewarded) {
    Say(framework::Locale::GetText(reply.isLost ? "videoads_counts_later" : "videoads_not_counted"));
    // The callers get false now, and the video goes on being told in the background.
    if (reply.isLost) _tasks.Run(CountLater(video));
  }
  co_return false;
}

// Nobody leaves or plays on meanwhile, for the ad would come up over whatever they do then.
Task<AdConfig::Link> SlotsVideoAdController::Announce(std::string source, std::string provider) {
  ui::ScreenLock::Lock();
  // Unlocks on each way out, also when the first request brings nothing.
  const Finally unlock(ui::ScreenLock::Unlock);
  const Reply added = co_await Track(AdTrackType::Add, source, provider);
  if (!added.config) co_return nullptr;
  // The units get the newest providers before the ad starts. Play asks IsVideoAvailable after a
  // failure, and this config may have changed the answer.
  SetConfig(added.config);
  co_return (co_await Track(AdTrackType::Start, source, provider)).config;
}

// The connection was away for longer. The game may end before it is back, or another account log in.
Task<> SlotsVideoAdController::CountLater(JsonObject video) {
  // Saved before the first attempt, so the video survives if the game ends during the wait.
  Preferences::SetText(uncountedVideo, video.ToString());
  Preferences::Save();
  // Starts as lost, so that the loop runs at least once.
  Reply reply{.isLost = true};
  while (reply.isLost) {
    co_await Seconds(10);
    // While another player is logged in it just waits on. A record without a player counts for
    // whoever is there.
    if (IdOfPlayer() != video.GetInt64("player", IdOfPlayer())) continue;
    reply = co_await Track(AdTrackType::Complete, video.GetString("source"), video.GetString("provider"),
                           video.GetString("id"));
  }
  // The server has answered, with a yes or a refusal, so there is nothing left to repeat.
  Preferences::Delete(uncountedVideo);
  if (!reply.config) co_return;
  SetConfig(reply.config);
  // The video was counted long after it was watched, so the profile is brought up to date as well.
  app::ServiceProvider::userServices->RefreshUserData();
}

static Task<> After(double seconds, std::function<void()> act) {
  co_await Seconds(seconds);
  act();
}

// A server that is being worked on, or has another session by now, has refused nothing.
static bool IsLost(const std::string& error) {
  using namespace framework;
  constexpr int64_t ofAllCommands[] = {ERR_AUTHORIZATION_REQUIRED_FOR_METHOD, ERR_DEVICE_CHANGED,
                                       ERR_SESSION_EXPIRED, ERR_MAINTENANCE_MODE};
  // True means that telling it again can still succeed. Any other error is taken as a refusal.
  return app::CommandReply::IsAnswerLost(error) ||
         std::ranges::count(ofAllCommands, app::CommandReply::CodeOf(error)) > 0;
}

// Turns the callbacks of one command into a Reply that can be awaited. It holds a config on
// success. Without one, isLost tells a lost answer from a refusal.
Task<SlotsVideoAdController::Reply> SlotsVideoAdController::Track(AdTrackType type, std::string source,
                                                                  std::string provider, std::string id) {
  constexpr double patience = 5;  // a slot waits, too
  const Answer<AdConfig::Link> answer;
  _videoAdCommands.AdTrack(type, answer.Success(), source, provider, id, answer.Failure());
  // Ends the wait after five seconds if the server is silent. The timer is stopped once there is
  // an answer.
  const TaskHandle limit = _tasks.Run(After(patience, answer.Failure()));
  const auto config = co_await answer;
  limit.Stop();
  co_return Reply{config.value_or(nullptr), !config && IsLost(answer.Error())};
}

}  // namespace commerce
