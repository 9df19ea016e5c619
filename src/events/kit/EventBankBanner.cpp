/*
 * Adds to the common event view the most coins the event can bring, shortened with letters for the
 * current locale.
 */
#include "EventBankBanner.h"

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace events {

REGISTER(EventBankBanner)

void EventBankBanner::Refresh(TimedEvent& event) {
  EventView::Refresh(event);
  maxCoinsLabel->SetText(framework::LocaleExtension::GetNumberToTextWithLetters(
      framework::Locale::CurrentLocale(), event.MaxCoins()));
}

}  // namespace events
