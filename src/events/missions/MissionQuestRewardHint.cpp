/*
 * Turns a spin's "mission" notifications into a hint about rewards. The parser makes actions that
 * raise OnMissionComplete when they are played; the hint only notes that in _isAwaited, and shows
 * itself at the next change of the missions, when their state has something to take.
 */
#include "MissionQuestRewardHint.h"

#include "app/services/SlotGlobalEvents.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/World.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"

namespace events::missions {

using app::ServiceProvider::globalEvents;

REGISTER(MissionNotificationParser)
REGISTER(MissionQuestRewardHint)
static const ui::PartOfPlace inSlot("Slot", "missions/slot");

void MissionNotificationParser::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> MissionNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  const auto done = app::NotificationsContainerExtensions::GetNotifications(&notifications, "mission");
  if (done.empty()) return nullptr;
  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  // One action for each notification; two completed missions raise the event twice, but the flag
  // still leads to one hint.
  for (size_t i = 0; i < done.size(); ++i)
    actions->AppendAction(std::make_shared<app::AnonymousAction>(
        [] { engine::World::Current().Raise(globalEvents->OnMissionComplete); }));
  return actions;
}

void MissionQuestRewardHint::OnCreate() {
  BaseHintView::OnCreate();
  _connections += globalEvents->OnMissionComplete.Connect([this] { _isAwaited = true; });
  _connections += TheEvent().OnChange.Connect([this] { OnNews(); });
}

void MissionQuestRewardHint::OnNews() {
  const auto& missions = TheEvent();
  // The order matters: while the missions aren't running the flag isn't cleared, so the hint still
  // comes with a later change.
  if (!missions.Running() || !std::exchange(_isAwaited, false)) return;
  if (!missions.Now().Ready().empty() || missions.Now().HasPrize()) Show();
}

void MissionQuestRewardHint::ShowHint() {
  const auto& missions = TheEvent();
  if (!missions.Running()) return;
  const auto ready = missions.Now().Ready();
  // Rewards of 5000 and 3000 show as 8000. With only the prize of the day left the sum is 0, the
  // label stays empty and oneRewardView is the one shown.
  int64_t coins = 0;
  for (const MissionData& mission : ready) coins += mission.coinsReward;
  moneyLabel->SetText(coins > 0 ? ui::Number(coins) : "");
  oneRewardView->SetActive(ready.size() <= 1);
  severalRewardsView->SetActive(ready.size() > 1);
  bonusView->SetActive(missions.Now().isComplete);
  PlayHint();
}

}  // namespace events::missions
