#pragma once

#include "app/connection/ConstantCommandReccurring.h"
#include "app/features/EventPresenter.h"
#include "ui/menu/IMenuFeature.h"

namespace commerce {

// Something that a promo code gives: coins, or a booster for the player's experience.
struct PromocodeReward {
  int64_t coins = 0;
  int multiplier = 0;   // of the booster; none for coins
  int64_t seconds = 0;  // for which the booster lasts
};
using PromocodeRewards = std::vector<PromocodeReward>;

struct PromocodeConfig {
  bool showStartWindow = false;  // the player is to hear that there are codes
  PromocodeRewards rewards;      // that wait to be claimed
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(PromocodeConfig, (), showStartWindow)
};

// What has come of a code.
struct PromocodeUseConfig {
  bool success = false;
  int errorCode = 0;  // why it was refused
  PromocodeRewards rewards;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(PromocodeUseConfig, (), success, errorCode)
};

// Sends the codes that players type, and claims what these give.
class PromocodePresenter : public app::EventPresenter<PromocodeConfig>, public ui::IPromocodeFeature {
 public:
  explicit PromocodePresenter(app::IServerConnection& connection)
      : _connection(connection), _configuration(connection) {}
  static PromocodePresenter& Current();

  void ApplyPromocode(const std::string& code,
                      std::function<void(std::shared_ptr<const PromocodeUseConfig>)> onSuccess,
                      OnFailure onError);
  void ClaimReward(std::function<void()> onSuccess, OnFailure onError);
  // Whether the welcome is due; it is only once for each configuration.
  bool TakeWelcome() { return std::exchange(_isWelcomeDue, false); }

  bool HasState() const override { return GetState() != nullptr; }
  void ShowWindow() override;

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override { _isWelcomeDue = state && state->showStartWindow; }

 private:
  // Who asks while it is under way gets the same answer.
  struct Configuration : app::ConstantCommandReccurring {
    explicit Configuration(app::IServerConnection& connection)
        : ConstantCommandReccurring("gift.config", connection) {}
    framework::JsonObject GetArgs() const override { return {{"systemRequest", false}}; }
  };

  app::IServerConnection& _connection;
  Configuration _configuration;
  bool _isWelcomeDue = false;
};

}  // namespace commerce
