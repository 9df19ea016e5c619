/*
 * Puts a banner for videos into the bank's banner container and keeps its amount current. Enabling
 * the controller either hides the banner or subscribes to the container's updates, shows it and
 * fills it. A tap closes the bank before the video window is opened.
 */
#include "VideoAdBanner.h"

#include <limits>

#include "BankWindow.h"
#include "commerce/ads/SlotsVideoAdController.h"
#include "framework/texts/StringUtils.h"
#include "ui/FeaturePlace.h"

namespace commerce {

using app::ServiceProvider::slotVideoAdController;

REGISTER(VideoAdBannerController)
REGISTER(VideoAdBankBanner)
static const ui::PartOfPlace inBank("Bank", "bank/videos");

static constexpr auto BANNER_ID = "VideoAds";

void VideoAdBannerController::OnEnable() {
  auto& banners = *Owner().FindAbove<BankWindow>()->bankWindowBannerContainer;
  const SlotsVideoAdController* ads = slotVideoAdController.Find();
  if (!ads || !ads->ShowBanner()) return banners.HideBanner(BANNER_ID);
  // Connected before ShowBanner, so an update that the container raises while showing the banner
  // isn't missed.
  _update = banners.OnBannerUpdate.Connect([this](const std::string& id) {
    if (id == BANNER_ID) UpdateBanner();
  });
  if (!banners.HasBanner(BANNER_ID))
    banners.ShowBanner(BANNER_ID, {.full = videoAdsFullBanner, .top = videoAdsTopBanner}, 1);
  UpdateBanner();
}

void VideoAdBannerController::UpdateBanner() {
  const auto banner = Owner().FindAbove<BankWindow>()->bankWindowBannerContainer->GetBanner(BANNER_ID);
  if (banner)
    banner->Get<VideoAdBankBanner>()->Set(slotVideoAdController->MaxReward(),
                                          IfAlive(this, &VideoAdBannerController::ShowVideoAd));
}

void VideoAdBannerController::ShowVideoAd() {
  Owner().FindAbove<BankWindow>()->Close();
  slotVideoAdController->ShowWindow("BankBanner", true);
}

void VideoAdBankBanner::Set(int64_t money, std::function<void()> onPress) {
  using namespace framework::StringUtils;
  // Up to 2147483647 the amount is written out in full, with at most ten digits; from 2147483648
  // on it is shortened.
  constexpr int64_t longest = std::numeric_limits<int32_t>::max();
  moneyLabel->SetText(money > longest ? ToShortNumberString(double(money)) : FormatNumber(money));
  _onPress = std::move(onPress);
}

}  // namespace commerce
