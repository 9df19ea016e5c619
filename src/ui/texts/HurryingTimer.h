#pragma once

#include "BaseTimer.h"
#include "engine/motion/Animator.h"

namespace ui {

// A clock that hurries in its last minutes. Its animator shows how: "expires" then, and "regular" before.
class HurryingTimer : public BaseTimer {
 public:
  engine::Ref<engine::Animator> animator;
  int lastSeconds = 300;
  void OnDisable() override { _hurries = false; }  // as its animator begins anew
  DESCRIBE(HurryingTimer, (BaseTimer), animator, lastSeconds)

 protected:
  void OnLabelUpdate() override;

 private:
  bool _hurries = false;
};

}  // namespace ui
