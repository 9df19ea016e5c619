/*
 * Completes cards read from the server, merges newer cards into existing ones and writes prices as
 * text. The text is in roubles while the payment page is active, else the store's own, else made
 * from the dollars.
 */
#include "BankCard.h"

#include <fmt/format.h>

#include "app/features/SupportPageService.h"
#include "framework/texts/LocaleExtension.h"

namespace app {

void BankCard::OnRead(const framework::JsonObject& reply) {
  if (productId.empty()) throw framework::ArgumentNullError("productId");
  Product::OnRead(reply);
  // A price of 4.99 shows as "$4.99" until UpdateLocalizedPrice brings the store's text.
  localizedPrice = GetPriceString(price);
  isPromo = bool(reply["promoId"].AsObject());
}

void BankCard::UpdateDataWithoutPrices(const BankCard& card) {
  // A copy, because the next line overwrites this card. Product fields not put back below, such as
  // hasCashback, come from the newer card.
  const Product own = *this;
  *this = card;
  productId = own.productId;
  price = own.price;
  price2 = own.price2;
  localizedPrice = own.localizedPrice;
  localizedPriceValue = own.localizedPriceValue;
  votes = own.votes;
}

std::string GetPriceString(float dollars) { return fmt::format("${}", dollars); }

std::string GetPriceString(const Product& product) {
  const SupportPageService* page =
      ServiceProvider::IsInitialized() ? ServiceProvider::supportPage.Find() : nullptr;
  if (page && page->Active() && product.price2 > 0)
    return framework::LocaleExtension::GetText(framework::Locale::CurrentLocale(), "r_currency",
                                               {{"price", fmt::format("{}", product.price2)}});
  return product.localizedPrice.empty() ? GetPriceString(product.price) : product.localizedPrice;
}

}  // namespace app
