#pragma once

#include <vector>

#include "engine/picture/Sprite.h"

namespace slot_machine {

// The pictures of a flip-book, as settings of their own:
//
//   {"class": "SpriteSourceWithConstantFPS", "frames": ["bell/1", "bell/2", "bell/3"], "fps": 12}
class SpriteSource : public engine::Object {
 public:
  virtual engine::Ref<engine::Sprite> GetFrame(float time) const = 0;  // or none

  bool loop = true;  // else it rests on its last picture
  DESCRIBE(SpriteSource, (), loop)
};

class SpriteSourceWithConstantFPS : public SpriteSource {
 public:
  engine::Ref<engine::Sprite> GetFrame(float time) const override;

  std::vector<engine::Ref<engine::Sprite>> frames;
  float fps = 30;
  DESCRIBE(SpriteSourceWithConstantFPS, (SpriteSource), frames, fps)
};

}  // namespace slot_machine
