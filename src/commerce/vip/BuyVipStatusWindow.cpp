#include "BuyVipStatusWindow.h"

#include "app/shop/IPurchases.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/texts/Number.h"

namespace commerce {

using framework::Locale;
namespace LocaleExtension = framework::LocaleExtension;

REGISTER_WINDOW(BuyVipStatusWindow, BuyVipStatusWindow::Show())

// With a sale, as the local server begins one at some levels.
static void ShowTrial() {
  VipStatusConfigResult state = *VipStatusPresenter::Current().GetState();
  state.vipTimeLeft = 0;
  state.promoTimeLeft = 3600;
  VipStatusPresenter::Current().SetState(std::make_shared<IVipStatusConfig>(state));
  BuyVipStatusDiscountWindow::Show();
}
REGISTER_WINDOW(BuyVipStatusDiscountWindow, ShowTrial())

// The status may come while the window is open, from a payment that took long.
template <ui::WindowType type>
void BaseVipStatusWindow<type>::Fill(const ui::Nothing&) {
  const auto update = [this](const auto&...) {
    if (!_isBuying) this->Run(ShowOffer());
  };
  _isBuying = false;
  _changes += VipStatusPresenter::Current().OnStateChanged.Connect(update);
  _changes += app::IPurchases::Current().OnPurchaseSuccess.Connect(update);
  _changes += app::IPurchases::Current().OnCardsChanged.Connect(update);
  this->Run(ShowOffer());
}

template <ui::WindowType type>
engine::Task<> BaseVipStatusWindow<type>::ShowOffer() {
  constexpr double patience = 10;
  const auto& shop = app::IPurchases::Current();
  VipStatusPresenter& vip = VipStatusPresenter::Current();
  busyIndicator->SetActive(true);
  if (vip.IsOld()) vip.RequestConfig();  // in a slot no scene does
  co_await engine::UntilOrAfter(patience, [&] { return shop.IsInitialized() && !vip.IsOld(); });
  busyIndicator->SetActive(false);
  if (!vip.GetState() || vip.IsVip()) co_return this->Close();

  const IVipStatusConfig& config = *vip.GetState();
  const auto& locale = Locale::CurrentLocale();
  daysLabel->SetText(LocaleExtension::GetText(locale, "vip_stat_duration", config.VipDays(), "vip_days"));
  coinsLabel->SetText(ui::Number(config.bonusCoins));
  const char* const packs =
      app::ServiceProvider::ChooseForProject("vip_stat_packs", "vip_stat_packs", "vip_stat_magnets");
  ticketsLabel->SetText(LocaleExtension::GetText(locale, packs, config.bonusTickets));
  const app::BankCard* const card = vip.IsOld() ? nullptr : shop.FindProduct(ProductToBuy(config));
  buyBtn->SetActive(card);
  closedSign->SetActive(!card);
  if (card) priceLabel->SetText(app::GetPriceString(*card));
  ActualUpdateView(config);
}

template <ui::WindowType type>
engine::Task<> BaseVipStatusWindow<type>::BuyOffer() {
  VipStatusPresenter& vip = VipStatusPresenter::Current();
  if (!vip.GetState()) co_return;
  const std::string productId = ProductToBuy(*vip.GetState()), name(engine::NameOf(type));
  this->TrackAction("buy:" + productId);
  busyIndicator->SetActive(true);
  _isBuying = true;
  if (co_await app::IPurchases::Current().Buy(productId, name, "VipStatusWindow", true))
    co_return this->Close();
  const engine::Answer<VipStatusPresenter::State> state;
  vip.RequestConfig(state.Success(), state.Failure());
  co_await state;
  _isBuying = false;
  co_await ShowOffer();
}

void BuyVipStatusDiscountWindow::ActualUpdateView(const IVipStatusConfig& config) {
  const auto& shop = app::IPurchases::Current();
  const app::BankCard* const full = shop.FindProduct(config.regularPayment);
  const app::BankCard* const sale = shop.FindProduct(config.timerPayment);
  fullPriceLabel->Owner().SetActive(full);
  if (full) fullPriceLabel->SetText(app::GetPriceString(*full));
  saleDescription->SetText(sale ? "-" + std::to_string(sale->plusPercentage) + "%" : "");
  timer->StartTimer(config.promoTimeLeft, engine::IfAlive(this, [this] { Close(); }));
}

}  // namespace commerce
