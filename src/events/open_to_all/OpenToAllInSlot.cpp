#include "OpenToAllInSlot.h"

#include "OpenToAllWindow.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"
#include "app/slot/Actions.h"
#include "events/kit/FeaturesInfoHint.h"
#include "framework/texts/Locale.h"
#include "lobby/loading/SceneLoader.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "ui/FeaturePlace.h"

namespace events::open_to_all {

using namespace engine;
using app::ServiceProvider::userServices;
using slot_machine::SlotMachineDriver;

REGISTER(OpenToAllInSlot)
static const ui::PartOfPlace inSlot("Slot", "open-to-all/slot");

void OpenToAllInSlot::OnCreate() { SlotMachineDriver::Join(*this); }

// At the canal a level alone opens nothing.
static bool IsOpenForPlayer(const std::string& name) {
  const bool isLevelEnough = app::CurrentProject() != app::ProjectType::DuskwaterSlots;
  const auto* const slots = userServices->Slots();
  const auto* const slot = slots ? slots->GetSlotInfo(name) : nullptr;
  return !slot || slot->isAvailable ||
         (isLevelEnough && userServices->CurrentProfile().level >= slot->level);
}

// The server may have closed the slot before it has opened; it then has no display with a way back.
Task<> OpenToAllInSlot::LeaveIfClosed(std::string slotName) {
  const bool wasOpened = TheEvent().IsOpened(slotName);
  co_await TheEvent().Refresh();
  const bool isKnownToBeOpen = userServices->Slots() && IsOpenForPlayer(slotName);
  if (wasOpened && !TheEvent().IsOpened(slotName) && !isKnownToBeOpen)
    Owner().Get<lobby::SceneLoader>()->StartLoadScene();
}

void OpenToAllInSlot::OnStart() {
  _closed = slot_machine::SlotScreenEvents::Current().Unopened.Connect([this](const auto& slot) { Run(LeaveIfClosed(slot.Name())); });
  _change = TheEvent().OnChange.Connect([this] { OnChange(); });
  OnChange();
}

void OpenToAllInSlot::OnChange() {
  const auto slot = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  const bool isOpen = slot && TheEvent().IsOpened(slot->Name());
  const bool wasOpen = std::exchange(_isOpen, isOpen);
  if (isOpen) _end.Stop();
  if (!wasOpen || isOpen) return;
  slot->SetAutoSpin(false);  // the next spin would be refused
  _end = Run(TellEnd());
}

// The panel comes once more, shortly before the end.
bool OpenToAllInSlot::TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  constexpr int lastSeconds = 9;
  if (!_isOpen || !TheEvent().Running() || TheEvent().Now().endIn.WholeLeft() > lastSeconds) return false;
  if (std::exchange(_isEndAnnounced, true)) return false;
  if (const auto panel = Owner().Scene()->Find<FeaturesInfoHintController>())
    panel->ForceShow(TheEvent().Id());
  return false;
}

// Free spins that were won before the end are played.
Task<> OpenToAllInSlot::TellEnd() {
  const auto slot = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  co_await Until([=] { return slot->FreeSpinsLeft() <= 0; });
  slot->Enqueue(std::make_shared<app::CoroutineAction>([this] { return SayGoodbye(); }, this));
}

// The last spin may have brought new free spins.
Task<> OpenToAllInSlot::SayGoodbye() {
  const auto slot = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  if (_isOpen) co_return;
  if (slot->FreeSpinsLeft() > 0) {
    _end = Run(TellEnd());
    co_return;
  }
  const bool isOpen = IsOpenForPlayer(slot->Name());
  co_await OpenToAllEndWindow::ShowAsync(framework::Locale::GetText(
      isOpen ? "open2all_end_available_message" : "open2all_end_not_available_message"));
  constexpr double timeToLeave = 5;  // nothing can be played meanwhile
  if (!isOpen && slot_machine::BackButtonHandler::TryGoToLobby()) co_await Seconds(timeToLeave);
}

}  // namespace events::open_to_all
