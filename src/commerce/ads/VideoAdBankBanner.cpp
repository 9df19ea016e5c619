/*
 * Advertises videos in the bank: one component keeps the banner's sum of coins up to date and
 * leads to the window of the ads, the other brings the banner in and takes it out.
 */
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
  const auto show = [this] { moneyLabel->SetText(ui::Number(slotVideoAdController->MaxReward())); };
  _config = slotVideoAdController->OnConfigChanged.Connect(show);
  // The event tells only of later changes, so the present sum is set here.
  show();
}

void VideoAdBankBanner::OnPress() const {
  Owner().FindAbove<BankWindow>()->Close();
  slotVideoAdController->ShowWindow("BankBanner", true);
}

void VideoAdBannerController::OnEnable() {
  if (SlotsVideoAdController* ads = slotVideoAdController.Find()) ads->RefreshOffer();
}

// The networks may find a video while the bank is open.
void VideoAdBannerController::OnUpdate() {
  const SlotsVideoAdController* ads = slotVideoAdController.Find();
  const bool isShown = ads && ads->ShowBanner();
  // Runs in each frame but touches the banners only when the answer differs from the last one.
  if (std::exchange(_isShown, isShown) == isShown) return;
  auto& banners = *Owner().FindAbove<BankWindow>()->bankWindowBannerContainer;
  if (isShown)
    banners.ShowBanner(BANNER_ID, {.full = videoAdsFullBanner, .top = videoAdsTopBanner}, 1);
  else
    banners.HideBanner(BANNER_ID);
}

}  // namespace commerce
