/*
 * Fills the view of one colour from the wheel's state, and passes a press with the remembered
 * colour up to the window, which decides whether to upgrade it or to explain.
 */
#include "WOFUpgradeItem.h"

#include "WOFXWindow.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextWith.h"

namespace sibling {

REGISTER(WOFUpgradeItem)

void WOFUpgradeItem::Show(const WOFXConfig::Color& color, const engine::Color& tint) {
  const bool canUpgrade = color.upgradeAttempts > 0;
  _color = color.color;
  gem->color = tint;
  level->SetText(ui::TextWith("wofx_level", {{"level", color.level}}));
  upgradeCost->SetText(ui::ShortNumber(color.upgradeCost));
  greenArrow->SetActive(canUpgrade);
  grayArrow->SetActive(!canUpgrade);
}

void WOFUpgradeItem::OnPress() { Owner().FindAbove<WOFXWindow>()->UpgradeColor(_color); }

}  // namespace sibling
