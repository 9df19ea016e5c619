/*
 * Puts the giveaway's config into texts, lots and mission views; TextWithDates turns its two
 * countdowns into calendar dates, for the banner here and for the window that calls it too.
 */
#include "GiveawayViews.h"

#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextWith.h"

namespace events::giveaway {

using framework::DateTime;
using framework::Locale;

REGISTER(GiveawayDrum)
REGISTER(GiveawayLobbyBanner)
REGISTER(GiveawayInfoHintContentView)

static DateTime UtcAfter(const app::Countdown& time) {
  DateTime then = DateTime::UtcNow();
  // Rounded to the nearest minute so that redraws seconds apart agree: 14:59:58 and 15:00:01 both
  // give 15:00.
  then.time = std::chrono::round<std::chrono::minutes>(then.time + std::chrono::seconds(time.WholeLeft()));
  return then;
}

std::string TextWithDates(const std::string& key, const GiveawayConfig& now) {
  const auto& culture = Locale::CurrentCulture();
  return ui::TextWith(key, {{"winnersCount", now.winners},
                            {"endDate", culture.Format(UtcAfter(now.endInEvent), "MMMM d, jmm") + " GMT"},
                            {"lotteryDate", culture.Format(UtcAfter(now.endInRaffle), "MMMM d")}});
}

void GiveawayDrum::Show(const GiveawayConfig& now) {
  // The config needs at least as many quests as there are lots.
  for (size_t i = 0; i < ownLots.size(); ++i) ownLots[i]->SetActive(now.quests[i].finished);
}

void GiveawayLobbyBanner::Update(const GiveawayConfig& now) {
  moneyLabel->SetText(ui::ShortNumber(now.rewardMoney));
  winnersLabel->SetText(TextWithDates("giveaway_banner_desc", now));
  completeStateController->SetActive(now.AreTasksDone());
}

void GiveawayInfoHintContentView::Refresh() {
  EventHintPage::Refresh();
  // Without a running event the missions keep what they last showed.
  if (!_event || !_event->Running() || !IsActiveAndEnabled()) return;
  const GiveawayConfig& now = dynamic_cast<GiveawayEvent&>(*_event).Now();
  quest1View->Show(now.quests[0]);
  quest2View->Show(now.quests[1]);
}

}  // namespace events::giveaway
