/*
 * Answers for a slot's jackpot from the record that the context finds at that moment. Without a
 * record the amounts are 0 and the winner is null, and UpdateData drops the news.
 */
#include "JackpotDataWrapper.h"

namespace slot_machine {

int64_t JackpotDataWrapper::Amount() const {
  const auto jackpot = _context->GetJackpot(_slotName);
  return jackpot ? jackpot->Amount() : 0;
}

int64_t JackpotDataWrapper::ServerAmount() const {
  const auto jackpot = _context->GetJackpot(_slotName);
  return jackpot ? jackpot->ServerAmount() : 0;
}

framework::JsonObject JackpotDataWrapper::Winner() const {
  const auto jackpot = _context->GetJackpot(_slotName);
  return jackpot ? jackpot->Winner() : nullptr;
}

void JackpotDataWrapper::UpdateData(const IJackpotData& newData) {
  if (const auto jackpot = _context->GetJackpot(_slotName)) jackpot->UpdateData(newData);
}

}  // namespace slot_machine
