/*
 * Fills hints whose text comes from a key. DescriptionHint takes its text from the virtual
 * Message, so JackpotHint replaces just that and keeps the closing by touch.
 */
#include "DescriptionHint.h"

#include "engine/touch/Touches.h"
#include "framework/log/Log.h"

namespace ui {

REGISTER(DescriptionHint)
REGISTER(JackpotHint)
REGISTER(MiniSlotHint)
REGISTER(SlotXMaxBetHint)

void DescriptionHint::OnCreate() {
  HintView::OnCreate();
  _connections += engine::Touches::AnyPress().Connect([this] {
    if (InProgress()) Stop();
  });
}
void DescriptionHint::ShowMessage() {
  // With showMessage off the label isn't touched, so it may be missing.
  if (showMessage) messageLabel->SetText(Message());
}
std::string DescriptionHint::Message() const { return GetText(key, {}); }

std::string JackpotHint::Message() const {
  const int64_t bet = slotMachine->MinJackpoBet();
  // The error is only logged; the text is still made, with a bet of 0.
  if (bet == 0) framework::Log::Error("Jackpot hint in slot without jackpot bets");
  return GetText(key, {{"{min_bet}", bet}});
}

void SlotXMaxBetHint::ShowMessage() { messageLabel->SetText(GetText(key, {})); }

}  // namespace ui
