/*
 * Redraws the whole table from the event's current state when it is enabled or its tab changes;
 * the window calls Refresh too while the table is open.
 */
#include "WOFXPayTableView.h"

#include "WOFXWindow.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextWith.h"

namespace sibling {

REGISTER(WOFXPayTableView)

void WOFXPayTableView::OnEnable() {
  _tab = tabs->Changed.Connect([this](int) { Refresh(); });
  Refresh();
}

void WOFXPayTableView::Refresh() {
  const WOFXConfig& wheel = WOFXWindow::TheEvent().Now();
  const WOFXConfig::Color* const color = wheel.FindColor(tabs->Selected());
  // A tab whose colour the state lacks closes the table.
  if (!color) return Close();
  upgrade->Show(*color, Owner().FindAbove<WOFXWindow>()->ColorOf(color->color));
  for (size_t i = 0; i < markers.size(); ++i) {
    const WOFXConfig::Color* const other = wheel.FindColor(int(i));
    markers[i]->SetValue(other ? other->upgradeAttempts : 0);
  }
  for (size_t row = 0; row < rows.size(); ++row) {
    // A colour at level 3 fills the rows with levels 3, 4, 5 and so on; sums that aren't known
    // become dashes.
    const int level = color->level + int(row);
    rows[row].level->SetText(ui::TextWith("wofx_level", {{"level", level}}));
    const std::vector<int64_t>* const sums = wheel.FindSums(color->color, level);
    for (size_t i = 0; i < rows[row].sums.size(); ++i)
      rows[row].sums[i]->SetText(sums && i < sums->size() ? ui::ShortNumber((*sums)[i]) : "----");
  }
}

}  // namespace sibling
