#pragma once

#include "ui/flights/ResourcesAnimationListener.h"

namespace events::card_pick {

// Games that other events bring fly to the banner in the lobby, which shows itself meanwhile.
class PrizeTimeResourcesAnimationListener : public ui::ResourcesAnimationListener {
 public:
  void OnAnimStart(int layer) override;
  void OnAnimEnd() override;
  DESCRIBE(PrizeTimeResourcesAnimationListener, (ResourcesAnimationListener))
};

}  // namespace events::card_pick
