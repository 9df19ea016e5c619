#pragma once

#include <vector>

#include "AdConfig.h"
#include "engine/picture/TextMesh.h"

namespace commerce {

// A step of the ladder of rewards: so many videos, so many coins.
class VideoAdsShowPoint : public engine::Component {
 public:
  void Show(const AdViewCheckPoint& point, size_t step);  // the first step is 0

  engine::Ref<engine::TextMesh> moneyLabel, showsCountLabel;  // a place without the second is possible
  std::vector<engine::Ref<engine::SceneObject>> icons;        // one for each step
  engine::Ref<engine::SceneObject> effect;                    // on the reward that the player would get now
  float progresValue = 0;                                     // of the ladder's bar, at this step
  DESCRIBE(VideoAdsShowPoint, (Component), moneyLabel, showsCountLabel, icons, effect, progresValue)
};

}  // namespace commerce
