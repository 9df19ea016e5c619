/*
 * Offers the hourly coins as an interface with two asynchronous questions, and the implementation
 * that puts them to the server. Either one ends in a callback, with the shared state of the bonus
 * or with an error text.
 */
#pragma once

#include <functional>
#include <memory>

#include "app/connection/IServerConnection.h"
#include "app/features/Countdown.h"

namespace app {

// When the next coins of the hour are ready, and how many.
struct SlotHourlyBonusInfo {
  // Asks the countdown at each call, so a kept record can be read again later for the time that is
  // left then.
  double TimeLeft() const { return timeLeft.Left(); }
  double X2TimeLeft() const { return x2TimeLeft.Left(); }

  Countdown timeLeft;
  int64_t coins = 0;
  Countdown x2TimeLeft;
  DESCRIBE(SlotHourlyBonusInfo, (), timeLeft, coins, x2TimeLeft)
};
using ISlotHourlyBonusInfo = const SlotHourlyBonusInfo;

class ISlotHourlyBonus {
 public:
  using OnSuccess = std::function<void(std::shared_ptr<ISlotHourlyBonusInfo>)>;
  using OnError = std::function<void(const std::string& error)>;

  virtual ~ISlotHourlyBonus() = default;
  virtual void GetInfo(OnSuccess onSuccess, OnError onError) = 0;
  virtual void Claim(OnSuccess onSuccess, OnError onError) = 0;  // gives the state after it
};

class SlotHourlyBonusCommand : public ISlotHourlyBonus {
 public:
  // Keeps only a reference: the connection must outlive this object.
  explicit SlotHourlyBonusCommand(IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void GetInfo(OnSuccess onSuccess, OnError onError) override;
  void Claim(OnSuccess onSuccess, OnError onError) override;

 private:
  IServerConnection& _serverConnection;
};

}  // namespace app
