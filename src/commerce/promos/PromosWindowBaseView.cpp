/*
 * Gives each purchase of an offer to the slot with the same index and lets the timer close the
 * view.
 */
#include "PromosWindowBaseView.h"

namespace commerce {

REGISTER(PromosWindowBaseView)

void PromosWindowBaseView::Init(std::function<void()> close, PromosWindowSlot::OnBuyClick onBuyClick) {
  _close = std::move(close);
  _onBuyClick = std::move(onBuyClick);
}

void PromosWindowBaseView::ShowData(const PromoData& promo) {
  // Init() comes first, as the slots copy _onBuyClick; with fewer slots than purchases at()
  // throws.
  for (size_t i = 0; i < promo.purchases.size(); ++i) slots.at(i)->ShowData(promo.purchases[i], _onBuyClick);
  if (!timer) return;
  timer->Owner().SetActive(promo.endIn.has_value());
  if (promo.endIn) timer->StartTimer(promo.endIn, IfAlive(this, &PromosWindowBaseView::Close));
}

void PromosWindowBaseView::Close() {
  Owner().SetActive(false);
  engine::Fire(_close);
}

}  // namespace commerce
