#pragma once

#include "PromosWindowSlot.h"
#include "ui/texts/BaseTimer.h"

namespace commerce {

// How an offer looks: a template in a bundle of its own.
class PromosWindowBaseView : public engine::Component {
 public:
  void Init(std::function<void()> close, PromosWindowSlot::OnBuyClick onBuyClick);
  virtual void ShowData(const PromoData& promo);
  virtual void Close();

  std::vector<engine::Ref<PromosWindowSlot>> slots;  // one for each purchase
  engine::Ref<ui::BaseTimer> timer;                  // closes it in the end
  DESCRIBE(PromosWindowBaseView, (Component), slots, timer, Close)

 private:
  std::function<void()> _close;
  PromosWindowSlot::OnBuyClick _onBuyClick;
};

}  // namespace commerce
