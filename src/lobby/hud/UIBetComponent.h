#pragma once

#include "BaseUIComponent.h"
#include "CountedNumber.h"

namespace lobby {

// The bet for all lines. It hides while spins cost nothing.
class UIBetComponent : public BaseUIComponent {
 public:
  engine::Ref<ui::TextRunner> label;
  engine::Ref<engine::SceneObject> jackpotIcon;  // seen while the bet takes part in the jackpot

  void Init(Presenter presenter) override;
  DESCRIBE(UIBetComponent, (BaseUIComponent), label, jackpotIcon)

 private:
  void UpdateData();
  void UpdateVisibility();

  CountedNumber _number;
};

}  // namespace lobby
