/*
 * Splits a level-up into what happens at once and what waits its turn in the slot's show.
 * TryProcessLevelUp tracks the level and unlocks new slots while the notification is being
 * handled, then returns a sequence that first gives the reward, then plays the hints and the
 * window of new slots, where there are any. The static methods do the single steps, so that levels
 * gained outside a spin can use them too.
 */
#include "LevelUpNotificationParser.h"

#include "IRewardsUI.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/World.h"
#include "framework/analytics/TrackGameEvent.h"

namespace app {

REGISTER(LevelUpNotificationParser)

static bool HasQuest(const ISlotMachine& machine) {
  // A quest whose id is 0 counts as none.
  const auto quest = machine.CurrentQuest();
  return quest && quest->Id() != 0;
}

std::shared_ptr<IAction> LevelUpNotificationParser::TryProcessLevelUp(const LevelUpToProcess& item) {
  TrackGameEvents(*item.levelUpData);
  const auto hints = IRewardsUI::Current().ShowLevelUpHints(item);
  // Comes before the sequence is built, because the reward must know whether a window follows:
  // showHint is true only without one.
  const auto windows = CreateNewSlotAvailableWindowIfAny(item.levelUpData, HasQuest(*item.slotMachine));

  auto sequence = std::make_shared<SpinAnimationInARow>();
  // Runs when the sequence is played, perhaps long after this call, so it holds the data itself
  // and asks again whether the machine is there.
  const auto provide = [data = item.levelUpData, machine = item.slotMachine, showHint = !windows] {
    if (machine) ProvideLevelUpReward(*data, *machine, showHint);
  };
  sequence->AppendAction(std::make_shared<AnonymousAction>(provide));
  if (hints) sequence->AppendAction(hints);
  if (windows) sequence->AppendAction(windows);
  return sequence;
}

void LevelUpNotificationParser::TrackGameEvents(const LevelUpData& data) {
  framework::TrackGameEvent::LogLevelUp(data.level);
  // Equality, not "at least": a notification for level 6 or higher doesn't log it again.
  if (data.level == TARGET_LEVEL) framework::TrackGameEvent::LogTargetLevelReached();
}

void LevelUpNotificationParser::ProvideLevelUpReward(const LevelUpData& data, ISlotMachine& slotMachine,
                                                     bool showHint) {
  // Bets go first, so that listeners of OnLevelUp find the machine with its new ones.
  ApplyNewBetsIfNeeded(data, slotMachine);
  engine::World::Current().Raise(ServiceProvider::globalEvents->OnLevelUp, data, slotMachine, showHint);
  User::GetPromos("level_up", engine::World::Current().scenes.Active().name);
  IRewardsUI::Current().Refresh(ResourceType::CollectionPacks);
}

// At the canal quests are played with the slot's own bets.
bool LevelUpNotificationParser::HasBetsOfQuest(const ISlotMachine& slotMachine) {
  return CurrentProject() != ProjectType::DuskwaterSlots && HasQuest(slotMachine);
}

void LevelUpNotificationParser::ApplyNewBetsIfNeeded(const LevelUpData& data, ISlotMachine& slotMachine) {
  // An empty list means that the level changes no bets, and the current ones stay.
  if (data.availableBets.empty() || HasBetsOfQuest(slotMachine)) return;
  slotMachine.Configuration()->UpdateBets(data.availableBets);
  // Must follow the update, so that the chosen bet is checked against the new list.
  slotMachine.ValidateBet();
}

std::shared_ptr<IAction> LevelUpNotificationParser::CreateNewSlotAvailableWindowIfAny(
    std::shared_ptr<const LevelUpData> data, bool hasQuest) {
  if (!data) throw framework::ArgumentNullError("levelUpData");
  UserSlots* const userSlots = ServiceProvider::userServices->Slots();
  if (!userSlots) return nullptr;
  std::vector<std::string> playable;
  for (const std::string& slot : data->newAvailableSlots) {
    userSlots->SetSlotAvaible(slot);
    IRewardsUI::Current().UnlockInLobby(slot);
    const SlotAvailabilityInfo* const listed = userSlots->GetSlotInfo(slot);
    // Each new slot is unlocked above, but only one that is listed with a bundle name gets into
    // the window.
    if (listed && listed->Info() && !listed->Info()->bundleName.empty()) playable.push_back(slot);
  }
  // A journey is enough to open the window, even with an empty list of slots.
  if (playable.empty() && !data->journeyData) return nullptr;
  return IRewardsUI::Current().ShowNewSlots(playable, data, hasQuest);
}

}  // namespace app
