#pragma once

#include <algorithm>

#include "WOFMakeSpinCommand.h"
#include "app/rewards/GetWofConfigurationCommand.h"
#include "commerce/ads/SlotsVideoAdController.h"
#include "events/kit/TimedEvent.h"

namespace events::wheel_of_fortune {

// The arms of the wheel beside its main one, by the numbers that the server has for them. Each must be
// unlocked, and then points to coins of its own.
enum class Arm { Payments = 1, Social = 2 };
inline bool IsActive(const std::vector<int>& activeSectors, Arm arm) {
  return std::ranges::count(activeSectors, int(arm)) > 0;
}

// The wheel as the server last described it. It stays for ever, once the player has the level for it.
struct WOFConfig : EventState, app::IWOFConfiguration {
  int SpinCount() const { return paidSpinsCount + (isAvailable ? 1 : 0); }
  void OnRead(const framework::JsonObject& reply) {
    WofConfigurationResult::OnRead(reply);
    endIn = always;
  }
  DESCRIBE(WOFConfig, (EventState, WofConfigurationResult))
};

// What a spin has brought. The server has booked the coins; the balance shows them once they have landed.
struct WOFResult {
  std::shared_ptr<IWOFMakeSpinResult> spin;
  commerce::BookedCoins coins{};
};

// The great wheel of the fair: one spin a day is free, and more are sold.
class WOFPresenter : public EventOf<WOFConfig> {
 public:
  explicit WOFPresenter(EventNames names);

  // None after a failure, which has been explained to the player.
  engine::Task<std::optional<WOFResult>> Spin(WheelSpinType type);
  bool WantsToOpen() const override;  // once in a run, to who hasn't looked in by themselves

 protected:
  framework::JsonObject RecordIn(const framework::JsonObject& reply) const override;
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;

 private:
  engine::Task<> AskAfter(double seconds);
  engine::Task<> AskOnNextDay();
  engine::Task<> Explain(std::string error, int spinsBefore);

  engine::Connections _connections;
  engine::TaskHandle _nextDay;
  engine::Tasks _tasks;
};

}  // namespace events::wheel_of_fortune
