#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace slot_machine {

// A hand that shows what can be picked when the player hesitates: it taps on one thing after another until it
// is stopped.
class BonusGameHandHintController : public engine::Component {
 public:
  void StartHint();  // after a while; nothing more when it has started already
  void StopHint();

  engine::Ref<engine::SceneObject> handPrefab;  // its animator taps at the trigger "Play"
  // Where it taps, in this order; in its own place without any. A game may change them while it shows
  // nothing.
  std::vector<engine::Ref<engine::SceneObject>> positions;
  float waitBeforeShow = 4;  // seconds

  void OnDisable() override { StopHint(); }
  DESCRIBE(BonusGameHandHintController, (Component), handPrefab, positions, waitBeforeShow, StartHint,
           StopHint)

 private:
  engine::Task<> Show();
  engine::SceneObject& Hand();

  engine::Ref<engine::SceneObject> _hand;
  engine::TaskHandle _hint;
};

}  // namespace slot_machine
