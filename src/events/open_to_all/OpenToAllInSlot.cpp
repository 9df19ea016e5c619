#include "OpenToAllInSlot.h"

#include "OpenToAllWindow.h"
#include "app/player/UserServices.h"
#include "app/slot/Actions.h"
#include "events/kit/FeaturesInfoHint.h"
#include "framework/texts/Locale.h"
#include "lobby/loading/SceneLoader.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "ui/FeaturePlace.h"

namespace events::open_to_all {

using namespace engine;
using app::ServiceProvider::userServices;
using slot_machine::IsInDuel;
using slot_machine::SlotMachineDriver;

REGISTER(OpenToAllInSlot)
static const ui::PartOfPlace inSlot("Slot", "open-to-all/slot");

void OpenToAllInSlot::OnCreate() { SlotMachineDriver::Join(*this); }

namespace {

enum class Lack { Nothing, Level, Keys };  // for a slot to stay open

}  // namespace

static Lack FindLack(const std::string& name) {
  if (lobby::IsOwnSlot(name)) return Lack::Nothing;
  const int level = userServices->Slots()->GetSlotInfo(name)->level;
  return userServices->CurrentProfile().level < level ? Lack::Level : Lack::Keys;
}

// The server may have closed the slot before it has opened; it then has no display with a way back. Or another
// account has come meanwhile, which hasn't got this slot.
Task<> OpenToAllInSlot::LeaveIfClosed(std::string slotName) {
  const bool wasOpened = TheEvent().IsOpened(slotName);
  co_await TheEvent().Refresh();
  const bool isClosed = userServices->Slots() ? FindLack(slotName) != Lack::Nothing : wasOpened;
  if (!isClosed || TheEvent().IsOpened(slotName)) co_return;
  // The last spin came too late, and the machine doesn't come to rest any more.
  if (_end.IsRunning() && slot_machine::FindPlayedSlot()->HasConfiguration()) co_await Run(SayGoodbye());
  Owner().Get<lobby::SceneLoader>()->StartLoadScene();
}

void OpenToAllInSlot::OnStart() {
  _closed = slot_machine::SlotScreenEvents::Current().Unopened.Connect(
      [this](const auto& slot) { Run(LeaveIfClosed(slot.Name())); });
  _change = TheEvent().OnChange.Connect([this] { OnChange(); });
  // Who comes back to their duel once the slot has closed has to go after it, too.
  const auto slot = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  _isOpen = IsInDuel(slot) && FindLack(slot->Name()) != Lack::Nothing;
  OnChange();
}

void OpenToAllInSlot::OnChange() {
  const auto slot = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  const bool isOpen = slot && TheEvent().IsOpened(slot->Name());
  const bool wasOpen = std::exchange(_isOpen, isOpen);
  if (isOpen) _end.Stop();
  if (!wasOpen || isOpen) return;
  if (!IsInDuel(slot)) slot->SetAutoSpin(false);  // the next spin would be refused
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

// Spins that were begun or won by then are played, and so is a duel. While its fee may be on the way, the
// machine is held.
Task<> OpenToAllInSlot::TellEnd() {
  const auto slot = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  co_await Until([=] { return slot_machine::IsAtRest(slot); });
  slot->Enqueue(std::make_shared<app::CoroutineAction>([this] { return SayGoodbye(); }, this));
}

Task<> OpenToAllInSlot::SayGoodbye() {
  const auto slot = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  const Lack lack = FindLack(slot->Name());
  const auto words = lack == Lack::Level  ? "open2all_end_not_available_message"
                     : lack == Lack::Keys ? "open2all_end_keys_message"
                                          : "open2all_end_available_message";
  co_await OpenToAllEndWindow::ShowAsync(framework::Locale::GetText(words));
  constexpr double timeToLeave = 5;  // nothing can be played meanwhile
  if (lack != Lack::Nothing && slot_machine::BackButtonHandler::TryGoToLobby()) co_await Seconds(timeToLeave);
}

}  // namespace events::open_to_all
