#pragma once

#include "FireAndIceSlotStateController.h"

namespace themes::fireandice {

// Lets the player choose between fire, both and ice, which lie in this order, while the machine is at rest.
class FireAndIceSlotStateSwitch : public engine::Component {
 public:
  void ToFire() { To(FireAndIceSlotState::Fire); }
  void ToMiddle() { To(FireAndIceSlotState::Middle); }
  void ToIce() { To(FireAndIceSlotState::Ice); }
  void MoveLeft();
  void MoveRight();
  bool CanChangeState() const;

  engine::Ref<FireAndIceSlotStateController> slotStateController;
  engine::Ref<engine::Animator> animator;  // "IsSwitcherOn", and the "State" by its number
  engine::Ref<engine::AudioClip> switchSound;
  engine::Ref<engine::SceneObject> hint;  // is shown once, as soon as the player may choose...
  float hintLength = 6;                   // ...for so many seconds

  void OnUpdate() override;
  DESCRIBE(FireAndIceSlotStateSwitch, (Component), slotStateController, animator, switchSound, hint,
           hintLength, ToFire, ToMiddle, ToIce, MoveLeft, MoveRight)

 private:
  void To(FireAndIceSlotState state);
  engine::Task<> ShowHint();

  bool _hintWasShown = false;
};

}  // namespace themes::fireandice
