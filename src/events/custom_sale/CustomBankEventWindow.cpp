/*
 * Fills the sale's window with the remaining time and the best bonus among its products, and leads
 * on to the bank.
 */
#include "CustomBankEventWindow.h"

#include <algorithm>

#include "app/shop/IPurchases.h"
#include "ui/windows/WindowService.h"

namespace events::custom_sale {

REGISTER_EVENT_WINDOW(CustomBankEventWindow, "customSale", CustomBankEventWindow::Open())

void CustomBankEventWindow::Update(const CustomBankEventConfig& now) {
  timer->StartTimer(now.endIn);
  // Ids that the shop doesn't find are passed over. Bonuses of 20 and 50 give "+50%"; with none
  // above 0 the label stays empty.
  int best = 0;
  for (const std::string& id : now.purchases)
    if (const auto* card = app::IPurchases::Current().FindProduct(id))
      best = std::max(best, card->plusPercentage);
  percLabel->SetText(best > 0 ? "+" + std::to_string(best) + "%" : "");
}

void CustomBankEventWindow::OpenBank() {
  ui::WindowService::ShowBank("CustomBankEventWindow");
  Close();
}

}  // namespace events::custom_sale
