#include "BankWindowSlot.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "framework/texts/LocaleExtension.h"

namespace commerce {

using namespace engine;

REGISTER(BankWindowSlot)

void BankWindowSlot::Show(const app::BankCard& card, int index, OnBuy onBuy) {
  _card = card;
  _onBuy = std::move(onBuy);
  const auto number = [](int64_t value) {
    return framework::LocaleExtension::GetNumberToText(framework::Locale::CurrentLocale(), value);
  };
  const auto showIf = [](bool isShown, const Ref<SceneObject>& view, const Ref<TextMesh>& label,
                         const std::string& text) {
    if (view) view->SetActive(isShown);
    if (label) label->SetText(text);
  };
  coinsLabel->SetText(number(card.coins));
  priceLabel->SetText(app::GetPriceString(card));
  showIf(card.plusPercentage > 0, percentage, percentageLabel,
         "+" + std::to_string(card.plusPercentage) + "%");
  showIf(card.oldCoins > 0, oldCoins, oldCoinsLabel, number(card.oldCoins));
  showIf(card.collectionPacks > 0, packs, packsLabel, "+" + std::to_string(card.collectionPacks));
  showIf(card.isMostPopular && !card.isBestValue, mostPopular, nullptr, "");
  showIf(card.isBestValue, bestValue, nullptr, "");
  const int last = int(icons.size()) - 1;
  for (int i = 0; i <= last; ++i) icons[size_t(i)]->SetActive(i == std::min(index, last));
}

}  // namespace commerce
