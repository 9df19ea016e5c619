#pragma once

#include <vector>

#include "app/shop/BankCard.h"
#include "engine/Component.h"

namespace commerce {

// Tells in a window of the shop what part of a price comes back. The cashback event brings the class.
class CashbackHintInWindowsController : public engine::Component {
 public:
  virtual void SetPurchases(const std::vector<app::BankCard>& purchases) = 0;
  virtual void Activate() {}  // nothing lies on top of the window
  virtual void Deactivate() {}
  DESCRIBE(CashbackHintInWindowsController, (Component))
};

}  // namespace commerce
