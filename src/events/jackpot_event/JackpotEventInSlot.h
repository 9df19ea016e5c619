#pragma once

#include "JackpotEventView.h"
#include "slot_machine/icons/ReelItemSubstitution.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/popups/PopupAnimation.h"

namespace events::jackpot_event {

// Brings into a slot what the event has there, as long as it runs. Then the slot has its own bets again.
class JackpotEventInSlot : public engine::Component {
 public:
  std::string piece;  // of the event's bundle
  void OnStart() override;
  DESCRIBE(JackpotEventInSlot, (Component), piece)

 private:
  engine::Task<> Load();
  engine::Task<> TakeBackBets();
};

// Folds the bells of a slot down over its name. They swing while the bet can win, and make room for free
// spins. When the event ends, they are gone.
class JackpotEventBigHintController : public engine::Component {
 public:
  void SwitchHint();
  void Ring(Tier tier);

  engine::Ref<ui::PopupAnimation> mainHint;
  engine::Ref<JackpotEventRow> bells;
  engine::Ref<engine::SceneObject> openArrow, closeArrow;
  void OnStart() override;
  DESCRIBE(JackpotEventBigHintController, (Component), mainHint, bells, openArrow, closeArrow, SwitchHint)

 private:
  engine::Task<> FollowMachine();
  void UpdateBells();
  void Fold(bool down);

  engine::Ref<slot_machine::SlotMachineDriver> _machine;
  engine::Connections _connections;
  bool _openAfterFreeSpins = false;
};

// Lets the event's icon rush by on the reels, in the place of the lowest one, while the bet can win.
class JackpotEventIconChanger : public slot_machine::ReelItemSubstitution {
 public:
  int TryFindSubstituteForItem(int itemId) override;

  int jackpotIconId = 300, iconToChange = 8;
  void OnStart() override;
  DESCRIBE(JackpotEventIconChanger, (ReelItemSubstitution), jackpotIconId, iconToChange)

 private:
  engine::Ref<slot_machine::SlotMachineDriver> _machine;
};

}  // namespace events::jackpot_event
