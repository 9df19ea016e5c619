#pragma once

#include <vector>

#include "engine/picture/SpriteRenderer.h"

namespace lobby {

// The lamps round a booth as a progress bar: one after the other lights up, from the ground to the top.
class LobbyItemProgressWithLamps : public engine::Component, public engine::Fillable {
 public:
  void SetFill(float part) override;  // each lamp is on or off
  engine::Rect Bounds() const override;

  std::vector<engine::Ref<engine::SpriteRenderer>> lamps;  // pictures of many
  int lampsCount = 14;                                     // one above the other
  DESCRIBE(LobbyItemProgressWithLamps, (Component), lamps, lampsCount)
};

}  // namespace lobby
