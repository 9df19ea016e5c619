#pragma once

#include "lobby/hud/BaseUIComponent.h"
#include "ui/hints/HintView.h"

namespace sibling::quest_map {

// Tells once for each quest that a lower bet would do: where spins, icons or chains are counted, a higher one
// only costs more. A light on the bet's button goes with the hint.
class SlotXDecreaseBetTutor : public lobby::BaseUIComponent {
 public:
  void Init(Presenter presenter) override;

  engine::Ref<ui::HintView> hint;
  engine::Ref<engine::SceneObject> btnFX;
  DESCRIBE(SlotXDecreaseBetTutor, (BaseUIComponent), hint, btnFX)

 private:
  bool CanStartTutorial() const;
  engine::Task<> Teach();

  engine::TaskHandle _teaching;
};

}  // namespace sibling::quest_map
