/*
 * Registers four tutorials, each made of a check that says whether it may start and a coroutine
 * that plays it. Three serve a player who hasn't spun yet: they lead from the map to the quest and
 * on to the spin button, each waiting until its own button can be tapped. The fourth points out
 * the quest of a slot where the player has no spin so far.
 */
#include "SlotXMap.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/GameConstants.h"
#include "framework/analytics/TrackGameEvent.h"
#include "lobby/tutorial/Tutor.h"
#include "lobby/tutorial/Tutorial.h"
#include "ui/FeaturePlace.h"

// A sheep leads newcomers from the map to their first spin, and later to each new slot. It also thanks for
// purchases.

namespace sibling::quest_map {

using engine::Task;
using lobby::AddTutorial;
using lobby::Tutor;

static constexpr auto guide = "tutorial/guide";
static const ui::PartOfPlace inThanks("Thanks", "tutorial/thanks");
static constexpr auto playQuest = "quest.play", spin = "SpinButtonController";

// Called after the step it names has been awaited, so a step that the player doesn't finish leaves
// no breadcrumb.
static void PostStep(const char* name) { app::InitializationFunnel::PostBreadcrumb("tutorial.step", name); }

static Task<> Welcome() {
  co_await Tutor::Enter(guide);
  co_await Tutor::Say("first_steps_welcome");
  PostStep("welcome");
  co_await Tutor::Tap("map.play", "first_steps_island");
  PostStep("island_tap");
}
static Task<> ShowQuest() {
  co_await Tutor::Enter(guide);
  co_await Tutor::Tap(playQuest, "first_steps_quest");
  PostStep("play_tap");
}
static Task<> ShowSpin() {
  co_await Tutor::Enter(guide);
  co_await Tutor::Tap(spin, "first_steps_spin");
  PostStep("spin_tap");
  // The tutorial counts as complete with the tap on the spin button, not when the spin ends.
  framework::TrackGameEvent::LogTutorialComplete();
}

// They come again until the player has spun.
static const AddTutorial welcome{{.name = "welcome",
                                  .canStart =
                                      [] {
                                        return !app::User::HasSpun() &&
                                               Tutor::IsIn(app::GameConstants::LOBBY_MAP_X) &&
                                               Tutor::IsQuiet() && Tutor::CanTap("map.play");
                                      },
                                  .play = Welcome,
                                  .completes = {}}};
static const AddTutorial playTap{
    {.name = "play_tap",
     .canStart = [] { return !app::User::HasSpun() && Tutor::CanTap(playQuest); },
     .play = ShowQuest,
     .completes = {}}};
static const AddTutorial spinTap{
    {.name = "spin_tap",
     .canStart = [] { return !app::User::HasSpun() && Tutor::IsQuiet() && Tutor::CanTap(spin); },
     .play = ShowSpin,
     .completes = {}}};

// --- A new slot

// The only quest that leads on is in a slot that the player doesn't know yet.
static bool IsSlotNew() {
  const auto* const player = app::User::UserData();
  // Levels 2 to 6 pass, while 1 and 7 don't; without user data there is no level to judge by.
  if (!player || player->level < 2 || player->level > 6 || !Tutor::CanTap(playQuest)) return false;
  const auto quests = SlotXMap::Current().OpenQuests();
  // The size is tested first, so quests[0] exists in the rest of the check. With two open quests
  // there would be no single way to point to.
  if (quests.size() != 1 || quests[0]->Type() != app::SlotXQuestTypes::make_n_spins_for_free) return false;
  const auto* const slots = app::ServiceProvider::userServices->Slots();
  const auto* const slot = slots ? slots->GetSlotInfo(quests[0]->Now().slot) : nullptr;
  // A slot that isn't in the list counts as not new, and so does a list that isn't there yet. A
  // time stamp of 0 means that no spin is recorded.
  return slot && slot->lastSpinUnixTimeStamp < 1;
}

static Task<> ShowNewSlot() {
  constexpr double timeToLook = 3.3;
  co_await engine::Seconds(timeToLook);
  // Asked for again, because the quests or the button may have changed during the 3.3 seconds. An
  // empty list must end it here, as quests[0] is read below.
  const auto quests = SlotXMap::Current().OpenQuests();
  if (quests.empty() || !Tutor::CanTap(playQuest)) co_return;
  co_await Tutor::Enter(guide);
  co_await Tutor::Point(playQuest, "new_slot_tip", {{"count", quests[0]->Now().goal}});
}
static const AddTutorial newSlot{
    {.name = "new_slot", .canStart = IsSlotNew, .play = ShowNewSlot, .completes = {}}};

}  // namespace sibling::quest_map
