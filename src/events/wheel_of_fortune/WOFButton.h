#pragma once

#include "WOFPresenter.h"
#include "events/kit/EventView.h"

namespace events::wheel_of_fortune {

// The way to the wheel, with a mark while there is a spin to take; else it tells when the next one comes.
class WOFButton : public EventViewOf<WOFPresenter> {
 public:
  engine::Ref<engine::SceneObject> ready;
  engine::Ref<ui::BaseTimer> timeToNextSpin;
  DESCRIBE(WOFButton, (EventViewOf), ready, timeToNextSpin)

 protected:
  void Update(const WOFConfig& now) override;
};

// That in the lobby, which isn't there before the wheel is.
class WOFLobbyButton : public WOFButton {
 public:
  void OnStart() override;
  DESCRIBE(WOFLobbyButton, (WOFButton))

 private:
  engine::Connection _change;
};

}  // namespace events::wheel_of_fortune
