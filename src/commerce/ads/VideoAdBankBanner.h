#pragma once

#include "SlotsVideoAdController.h"
#include "engine/picture/TextMesh.h"

namespace commerce {

// Tells in the bank how many coins videos can bring.
class VideoAdBankBanner : public engine::Component {
 public:
  void OnPress() const;

  engine::Ref<engine::TextMesh> moneyLabel;
  void OnEnable() override;
  DESCRIBE(VideoAdBankBanner, (Component), moneyLabel, OnPress)

 private:
  engine::Connection _config;
};

// Brings this banner into the bank while there is something to watch, or to take.
class VideoAdBannerController : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> videoAdsFullBanner, videoAdsTopBanner;
  void OnEnable() override;
  void OnUpdate() override;
  DESCRIBE(VideoAdBannerController, (Component), videoAdsFullBanner, videoAdsTopBanner)

 private:
  bool _isShown = false;
};

}  // namespace commerce
