/*
 * Writes an amount on the coin's label, shortened with letters for the current locale, and shows
 * the label again after HideCoins.
 */
#include "LuckyChilliBonusIcon.h"

#include "framework/texts/LocaleExtension.h"

namespace themes::luckychilli {

REGISTER(LuckyChilliBonusIcon)

void LuckyChilliBonusIcon::ShowCoins(int64_t coins) {
  coinsLabel->SetText(
      framework::LocaleExtension::GetNumberToTextWithLetters(framework::Locale::CurrentLocale(), coins, 2));
  coinsLabel->Owner().SetActive(true);
}

}  // namespace themes::luckychilli
