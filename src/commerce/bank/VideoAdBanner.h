/*
 * Declares the controller that adds the video banner to the bank, and the component on the banner
 * itself. The controller hands over an amount and a callback; the component shows the one and
 * fires the other on a tap.
 */
#pragma once

#include "BankWindowBannerContainer.h"
#include "engine/picture/TextMesh.h"

namespace commerce {

// Offers the coins for videos beside those for money, while there are some.
class VideoAdBannerController : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> videoAdsTopBanner, videoAdsFullBanner;

  void OnEnable() override;
  void OnDisable() override { _update.Drop(); }
  DESCRIBE(VideoAdBannerController, (Component), videoAdsTopBanner, videoAdsFullBanner)

 private:
  void UpdateBanner();
  void ShowVideoAd();

  // Dropped in OnDisable, so a disabled controller no longer answers the container's updates.
  engine::Connection _update;
};

class VideoAdBankBanner : public engine::Component {
 public:
  void Set(int64_t money, std::function<void()> onPress);
  void OnPress() { engine::Fire(_onPress); }

  engine::Ref<engine::TextMesh> moneyLabel;
  DESCRIBE(VideoAdBankBanner, (Component), moneyLabel, OnPress)

 private:
  std::function<void()> _onPress;
};

}  // namespace commerce
