/*
 * Fills in the jackpot page's text with the lowest jackpot bet times the number of pay lines: bets
 * of 5 and 10 on 20 lines give 100, none give 0.
 */
#include "PayTablePage.h"

#include <algorithm>

#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"

namespace slot_machine {

REGISTER(EmptyPayTablePage)
REGISTER(JackpotPayTablePage)

void JackpotPayTablePage::UpdateData(const app::SlotConfiguration& configuration) {
  const std::vector<int> bets = configuration.JackpotBets();
  const int64_t lowest = bets.empty() ? 0 : std::ranges::min(bets);
  text->SetText(ui::TextWith("pay_table_jackpot",
                             {{"bet", ui::Number(lowest * int64_t(configuration.payLines.size()))}}));
}

}  // namespace slot_machine
