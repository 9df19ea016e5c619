#pragma once

#include <memory>

#include "PromoData.h"
#include "engine/Event.h"

namespace ui {

// The store, as offers need it. Where nothing is overridden, nothing can be bought.
class IPurchases {
 public:
  virtual ~IPurchases() = default;
  // That of the running game.
  static IPurchases& Current();
  static void SetCurrent(std::shared_ptr<IPurchases> purchases);

  virtual bool IsInited() const { return false; }
  // One of the events tells how it went. The source and the window are for the statistics.
  virtual void MakePurchase(const std::string& /*productId*/, const std::string& /*source*/,
                            const std::string& /*sourceWindow*/, bool /*updateUser*/) {}
  virtual std::string GetPriceString(const BankCard& product) const;

  engine::Event<> OnPurchaseSuccess;
  engine::Event<> OnPurchaseFailed;
};

}  // namespace ui
