/*
 * Fills the event's start window with the time left and the largest jackpot. ShowJackpot runs for
 * each new configuration and, from OnOpen until OnClosed, at each second's growth.
 */
#include "JackpotEventStartWindow.h"

namespace events::jackpot_event {

REGISTER_EVENT_WINDOW(JackpotEventStartWindow, "jackpotEvent", JackpotEventStartWindow::Open())

void JackpotEventStartWindow::OnOpen() {
  _growth = TheEvent().OnJackpotUpdate.Connect([this] { ShowJackpot(); });
}

void JackpotEventStartWindow::Update(const JackpotEventConfig& now) {
  timer->StartTimer(now.endIn);
  ShowJackpot();
}

void JackpotEventStartWindow::ShowJackpot() {
  // Now() is read only while the event runs. With no jackpot, the last one shown stays.
  const JackpotEventData* const jackpot = TheEvent().Running() ? Now().GetMaxJackpot() : nullptr;
  if (!jackpot) return;
  jackpotView->UpdateData(*jackpot);
  for (size_t i = 0; i < jackpotTypeObj.size(); ++i) jackpotTypeObj[i]->SetActive(i == size_t(jackpot->type));
}

void JackpotEventStartWindow::OnClosed() {
  _growth.Drop();
  EventWindow::OnClosed();
}

}  // namespace events::jackpot_event
