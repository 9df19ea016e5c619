#pragma once

#include <set>

#include "JackpotEventInSlot.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/picture/ITextView.h"
#include "slot_machine/celebrations/JackpotEmotion.h"

namespace events::jackpot_event {

// Hands over what the player has won in this slot, one jackpot after another: after the spin that has hit it,
// or when the slot opens with some that they have yet to take.
class JackpotEventWinWindow : public slot_machine::JackpotEmotion {
 public:
  void EnqueueRewards(const JackpotEventRewards& rewards);  // each once, whoever tells of it

  engine::Ref<JackpotEventBigHintController> hint;
  engine::Ref<slot_machine::SlotEmotionsAudioController> sounds;
  engine::Ref<engine::ITextView> dateLabel;
  std::vector<engine::Ref<engine::SceneObject>> jackpotViewControllers;  // by tier
  void OnStart() override;
  DESCRIBE(JackpotEventWinWindow, (JackpotEmotion), hint, sounds, dateLabel, jackpotViewControllers)

 protected:
  std::shared_ptr<ShowEmotionAction> CreateAction(int64_t reward) override;

 private:
  class ShowWindowAction;

  engine::Task<> FollowEvent();
  void EnqueueFromState();
  engine::Task<> ShowReward(JackpotEventRewardData reward);

  engine::Ref<slot_machine::SlotMachineDriver> _machine;
  std::set<int> _shown;
  int _id = 0;  // of the reward that is shown
  engine::Connection _event, _failedSpin, _backKey;
};

// Hears of a hit from the spin itself: by the time that the player has seen all of it, the event may be over.
class JackpotEventSpinNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;

  engine::Ref<JackpotEventWinWindow> window;
  void OnCreate() override;
  DESCRIBE(JackpotEventSpinNotificationParser, (NotificationsActionsAbstractParser), window)
};

}  // namespace events::jackpot_event
