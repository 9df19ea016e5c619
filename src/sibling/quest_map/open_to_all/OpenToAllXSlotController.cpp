/*
 * Brings the event of the open slot into the slot machine, at its beginning and at its end. The
 * controller listens for changes of the event and opens its window once the machine is at rest.
 * Apart from it, LeaveOpenSlot is registered to run after a quest: for a quest of the event it
 * asks for the newest state, says goodbye if the event is over, and returns to the lobby.
 */
#include "OpenToAllXSlotController.h"

#include "OpenToAllXWindow.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/UntilOrAfter.h"
#include "events/quests/AfterQuest.h"
#include "events/quests/SlotXQuestProcessor.h"
#include "framework/texts/Locale.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "ui/FeaturePlace.h"

namespace sibling::quest_map {

using namespace engine;
using events::quests::AfterQuest, events::quests::SlotXQuestProcessor;
using slot_machine::SlotMachineDriver;

REGISTER(OpenToAllXSlotController)
static const ui::PartOfPlace inQuest("Quest", "open-to-all/quest");

static OpenToAllXPresenter& TheEvent() { return OpenToAllXWindow::TheEvent(); }

void OpenToAllXSlotController::OnStart() {
  // An event that runs already when the slot is entered isn't announced.
  _hadConfig = TheEvent().Running();
  _change = TheEvent().OnChange.Connect([this] { OnStateChange(); });
}

void OpenToAllXSlotController::OnStateChange() {
  const bool hasConfig = TheEvent().Running();
  // Only the step from not running to running counts. A new quest within the event changes the
  // state too, but announces nothing; after an end the next beginning does.
  if (!std::exchange(_hadConfig, hasConfig) && hasConfig) _announcement = Run(Announce());
}

Task<> OpenToAllXSlotController::Announce() {
  const auto machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  co_await Until([=] { return machine && SlotXQuestProcessor::IsSlotAtRest(*machine); });
  // The event may have ended while the machine was still busy.
  if (TheEvent().Running()) TheEvent().OpenWindow("Slot");
}

// --- What follows a quest of the event

static std::string GoodbyeText() {
  app::UserServices& user = *app::ServiceProvider::userServices;
  const auto* const slots = user.Slots();
  // The slot comes from LastSlot, as the event has no state to ask by now.
  const auto* const slot = slots ? slots->GetSlotInfo(TheEvent().LastSlot()) : nullptr;
  // At level 12 a slot of level 20 is closed again. A slot without known data counts as available.
  const bool isAvailable = !slot || user.CurrentProfile().level >= slot->level;
  return framework::Locale::GetText(isAvailable ? "open2all_end_available_message"
                                                : "open2all_end_not_available_message");
}

// While the event goes on, its next quest waits on the map.
static Task<bool> LeaveOpenSlot(AfterQuest::Machine machine) {
  constexpr double patience = 5;
  // The quest is looked up among all that the event has had, since its current one may be another
  // by now. False says that nothing was done here.
  if (!machine->CurrentQuest() || !TheEvent().IsQuestOfEvent(*machine->CurrentQuest())) co_return false;
  app::ServiceProvider::userServices->RefreshUserData();
  app::IRewardsUI::Current().Refresh(app::ResourceType::WOFUp);
  // Shared with the callbacks, because an answer may come after the patience has run out and this
  // task is gone.
  const auto isAnswered = std::make_shared<bool>();
  const auto end = [=](const auto&) { *isAnswered = true; };
  // A failure ends the wait as well as an answer does.
  TheEvent().RequestConfig(end, end);
  co_await UntilOrAfter(patience, [=] { return *isAnswered; });
  // Without an answer in time, the state known so far decides.
  if (!TheEvent().Running()) co_await OpenToAllXEndWindow::ShowAsync(GoodbyeText());
  co_return slot_machine::BackButtonHandler::TryGoToLobby();
}
static const AfterQuest leave(AfterQuest::last - 1, LeaveOpenSlot);

}  // namespace sibling::quest_map
