/*
 * Shows the reward reached and the next one, then waits for one of two choices: ClaimMoney asks
 * the controller for the coins and closes, while ShowAd closes and calls back whoever opened the
 * window.
 */
#include "VideoAdsClaimWindow.h"

#include "SlotsVideoAdController.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace commerce {

using framework::Locale;
using framework::LocaleExtension::GetNumberToTextWithLetters, framework::LocaleExtension::GetText;

REGISTER_WINDOW(VideoAdsClaimWindow, VideoAdsClaimWindow::Show({{5, 7000}, {10, 20'000}, 1, 3}))

void VideoAdsClaimWindow::Fill(const VideoAdsClaimWindowInfo& info) {
  const framework::ILocale& locale = Locale::CurrentLocale();
  const auto coinsOf = [&](const AdViewCheckPoint& point) {
    return GetNumberToTextWithLetters(locale, point.money);
  };
  point0->Show(info.point0, info.currentInterval);
  // The next reward is one step further, so its icon is, too.
  point1->Show(info.point1, info.currentInterval + 1);
  titleLabel->SetText(GetText(locale, "videoads_get_coins{0}", {{"0", coinsOf(info.point0)}}));
  watchMoreVideos->SetText(GetText(locale, "videoads_watch_{0}_togetcoins_{1}",
                                   {{"0", info.viewsNeed}, {"1", coinsOf(info.point1)}}));
  buttonClaim->SetUsable(true);
  SlotsVideoAdController& ads = *app::ServiceProvider::slotVideoAdController;
  const auto update = [this, &ads] { buttonShowAd->SetUsable(ads.IsVideoAvailable()); };
  _availability = ads.OnVideoAvailabilityChanged.Connect(update);
  // Runs once by hand, so that the button is right before the first change.
  update();
}

void VideoAdsClaimWindow::ClaimMoney() {
  TrackAction("claim");
  // Otherwise a change of availability during the claim could make buttonShowAd usable again.
  _availability.Drop();
  buttonClaim->SetUsable(false);
  buttonShowAd->SetUsable(false);
  // Without coins nothing flies, but the window closes all the same.
  const auto end = [this](const BookedCoins& coins) {
    if (coins.count > 0)
      ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, buttonClaim->Owner(),
                                                   [coins] { coins.Land(); });
    Close();
  };
  app::ServiceProvider::slotVideoAdController->ClaimReward(engine::IfAlive(this, end));
}

void VideoAdsClaimWindow::ShowAd() {
  // Copied out before Close, so that firing it doesn't depend on the info of a closed window.
  const auto showMore = Opened().onShowMoreAd;
  Close();
  engine::Fire(showMore);
}

}  // namespace commerce
