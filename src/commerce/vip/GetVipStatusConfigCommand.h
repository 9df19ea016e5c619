#pragma once

#include <functional>
#include <memory>

#include "app/connection/ConstantCommandReccurring.h"
#include "app/features/Countdown.h"

namespace commerce {

// The player's VIP time, the daily coins that come with it, and what it costs to have it.
struct VipStatusConfigResult {
  int64_t BonusTimeLeft() const { return bonusTimeLeft.WholeLeft(); }  // seconds, like the others
  int64_t VipTimeLeft() const { return vipTimeLeft.WholeLeft(); }
  int64_t PromoTimeLeft() const { return promoTimeLeft.WholeLeft(); }
  int VipDays() const { return vipDuration / 86'400; }  // that a purchase gives

  bool bonusCanClaim = false;
  app::Countdown bonusTimeLeft;
  int64_t bonusCoins = 0;
  app::Countdown vipTimeLeft;
  int vipDuration = 0;
  app::Countdown promoTimeLeft;
  int bonusTickets = 0;
  std::string timerPayment;  // product ids; empty when it isn't for sale
  std::string regularPayment;
  std::string renewalPayment;
  bool canAutoShowWindow = true;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(VipStatusConfigResult, (), bonusCanClaim, bonusTimeLeft, bonusCoins, vipTimeLeft, vipDuration,
           promoTimeLeft, bonusTickets, (canAutoShowWindow, showWindow))
};
using IVipStatusConfig = const VipStatusConfigResult;

class IVipStatusFeature {
 public:
  using OnSuccess = std::function<void(std::shared_ptr<IVipStatusConfig>)>;
  using OnError = std::function<void(const std::string& error)>;

  virtual ~IVipStatusFeature() = default;
  virtual void GetVipStatusConfig(OnSuccess onSuccess, OnError onError) = 0;
  virtual void TakeVipBonus(OnSuccess onSuccess, OnError onError) = 0;  // gives the state after it
  // The longest promotion that was seen, in seconds.
  virtual int64_t InitSaleTime() const = 0;
};

class GetVipStatusConfigCommand : public app::ConstantCommandReccurring, public IVipStatusFeature {
 public:
  explicit GetVipStatusConfigCommand(app::IServerConnection& serverConnection)
      : ConstantCommandReccurring("vip.configuration", serverConnection) {}

  void GetVipStatusConfig(OnSuccess onSuccess, OnError onError) override;
  void TakeVipBonus(OnSuccess onSuccess, OnError onError) override;
  int64_t InitSaleTime() const override { return _initSaleTime; }

 private:
  framework::JsonObject GetArgs() const override { return {}; }
  app::IServerConnection::OnRequest Read(OnSuccess onSuccess, OnError onError);

  int64_t _initSaleTime = 0;
};

}  // namespace commerce
