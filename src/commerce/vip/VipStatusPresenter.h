#pragma once

#include "GetVipStatusConfigCommand.h"
#include "app/features/EventPresenter.h"

namespace commerce {

// Knows the player's VIP status, and claims the bonus that comes with it.
class VipStatusPresenter : public app::EventPresenter<VipStatusConfigResult> {
 public:
  static constexpr auto VIP_STATUS_PLAYER_PREFS = "VipWasActivated";  // 1 as long as there is something of it

  explicit VipStatusPresenter(std::shared_ptr<IVipStatusFeature> feature);
  static VipStatusPresenter& Current();

  bool IsVip() const { return GetState() && GetState()->VipTimeLeft() > 0; }
  bool IsBonusReady() const { return GetState() && GetState()->bonusCanClaim; }
  int64_t InitSaleTime() const { return _feature->InitSaleTime(); }
  // Answers with the state after it.
  void TakeReward(OnConfig onSuccess, OnFailure onError);

  // The window that fits the player: their status, or an offer to buy it. What they buy there is shown to
  // them after it.
  void OpenWindow(std::function<void()> onBought = nullptr);
  // For when an offer has closed: shows the status if the player has bought it there.
  void ShowIfBought(std::function<void()> onBought = nullptr);

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;

 private:
  engine::Task<> AskWhenSomethingEnds(State state);
  engine::Task<> OpenOnceKnown(std::function<void()> onBought);
  engine::Task<> ShowOnceKnown(std::function<void()> onBought);

  const std::shared_ptr<IVipStatusFeature> _feature;
  bool _wasVip = false;  // by the last state
  engine::TaskHandle _waiting, _opening;
  engine::Connection _leaving;
  engine::Tasks _tasks;
};

}  // namespace commerce
