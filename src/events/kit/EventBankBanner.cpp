#include "EventBankBanner.h"

#include "ui/texts/ShortNumber.h"

namespace events {

REGISTER(EventBankBanner)

void EventBankBanner::Refresh(TimedEvent& event) {
  EventView::Refresh(event);
  maxCoinsLabel->SetText(ui::ShortNumber(event.MaxCoins()));
}

}  // namespace events
