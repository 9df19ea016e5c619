/*
 * Describes the wheel as the server tells it, and the command that asks for it. The result is
 * shared and goes on changing after delivery: its countdown runs, UpdateActiveSectors replaces the
 * active sectors, and the price arrives late. Whoever shows it should read the values anew and not
 * keep copies.
 */
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "app/connection/IServerConnection.h"
#include "app/features/Countdown.h"
#include "app/shop/IPurchases.h"
#include "engine/Task.h"

namespace app {

// The daily wheel of fortune. As a product it is a paid spin.
struct WofConfigurationResult : Product {
  // Goes below zero once the time is over, so a test for exactly 0 can miss the moment.
  int64_t TimeToNextSpin() const { return timeToNextSpin.WholeLeft(); }  // seconds
  void UpdateActiveSectors(std::vector<int> sectors) { activeSectors = std::move(sectors); }

  std::vector<int> sectors;
  std::vector<float> coefficients;
  float multiplier = 0;
  int day = 0;
  std::vector<int> activeDays;
  bool isAvailable = false;  // for a free spin
  std::vector<int> activeSectors;
  Countdown timeToNextSpin;
  int paidSpinsCount = 0;
  bool canAutoShowWindow = true;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(WofConfigurationResult, (Product), sectors, coefficients, multiplier, (day, currentDay),
           activeDays, isAvailable, activeSectors, timeToNextSpin, (paidSpinsCount, paidSpins),
           (canAutoShowWindow, showWindow))
};
using IWOFConfiguration = WofConfigurationResult;

class IGetWOFConfiguration {
 public:
  using OnSuccess = std::function<void(std::shared_ptr<IWOFConfiguration>)>;
  using OnError = std::function<void(const std::string& error)>;

  virtual ~IGetWOFConfiguration() = default;
  virtual void GetWOFConfiguration(engine::Ref<IPurchases> purchasesInterface, OnSuccess onSuccess,
                                   OnError onError) = 0;
};

// An engine::Object, so that the answer's callback can tell through a Ref whether the command
// still exists.
class GetWofConfigurationCommand : public engine::Object, public IGetWOFConfiguration {
 public:
  explicit GetWofConfigurationCommand(IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  // The price comes later, once the purchases know it.
  void GetWOFConfiguration(engine::Ref<IPurchases> purchasesInterface, OnSuccess onSuccess,
                           OnError onError) override;

 private:
  // Static and with its arguments by value: the coroutine shares the wheel over its wait and needs
  // nothing of the command.
  static engine::Task<> SetPrice(std::shared_ptr<IWOFConfiguration> wheel, engine::Ref<IPurchases> purchases);

  // The connection must outlive the command.
  IServerConnection& _serverConnection;
  engine::Tasks _tasks;
};

}  // namespace app
