#pragma once

#include "WOFPresenter.h"
#include "events/kit/EventView.h"

namespace events::wheel_of_fortune {

// The way to a wheel, with a mark while there is a spin to take; else it tells when the next one comes.
template <std::derived_from<TimedEvent> Wheel>
class WheelButton : public EventViewOf<Wheel> {
 public:
  engine::Ref<engine::SceneObject> ready;
  engine::Ref<ui::BaseTimer> timeToNextSpin;
  DESCRIBE(WheelButton, (EventViewOf<Wheel>), ready, timeToNextSpin)

 protected:
  void Update(const typename Wheel::Record& now) override {
    const bool hasSpin = now.SpinCount() > 0;
    ready->SetActive(hasSpin);
    if (hasSpin)
      timeToNextSpin->DisableTimer();
    else
      timeToNextSpin->StartTimer(now.timeToNextSpin);
  }
};

// That in the lobby, which isn't there before the wheel is.
template <std::derived_from<TimedEvent> Wheel>
class WheelLobbyButton : public WheelButton<Wheel> {
 public:
  void OnStart() override { this->ShowWhileRunning(app::PresenterOf<Wheel>()); }
  DESCRIBE(WheelLobbyButton, (WheelButton<Wheel>))
};

class WOFButton : public WheelButton<WOFPresenter> {
 public:
  DESCRIBE(WOFButton, (WheelButton))
};

class WOFLobbyButton : public WheelLobbyButton<WOFPresenter> {
 public:
  DESCRIBE(WOFLobbyButton, (WheelLobbyButton))
};

}  // namespace events::wheel_of_fortune
