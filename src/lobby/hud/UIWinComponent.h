#pragma once

#include "BaseUIComponent.h"
#include "CountedNumber.h"
#include "engine/sound/AudioClip.h"

namespace lobby {

// What the last spin has won, or a series of spins together. It is seen only when there is something.
class UIWinComponent : public BaseUIComponent {
 public:
  engine::Ref<ui::TextRunner> label;
  engine::Ref<engine::AudioClip> updateSound;  // while a new win is counted
  engine::Ref<engine::SceneObject> winFX;      // begins anew with each

  void Init(Presenter presenter) override;
  void OnDisable() override { StopSound(); }
  DESCRIBE(UIWinComponent, (BaseUIComponent), label, updateSound, winFX)

 private:
  void UpdateData();
  void StopSound();

  CountedNumber _number;
  bool _isSounding = false;
};

}  // namespace lobby
