/*
 * Gives features a shop to talk to even where there is none: the base class knows no products and
 * fails each purchase. The lookups rest on FindProduct, and Buy turns the purchase events into a
 * result that a task can await. The success event also drives a counter, by which an offer can
 * tell whether its product was bought after it was requested.
 */
#include "IPurchases.h"

#include "engine/UntilOrAfter.h"

namespace app {

namespace {

struct Shops {
  IPurchases absent;
  engine::Ref<IPurchases> current;
};

}  // namespace

static const engine::PerWorld<Shops> shops;

// The shop is linked to, not owned; once it is gone, callers get the absent one again.
IPurchases& IPurchases::Current() { return shops->current ? *shops->current : shops->absent; }
void IPurchases::SetCurrent(engine::Ref<IPurchases> shop) { shops->current = std::move(shop); }

// First of all who hear of a purchase.
IPurchases::IPurchases()
    : _counting(OnPurchaseSuccess.Connect([this](const std::string& id) { _lastBought[id] = ++_moment; })) {}

bool IPurchases::WasBoughtSince(uint64_t moment, const std::string& productId) const {
  const auto last = _lastBought.find(productId);
  // An offer asked for at moment 4 is over when a purchase raises the counter to 5. One asked for
  // at 5 already knows of that purchase and stays.
  return last != _lastBought.end() && last->second > moment;
}

engine::Until IPurchases::WaitForAnswer() {
  constexpr double patience = 5;
  // Ends after five seconds at the latest, or earlier if the shop answers or is destroyed.
  return engine::UntilOrAfter(
      patience, [shop = engine::Ref<IPurchases>(this)] { return !shop || shop->WasAnswered(); });
}

const BankCard& IPurchases::GetProduct(const std::string& productId) const {
  if (const BankCard* card = FindProduct(productId)) return *card;
  throw framework::KeyNotFoundError("Product not found: " + productId);
}

std::string IPurchases::PriceOf(const std::string& productId) const {
  const BankCard* const card = FindProduct(productId);
  return card ? GetPriceString(*card) : "";
}

std::string IPurchases::PriceOf(const Product& offer) const {
  const BankCard* const card = FindProduct(offer.productId);
  return GetPriceString(card ? *card : offer);
}

int64_t IPurchases::CoinsOf(const std::string& productId) const {
  const BankCard* const card = FindProduct(productId);
  return card ? card->coins : 0;
}

const std::vector<BankCard>& IPurchases::GetBankCards() const {
  // Static, because a reference to it is returned.
  static const std::vector<BankCard> none;
  return none;
}

void IPurchases::MakePurchase(const std::string& productId, const std::string&, const std::string&, bool,
                              int64_t) {
  engine::World::Current().Raise(OnPurchaseFailed, productId);
}

// Strings are taken by value, since the task outlives the call that started it.
engine::Task<bool> IPurchases::Buy(std::string productId, std::string source, std::string sourceWindow,
                                   bool updateUser, int64_t coins) {
  std::optional<bool> isBought;
  const auto finishWith = [&](bool result) {
    return [&, result](const std::string& id) {
      if (id == productId) isBought = result;
    };
  };
  engine::Connections ends;
  ends += OnPurchaseSuccess.Connect(finishWith(true));
  ends += OnPurchaseFailed.Connect(finishWith(false));
  // Both events are connected before this call, which may raise one of them at once, as the base
  // class does.
  MakePurchase(productId, source, sourceWindow, updateUser, coins);
  co_await engine::Until([&] { return isBought.has_value(); });
  co_return *isBought;
}

}  // namespace app
