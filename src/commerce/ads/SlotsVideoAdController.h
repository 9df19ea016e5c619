#pragma once

#include <functional>
#include <string>

#include "VideoAdCommands.h"
#include "VideoAdManager.h"
#include "app/player/UserServices.h"
#include "app/services/ServiceProvider.h"
#include "ui/rewards/CollectReward.h"

namespace commerce {

// Coins that the server has booked. The balance shows them once they have landed, or when nobody is left to
// let them fly.
class BookedCoins {
 public:
  explicit BookedCoins(int64_t count = 0, std::function<void()> arrive = nullptr)
      : count(count), _arrival(std::make_shared<Arrival>(std::move(arrive))) {}
  void Land() const { _arrival->Land(); }

  int64_t count;

 private:
  struct Arrival {
    explicit Arrival(std::function<void()> arrive) : arrive(std::move(arrive)) {}
    ~Arrival() {
      if (arrive) ui::RefreshBalance();
    }
    void Land() { engine::Fire(std::exchange(arrive, nullptr)); }
    std::function<void()> arrive;
  };
  std::shared_ptr<Arrival> _arrival;
};

// The game's way to video ads. It knows what the server pays for them, shows them, and tells the server of
// each. Until the server has told of any ads, there are none.
class SlotsVideoAdController : public engine::Object {
 public:
  using OnConfig = std::function<void(AdConfig::Link config)>;
  using OnShown = std::function<void(bool isWatched)>;
  using OnClaimed = std::function<void(const BookedCoins& coins)>;

  SlotsVideoAdController(app::IServerConnection& connection, app::UserServices& player);

  const AdConfig::Link& Config() const { return _currentConfig; }
  int64_t MaxReward() const;  // for the most videos
  bool ShowBanner() const;    // there is something to watch, or to claim
  bool IsVideoAvailable() const { return IsAvailable(AdKind::Rewarded); }
  bool IsVideoOnItsWay() const { return _manager && _manager->Unit(AdKind::Rewarded).IsSearching(); }
  bool IsInterstitialAdAvailable() const { return IsAvailable(AdKind::Interstitial); }
  bool IsShowing() const { return _showing.IsRunning(); }  // or about to
  // None before the first configuration, which chooses its network.
  VideoAdManager* Manager() const { return _manager.get(); }
  engine::Event<> OnConfigChanged;
  engine::Event<> OnVideoAvailabilityChanged;

  // Each of these calls back once, whatever happens; with the configuration as it is then, or none. The
  // player has been told then why a video or a reward didn't come.
  void UpdateAdsConfig(OnConfig onComplete = nullptr);
  void RefreshOffer();  // if it may have changed since the server has told it
  void ShowVideo(OnShown onComplete, const std::string& source) {
    Show(AdKind::Rewarded, source, std::move(onComplete));
  }
  void ShowInterstitial(OnShown onComplete, const std::string& source) {
    Show(AdKind::Interstitial, source, std::move(onComplete));
  }
  // The coins of the watched videos; none when the server refuses.
  void ClaimReward(OnClaimed onComplete);
  int64_t Reward() const;  // that waits to be claimed

  // The player is offered a video.
  void TrackOffer(const std::string& source);
  void ShowWindow(const std::string& source, bool urgent);
  static void Say(const std::string& text);  // in a box of its own

 private:
  bool IsAvailable(AdKind kind) const { return _manager && _manager->Unit(kind).IsAdAvailable(); }
  void SetConfig(AdConfig::Link config);
  engine::Task<> FetchConfig();
  void Show(AdKind kind, const std::string& source, OnShown onComplete);
  engine::Task<bool> Play(AdKind kind, std::string source);
  engine::Task<AdConfig::Link> Announce(std::string source, std::string provider);
  engine::Task<> CountLater(framework::JsonObject video);
  struct Reply {
    AdConfig::Link config = nullptr;  // none from a server that refuses
    bool isLost = false;              // it may come when the server is told again
  };
  engine::Task<Reply> Track(AdTrackType type, std::string source, std::string provider, std::string id = "");
  engine::Task<> Finish(AdKind kind, std::string source, OnShown onComplete);

  VideoAdCommands _videoAdCommands;
  AdConfig::Link _currentConfig;
  int64_t _levelOfConfig = 0;  // the player's
  std::unique_ptr<VideoAdManager> _manager;
  engine::Connections _connections;
  engine::TaskHandle _showing;
  bool _isClaiming = false;
  engine::Tasks _tasks;
};

}  // namespace commerce

namespace app::ServiceProvider {
inline constexpr Service<commerce::SlotsVideoAdController> slotVideoAdController{"slotsVideoAdController"};
}
