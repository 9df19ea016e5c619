#pragma once

#include "SlotsVideoAdController.h"
#include "VideoAdsShowPoint.h"
#include "engine/motion/Tween.h"
#include "engine/touch/ProgressBar.h"
#include "ui/PressedLook.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

struct VideoAdsWindowInfo {
  std::string source;  // what led the player there, for the statistics
};

// Videos for coins: the more the player watches before taking the reward, the larger it is. At the top of the
// ladder it is taken by itself.
class VideoAdsWindow : public ui::WindowOf<ui::WindowType::VideoAdWindow, VideoAdsWindowInfo> {
 public:
  void ShowVideo();
  void GetMoney();

  std::vector<engine::Ref<VideoAdsShowPoint>> points;  // there may be fewer steps than these, or more
  engine::Ref<engine::ProgressBar> progress;
  engine::Ref<engine::SceneObject> ladder, busyIndicator;  // one of them is seen
  engine::Ref<ui::PressedLook> watchButton, claimButton;
  engine::Ref<engine::TextMesh> message, priceValue, totalProgress;
  DESCRIBE(VideoAdsWindow, (WindowOf), points, progress, ladder, busyIndicator, watchButton, claimButton,
           message, priceValue, totalProgress, ShowVideo, GetMoney)

 protected:
  void Fill(const VideoAdsWindowInfo& info) override;
  void OnClosed() override;

 private:
  void SetBusy(bool busy);
  void UpdateView();
  std::vector<AdViewCheckPoint> ShownSteps() const;
  void ShowProgress(const std::vector<AdViewCheckPoint>& steps);
  std::string Advise() const;
  void AutoClaimMoney();

  engine::Ref<SlotsVideoAdController> _controller;
  engine::Connections _connections;
  bool _isBusy = false;
  bool _progressInitialized = false;
  bool _wasRefused = false;  // the reward at the top: the player may ask again
  engine::Tween _moving;
};

}  // namespace commerce
