#pragma once

#include "SlotsVideoAdController.h"
#include "engine/picture/TextMesh.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

// The player has watched all videos of the ladder.
class VideoAdsCongrats : public ui::WindowOf<ui::WindowType::VideoAdsCongtrats, BookedCoins> {
 public:
  engine::Ref<engine::TextMesh> moneyLabel;
  engine::Ref<engine::SceneObject> flyMoneySource;
  DESCRIBE(VideoAdsCongrats, (WindowOf), moneyLabel, flyMoneySource)

 protected:
  void Fill(const BookedCoins& coins) override;
  void OnClosed() override;
};

}  // namespace commerce
