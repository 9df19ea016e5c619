#pragma once

#include "engine/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "ui/widgets/WheelRotation.h"

namespace themes::zeus {

// One of the two wheels. Its light shines on the sector at which it stands.
class ZuesBonusGameWheel : public engine::Component {
 public:
  void SetupWheel();
  engine::Task<> TurnTo(int sector);

  engine::Ref<ui::WheelRotation> wheelRotator;
  int wheelSize = 12;  // sectors
  engine::Ref<engine::SceneObject> light;
  engine::Ref<engine::AudioClip> wheelStopSound;
  DESCRIBE(ZuesBonusGameWheel, (Component), wheelRotator, wheelSize, light, wheelStopSound)
};

}  // namespace themes::zeus
