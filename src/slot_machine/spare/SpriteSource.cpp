/*
 * Picks a picture by multiplying time by the rate and cutting off the fraction.
 */
#include "SpriteSource.h"

#include <algorithm>

#include "engine/content/Settings.h"

namespace slot_machine {

REGISTER_SETTINGS(SpriteSource)
REGISTER_SETTINGS(SpriteSourceWithConstantFPS)

engine::Ref<engine::Sprite> SpriteSourceWithConstantFPS::GetFrame(float time) const {
  if (frames.empty()) return nullptr;
  const int count = int(frames.size()), number = int(fps * time);
  // A remainder can be negative in C++: number -1 of 3 pictures becomes 2.
  return frames[size_t(loop ? ((number % count) + count) % count : std::clamp(number, 0, count - 1))];
}

}  // namespace slot_machine
