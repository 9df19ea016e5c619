/*
 * Brings the player's jackpot rewards to the screen by queueing actions on the slot machine, so
 * that they are shown in turn. Rewards arrive from the event's state and from the notifications of
 * a spin, and both ways meet in EnqueueRewards, which drops those of other slots and those already
 * queued. Each queued action runs ShowReward, which waits for a free screen, plays the emotion and
 * lets the claim go to the server with the reward's id.
 */
#include "JackpotEventWinWindow.h"

#include "app/rewards/IRewardsUI.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "engine/touch/Touches.h"
#include "framework/texts/Locale.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "ui/windows/WindowManager.h"

namespace events::jackpot_event {

using namespace engine;
using slot_machine::SlotMachineDriver;

REGISTER(JackpotEventWinWindow)
REGISTER(JackpotEventSpinNotificationParser)

void JackpotEventWinWindow::OnStart() {
  _machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  Init(sounds);
  if (_machine) Run(FollowEvent());
}

Task<> JackpotEventWinWindow::FollowEvent() {
  // The offer is taken up only once the machine has its configuration, so nothing from the state
  // is queued before that.
  co_await Until([this] { return _machine->HasConfiguration(); });
  // A spin whose answer got lost may have hit a jackpot.
  _failedSpin = slot_machine::SlotScreenEvents::Current().SpinFailed.Connect([](auto&, const auto&) {
    if (TheEvent().Running()) TheEvent().RequestConfig();
  });
  _offer = TheEvent().OfferBy([this] { EnqueueFromState(); });
}

void JackpotEventWinWindow::EnqueueFromState() {
  if (TheEvent().Running()) EnqueueRewards(TheEvent().Now().rewards);
}

// One whose claim fails is shown again when the slot is next opened.
void JackpotEventWinWindow::EnqueueRewards(const JackpotEventRewards& rewards) {
  for (const JackpotEventRewardData& reward : rewards) {
    // The slot is compared first, so that the id of another slot's reward never gets into _shown.
    // If id 7 comes with the spin and again with the state, the second insert returns false and it
    // is skipped.
    if (reward.slotId != _machine->Name() || !_shown.insert(reward.id).second) continue;
    _machine->Enqueue(std::make_shared<app::AnimateIcons>(&*_machine, &*_machine, 300));
    // The reward is captured by value, as the list may be gone when the action runs: the parser
    // passes a temporary one.
    _machine->Enqueue(
        std::make_shared<app::CoroutineAction>([this, reward] { return ShowReward(reward); }, this));
  }
}

Task<> JackpotEventWinWindow::ShowReward(JackpotEventRewardData reward) {
  co_await Until([] {
    const auto& windows = ui::WindowManager::Current();
    return !windows.IsAnyWindowOpened() && !windows.WillOpenAnyWindow();
  });
  constexpr double ringing = 1.2;
  hint->Ring(reward.type);
  if (hint->Owner().IsActiveInHierarchy()) co_await Seconds(ringing);
  // The type serves as an index: type 2 shows the third object and hides the others, and a type
  // beyond the list hides them all.
  for (size_t i = 0; i < jackpotViewControllers.size(); ++i)
    jackpotViewControllers[i]->SetActive(i == size_t(reward.type));
  dateLabel->SetText(framework::Locale::CurrentCulture().Format(reward.date, "yMd"));
  // Has to be set before the emotion is asked for, since CreateAction hands it to the action that
  // makes the claim.
  _id = reward.id;
  _backKey = Touches::OnBack([this] {
    Collect();
    return true;
  });
  const auto action = TryShowEmotion(reward.amount);
  action->Play();
  co_await Until([action] { return !action->InProgress(); });
  _backKey.Drop();
}

// Its coins are the player's once the server has heard that they take them.
class JackpotEventWinWindow::ShowWindowAction : public JackpotShowEmotionAction {
 public:
  ShowWindowAction(int id, Look look, int64_t reward, Ref<Component> containingObject,
                   Ref<SceneObject> collectButton, Ref<AudioClip> coinsCountSound)
      : JackpotShowEmotionAction(std::move(look), reward, std::move(containingObject),
                                 std::move(collectButton), std::move(coinsCountSound)),
        _id(id) {}

 protected:
  Task<> TakeCoins() override {
    const ui::Rewards coins{{app::ResourceType::Coins, Reward()}};
    const TimedEvent::Deed claim{.name = "claimReward",
                                 .arguments = {{"id", _id}},
                                 .failure = app::IRewardsUI::waitsForNextVisit,
                                 .waitsForTurn = true};
    co_await TheEvent().Collect(CollectButton(), coins, claim);
  }

 private:
  // A copy of its own, so that the claim keeps its id when the window goes on to another reward.
  const int _id;
};

std::shared_ptr<JackpotEventWinWindow::ShowEmotionAction> JackpotEventWinWindow::CreateAction(
    int64_t reward) {
  return std::make_shared<ShowWindowAction>(_id, GetLook(), reward, this, collectButton, coinsCountSound);
}

void JackpotEventSpinNotificationParser::OnCreate() { SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> JackpotEventSpinNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, Ref<app::ISlotMachine>) {
  ForEachNotifWithType(notifications, TheEvent().names.news,
                       [&](const auto& news) { window->EnqueueRewards(RewardsIn(news)); });
  // There is no action to return: EnqueueRewards has put its own into the machine's queue.
  return nullptr;
}

}  // namespace events::jackpot_event
