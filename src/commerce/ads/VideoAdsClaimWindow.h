#pragma once

#include "VideoAdsShowPoint.h"
#include "ui/PressedLook.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

// The reward that the player has now, and the next larger one.
struct VideoAdsClaimWindowInfo {
  AdViewCheckPoint point0, point1;
  size_t currentInterval = 0;  // the step of the first one
  int viewsNeed = 0;           // videos to the second one
  std::function<void()> onShowMoreAd = {};
};

// Asks whether the player takes the coins of the watched videos, or watches on for more.
class VideoAdsClaimWindow
    : public ui::WindowOf<ui::WindowType::VideoAdsClaimWindow, VideoAdsClaimWindowInfo> {
 public:
  void ClaimMoney();
  void ShowAd();

  engine::Ref<VideoAdsShowPoint> point0, point1;
  engine::Ref<engine::TextMesh> titleLabel, watchMoreVideos;
  engine::Ref<ui::PressedLook> buttonShowAd, buttonClaim;
  DESCRIBE(VideoAdsClaimWindow, (WindowOf), point0, point1, titleLabel, watchMoreVideos, buttonShowAd,
           buttonClaim, ClaimMoney, ShowAd)

 protected:
  void Fill(const VideoAdsClaimWindowInfo& info) override;
  void OnClosed() override { _availability.Drop(); }

 private:
  engine::Connection _availability;
};

}  // namespace commerce
