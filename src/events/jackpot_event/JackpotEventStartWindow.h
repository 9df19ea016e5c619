/*
 * Binds a bell, a timer and the objects of the tiers to the start window; the connection in
 * _growth keeps the jackpot counting while the window is open.
 */
#pragma once

#include "JackpotEventView.h"
#include "events/kit/EventWindow.h"
#include "ui/texts/BaseTimer.h"

namespace events::jackpot_event {

// Announces the event with its largest jackpot, which counts up.
class JackpotEventStartWindow : public EventWindow<ui::WindowType::JackpotEventStartWindow, JackpotEvent> {
 public:
  engine::Ref<JackpotEventView> jackpotView;
  engine::Ref<ui::BaseTimer> timer;
  // In the order of Tier: 0 is minor, 1 major, 2 grand.
  std::vector<engine::Ref<engine::SceneObject>> jackpotTypeObj;  // by tier
  DESCRIBE(JackpotEventStartWindow, (EventWindow), jackpotView, timer, jackpotTypeObj)

 protected:
  void OnOpen() override;
  void Update(const JackpotEventConfig& now) override;
  void OnClosed() override;

 private:
  void ShowJackpot();

  engine::Connection _growth;
};

}  // namespace events::jackpot_event
