/*
 * Runs the map of the journey, from loading it to opening its chest. Open waits for the event's
 * state, sets the lamps before the scene is shown and then plays the progress made since the level
 * that was saved in the preferences. From then on each change of the event goes through Fill,
 * which refreshes the map or leaves it when the journey is over. Presses on lamps explain their
 * quests, and the chest opens once it can be claimed. The event may end during any wait, so the
 * steps after one ask again whether it is running.
 */
#include "JourneyController.h"

#include "JourneyRewardWindow.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "engine/touch/Touches.h"
#include "framework/texts/Locale.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "ui/texts/Number.h"

namespace events::journey {

using namespace engine;
using framework::Locale;
using enum JourneyEventMapItem::State;

REGISTER(JourneyEventProgressController)
REGISTER(JourneyController)

// --- What has happened since the last visit

static std::string SavedLevelKey(const JourneyEventsConfig& config) {
  static const std::string JOURNEY_SAVED_LEVEL = "journeySavedLevel";
  // The event's name is part of the key, so each journey keeps its own level.
  return JOURNEY_SAVED_LEVEL + config.name;
}

bool JourneyEventProgressController::Fits(const JourneyEventsConfig& config) const {
  // Lamps and parts of the path belong to the levels one by one, so a map made for another number
  // of quests cannot be used.
  return config.quests.size() == lamps.size() && lamps.size() == path->pathParts.size();
}

void JourneyEventProgressController::OnBeforeFade(const JourneyEventsConfig& config) {
  const int shown = config.ShownLevel();
  const bool isNews = Preferences::GetInteger(SavedLevelKey(config)) < shown;
  // With 3 as the shown level and no news, lamps 1 and 2 are Complete and 3 is Ready. With news
  // only lamp 1 is Complete; 2 and 3 stay Closed until ApplyConfig changes them.
  for (int level = 1; level <= int(lamps.size()); ++level)
    lamps[size_t(level) - 1]->Show(level < shown - isNews      ? Complete
                                   : level == shown && !isNews ? Ready
                                                               : Closed);
  if (isNews)
    path->MoveHeroToStart(shown);
  else
    path->MoveHeroToLevel(shown);
}

void JourneyEventProgressController::Hurry() {
  _isInHurry = true;
  path->hero->Hurry();
}

// Takes the config as a shared pointer by value, which keeps it alive through the waits even if
// the event moves on to another state.
Task<> JourneyEventProgressController::ApplyConfig(std::shared_ptr<const JourneyEventsConfig> config) {
  _isInHurry = false;
  const auto isInHurry = [this] { return _isInHurry; };
  const int shown = config->ShownLevel();
  const bool isNews = Preferences::GetInteger(SavedLevelKey(*config)) < shown;
  const bool isFirstVisit = Preferences::GetInteger(config->name) == 0;
  Preferences::SetInteger(config->name, 1);
  // Saved before the animations, so that leaving halfway does not bring them again. OnBeforeFade
  // reads the same key and therefore has to run earlier.
  Preferences::SetInteger(SavedLevelKey(*config), shown);
  Preferences::Save();
  if (isFirstVisit) {
    mainJourneyAnimator->SetTrigger("Open");
    co_await UntilOrAfter(journeyOpenAnimationLength, isInHurry);
    startHint->Show();
  }
  if (!isNews) co_return;
  if (shown > 1) {
    // Levels count from 1 and lamps from 0: for level 3 this is index 1, the lamp of level 2.
    // Level 1 has none before it.
    lamps.at(size_t(shown) - 2)->Become(Complete);
    co_await UntilOrAfter(completeAnimLength, isInHurry);
    co_await path->PlayAnim(shown);
  }
  if (config->canClaim) co_return;
  lamps.at(size_t(shown) - 1)->Become(Ready);
  co_await UntilOrAfter(readyAnimLength, isInHurry);
}

// --- The scene

// Only the server knows how far the player has come in the slots.
Task<> JourneyController::Open() {
  for (const auto& object : disableWhileLoading) object->SetActive(false);
  stop->SetActive(false);
  co_await OpenDisplay();
  // The first request is given a limited wait. If it brings no answer, the map appears with the
  // waiting sign and a second request follows.
  bool isKnown = co_await TheEvent().RefreshSoon(untilOneWantsToLeave);
  waiting->SetActive(!isKnown);
  ShowLamps();
  co_await ShowSceneContent("lobby.show");
  if (!isKnown) {
    isKnown = co_await TheEvent().RefreshSoon();
    ShowLamps();
  }
  waiting->SetActive(false);
  if (!isKnown) co_return co_await Leave("", Locale::GetText("cannot_be_loaded"));
  if (!TheEvent().Running() || !progress->Fits(TheEvent().Now()))
    co_return co_await Leave(Locale::GetText("journey_over_title"), Locale::GetText("journey_over"));
  // Connected only after the checks above, so Fill can rely on a map that fits. The call that
  // follows shows the state that is already there.
  _connections += TheEvent().OnChange.Connect([this] { Fill(); });
  Fill();
  if (TheEvent().Running()) co_await ShowProgress();
}

// As they were at the last visit.
void JourneyController::ShowLamps() {
  const JourneyEvent::State state = TheEvent().GetState();
  if (!state || !progress->Fits(*state)) return;
  ShowSlots();
  progress->OnBeforeFade(*state);
}

void JourneyController::ShowSlots() {
  const JourneyEventsConfig& now = TheEvent().Now();
  // ShowLamps and Fill both come here. At level 3 the lamps with the indices 0 to 2 get true,
  // which includes the current one.
  for (size_t i = 0; i < std::min(progress->lamps.size(), now.quests.size()); ++i)
    progress->lamps[i]->ShowSlot(now.quests[i]->Now().slot, int(i) < now.level);
}

Task<> JourneyController::ShowProgress() {
  // Held in a local for as long as the progress is shown: a press shortens its animations.
  const Connection press = Touches::AnyPress().Connect([this] { progress->Hurry(); });
  co_await progress->ApplyConfig(TheEvent().GetState());
  if (!TheEvent().Running()) co_return;
  stop->SetActive(!TheEvent().Now().canClaim);
  if (TheEvent().Now().canClaim) PressChest();
}

// The slot's tile tells whether it has to be downloaded first.
void JourneyController::Fill() {
  // While the chest is open a change must not lead away from the map; OpenChest looks at the state
  // itself afterwards.
  if (_isChestOpen || IsLeaving()) return;
  if (!TheEvent().Running()) {
    Run(Leave(Locale::GetText("journey_over_title"), Locale::GetText("journey_over")));
    return;
  }
  const JourneyEventsConfig& now = TheEvent().Now();
  const quests::SlotXQuestData& quest = now.Quest().Now();
  timer->StartTimer(now.endIn);
  chestRewards->Show(now.reward);
  icon->ShowIcon(now.Quest());
  questBar->Show(now.Quest());
  levelLabel->SetText(std::to_string(now.level) + "/" + std::to_string(now.quests.size()));
  descriptionLabel->SetText(now.Quest().Description());
  rewardLabel->SetText(ui::Number(quest.reward.money));
  slotItem->ShowAlone(quest.slot, [this] { OpenQuest(); });
  ShowSlots();
  for (size_t i = 0; i < progress->lamps.size(); ++i)
    progress->lamps[i]->onPress = [this, level = int(i) + 1] { PressLamp(level); };
}

void JourneyController::PressLamp(int level) {
  if (!TheEvent().Running() || _isChestOpen) return;
  // While the stop is active, the lamp of the current level does what the stop does instead of
  // explaining its quest.
  if (level == TheEvent().Now().level && stop->IsActive()) return PressStop();
  // The former explanation is stopped first, or two of them could wait for the same hint and both
  // fill it.
  _explaining.Stop();
  _explaining = Run(Explain(level));
}

// The hint stands beside the lamp, towards the middle of the map.
Task<> JourneyController::Explain(int level) {
  co_await Until([this] { return !lampHint->InProgress(); });  // the touch closes that of another lamp
  if (!TheEvent().Running()) co_return;
  const quests::SlotXQuest& quest = *TheEvent().Now().quests.at(size_t(level) - 1);
  const app::SlotInfo* const slot = app::SlotGameSlotsInfo::Current().GetInfo(quest.Now().slot);
  lampSlotLabel->SetText(slot ? slot->SlotName() : "");
  lampQuestLabel->SetText(quest.Description());
  lampIcon->ShowIcon(quest);
  constexpr float away = 1.9f, towardsMiddle = 0.7f;
  // The middle lies at x = 0. A lamp at (2, 2) gets its hint at (1.4, 0.1), below it; one at (2,
  // 0) gets it at (1.4, 1.9), above.
  const Vector2 lamp = progress->lamps.at(size_t(level) - 1)->Owner().transform.WorldPosition().Flat();
  lampHint->Owner().transform.SetWorldPosition(
      Vector2{lamp.x * towardsMiddle, lamp.y + (lamp.y > 1 ? -away : away)});
  lampHint->Show();
}

// The slot moves the quest on while it is played; the map's own stays as it is.
void JourneyController::OpenQuest() {
  if (!TheEvent().Running()) return;
  app::Game::LoadSlotScene(*slotItem->sceneLoader,
                           std::make_shared<quests::SlotXQuest>(TheEvent().Now().Quest()));
}

void JourneyController::PressChest() {
  if (!TheEvent().Running() || _isChestOpen) return;
  if (TheEvent().Now().canClaim)
    Run(OpenChest());
  else
    chestHint->Show();
}

// With the chest the journey is over. Whoever closes it may come back for it, while there is time.
Task<> JourneyController::OpenChest() {
  _isChestOpen = true;
  // Copied before the wait, since the event may no longer be running once the window has closed.
  const app::Countdown time = TheEvent().Now().endIn;
  const Answer isClosed;
  JourneyRewardWindow::Open(isClosed.Success());
  co_await isClosed;
  // Reset before Fill is called, which would otherwise return at once.
  _isChestOpen = false;
  if (time.Left() <= 0) co_return Fill();
  // If the chest can still be claimed, the player stays on the map and can press it again.
  // Otherwise the way leads to the lobby.
  if (!TheEvent().Running() || !TheEvent().Now().canClaim) slot_machine::BackButtonHandler::TryGoToLobby();
}

}  // namespace events::journey
