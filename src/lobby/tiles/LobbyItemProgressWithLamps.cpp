/*
 * Rounds progress down to whole lamps and fills each picture alike: with 14 lamps, 0.5 lights 7
 * and 0.99 lights 13.
 */
#include "LobbyItemProgressWithLamps.h"

#include <algorithm>
#include <cmath>

#include "engine/TypeInfo.h"

namespace lobby {

REGISTER(LobbyItemProgressWithLamps)

void LobbyItemProgressWithLamps::SetFill(float part) {
  const float count = float(lampsCount);
  for (const auto& picture : lamps) picture->SetFill(std::floor(std::clamp(part, 0.f, 1.f) * count) / count);
}

engine::Rect LobbyItemProgressWithLamps::Bounds() const {
  return lamps.empty() ? engine::Rect() : lamps.front()->Bounds();
}

}  // namespace lobby
