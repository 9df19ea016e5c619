#pragma once

#include "WheelEvent.h"
#include "app/rewards/GetWofConfigurationCommand.h"

namespace events::wheel_of_fortune {

// The wheel as the server last described it. It stays for ever, once the player has the level for it.
struct WOFConfig : EventState, app::IWOFConfiguration {
  int SpinCount() const { return paidSpinsCount + (isAvailable ? 1 : 0); }
  void OnRead(const framework::JsonObject& reply) {
    WofConfigurationResult::OnRead(reply);
    endIn = always;
  }
  DESCRIBE(WOFConfig, (EventState, WofConfigurationResult))
};

// The great wheel of the fair: one spin a day is free, and more are sold.
class WOFPresenter : public WheelEvent<WOFConfig> {
 public:
  using WheelEvent::WheelEvent;
  bool WantsToOpen() const override;  // once in a run, to who hasn't looked in by themselves

 protected:
  void OnStateReceived(const State& state) override;
};

inline WOFPresenter& TheEvent() { return app::PresenterOf<WOFPresenter>(); }

}  // namespace events::wheel_of_fortune
