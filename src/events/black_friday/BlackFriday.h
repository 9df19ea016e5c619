#pragma once

#include "events/kit/TimedEvent.h"

namespace events::black_friday {

struct BlackFridayPurchase {
  std::string productId;
  int x2Bonus = 0;              // seconds of double experience that come with it
  int quantityPurchases = 0;    // that the formula takes into account
  std::string formulaQuantity;  // how many are left, such as "T/1000+10-R"
  DESCRIBE(BlackFridayPurchase, (), productId, (x2Bonus, rewardX2Exp), quantityPurchases, formulaQuantity)
};

// Packs of which there are fewer and fewer, by a formula of the time and of what was sold.
struct BlackFridayConfig : EventState {
  std::vector<BlackFridayPurchase> purchases;
  DESCRIBE(BlackFridayConfig, (EventState), (purchases, packs))

  int PackagesLeft(const BlackFridayPurchase& pack) const;  // right now
  int PackagesLeft() const;                                 // of all together
  void OnRead(const framework::JsonObject& reply);
};

class BlackFridayEvent : public EventOf<BlackFridayConfig> {
 public:
  using EventOf::EventOf;
  bool HasButton() const override { return Running() && Now().PackagesLeft() > 0; }
  bool HasBankBanner() const override { return true; }  // which says when all is sold out
};

// The value of a formula of numbers, + - * / and brackets, in which T and R stand for two of them, without
// its fraction. None where it has no value.
std::optional<int64_t> Evaluate(std::string_view formula, int64_t t, int64_t r);

}  // namespace events::black_friday
