#pragma once

#include <optional>

#include "TutorialFirstBonusWindow.h"
#include "engine/picture/DarkCover.h"
#include "lobby/hud/MainUI.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace events::coin_gift {

// Greets a newcomer in their first slot: nothing can be touched until the moon comes with a gift of coins,
// and then light falls on the button that spins the reels. Where the server gives nothing, or doesn't answer
// in time, the slot can be played and left at once; the gift then comes once the reels rest.
class TutorialStep1Window : public lobby::TutorialElement {
 public:
  bool IsReady() const override { return !_isWaiting; }
  bool CanStartTutorial() const override { return _isTeaching; }
  void StopTutorial() override;  // the player has spun

  float showDelay = 3;  // seconds in which the player sees the slot alone
  engine::Ref<engine::SceneObject> shield;
  engine::Ref<engine::SceneObject> stage;  // what is seen of the gift, to be copied
  std::string funnelStep;  // that is told once the player has the coins; none where it is empty
  void OnStart() override { Run(Teach()); }
  void OnDisable() override;
  DESCRIBE(TutorialStep1Window, (TutorialElement), showDelay, shield, stage, funnelStep)

 private:
  engine::Task<> Teach();
  engine::Task<> AskForMoney();
  engine::Task<> Give();
  void PointToSpin(engine::DarkCover& shade) const;

  engine::Ref<lobby::MainUI> _display;
  std::optional<int64_t> _money;  // none before the server has answered
  bool _isAnswered = false;       // or refused, which it may do many times
  bool _isWaiting = false;        // the player does, for the answer
  bool _isTeaching = false;
};

}  // namespace events::coin_gift
