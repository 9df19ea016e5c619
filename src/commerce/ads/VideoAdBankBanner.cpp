#include "VideoAdBankBanner.h"

#include "commerce/bank/BankWindow.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"

namespace commerce {

using app::ServiceProvider::slotVideoAdController;

REGISTER(VideoAdBankBanner)
REGISTER(VideoAdBannerController)
static const ui::PartOfPlace inBank("Bank", "ads/bank");

static constexpr auto BANNER_ID = "VideoAds";

void VideoAdBankBanner::OnEnable() {
  using namespace framework;
  moneyLabel->SetText(ui::Number(slotVideoAdController->MaxReward()));
}

void VideoAdBankBanner::OnPress() const {
  Owner().FindAbove<BankWindow>()->Close();
  slotVideoAdController->ShowWindow("BankBanner", true);
}

void VideoAdBannerController::OnEnable() {
  auto& banners = *Owner().FindAbove<BankWindow>()->bankWindowBannerContainer;
  const SlotsVideoAdController* ads = slotVideoAdController.Find();
  if (!ads || !ads->ShowBanner())
    banners.HideBanner(BANNER_ID);
  else if (!banners.HasBanner(BANNER_ID))
    banners.ShowBanner(BANNER_ID, {.full = videoAdsFullBanner, .top = videoAdsTopBanner}, 1);
}

}  // namespace commerce
