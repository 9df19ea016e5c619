/*
 * Shows how long an event lasts, and on a slot's page its task too, and opens its window from
 * there. To show an event is to store it, connect to its changes and refresh once right away,
 * since the connection alone would leave the view as it was until the next change. States in which
 * the event doesn't run are passed over.
 */
#include "EventView.h"

#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/windows/BaseWindow.h"

namespace events {

REGISTER(EventView)
REGISTER(EventHintPage)

static void ShowTime(const engine::Ref<ui::BaseTimer>& timer, const EventState& state) {
  if (!timer) return;
  // From EventState::always upwards an event has no end to count down to.
  if (state.endIn.Seconds() < EventState::always)
    timer->StartTimer(state.endIn);
  else
    timer->DisableTimer();
}

void EventView::Show(TimedEvent& event) {
  _event = &event;
  const auto refresh = [this] {
    if (_event && _event->Running()) Refresh(*_event);
  };
  _change = event.OnChange.Connect(refresh);
  refresh();
}

void EventView::ShowWhileRunning(TimedEvent& event) {
  const auto showOrHide = [this, &event] { Owner().SetActive(event.Running()); };
  _running = event.OnChange.Connect(showOrHide);
  showOrHide();
  Show(event);
}

void EventView::Refresh(TimedEvent& event) { ShowTime(timer, *event.Running()); }

// A banner in the bank leads out of it. One that is leaving can still be tapped.
void EventView::OpenWindow() {
  if (!_event->Running()) return;
  const auto bank = Owner().FindAbove<ui::BaseWindow>();
  if (bank) bank->Close();
  const auto slot = slot_machine::SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  _event->OpenWindow(bank ? "Bank" : slot ? "Slot" : "Lobby");
}

void EventHintPage::Show(TimedEvent& event) {
  _event = &event;
  _change = event.OnChange.Connect([this] { Refresh(); });
  Refresh();
}

void EventHintPage::Refresh() {
  // A hidden page takes nothing from a new state; OnEnable comes here again and catches up.
  if (!_event || !_event->Running() || !IsActiveAndEnabled()) return;
  ShowTime(timer, *_event->Running());
  if (mission && _event->CurrentTask()) mission->Show(*_event->CurrentTask());
}
void EventHintPage::OpenWindow() {
  if (_event->Running()) _event->OpenWindow("Slot");
}

}  // namespace events
