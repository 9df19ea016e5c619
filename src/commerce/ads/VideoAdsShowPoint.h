#pragma once

#include <vector>

#include "AdConfig.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/Toggle.h"

namespace commerce {

// A step of the ladder of rewards: so many videos, so many coins.
class VideoAdsShowPoint : public engine::Component {
 public:
  void Show(const AdViewCheckPoint& point, size_t step);  // the first step is 0

  engine::Ref<engine::TextMesh> moneyLabel;
  engine::Ref<engine::TextMesh> showsCountLabel;        // only on the ladder
  engine::Ref<engine::Toggle> reached;                  // only there, too
  std::vector<engine::Ref<engine::SceneObject>> icons;  // one for each step
  engine::Ref<engine::SceneObject> effect;              // on the reward that the player would get now
  float progresValue = 0;                               // of the ladder's bar, at this step
  DESCRIBE(VideoAdsShowPoint, (Component), moneyLabel, showsCountLabel, reached, icons, effect, progresValue)
};

}  // namespace commerce
