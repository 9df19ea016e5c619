#pragma once

#include "BaseUIComponent.h"
#include "CountedNumber.h"
#include "ui/hints/BetHint.h"

namespace lobby {

// The bet for all lines. It hides while spins cost nothing, unless it always shows.
class UIBetComponent : public BaseUIComponent {
 public:
  engine::Ref<ui::TextRunner> label;
  engine::Ref<ui::BetHint> hint;  // explains the bet
  engine::Ref<ui::AutomaticDecreaseBetHint> automaticDecreaseHint;
  engine::Ref<engine::SceneObject> jackpotIcon;  // seen while the bet takes part in the jackpot

  bool isAlwaysShown = false;

  void Init(Presenter presenter) override;
  void ShowBetHint();  // or hides what explains a lower bet
  DESCRIBE(UIBetComponent, (BaseUIComponent), label, hint, automaticDecreaseHint, jackpotIcon, isAlwaysShown,
           ShowBetHint)

 private:
  void UpdateData();
  void UpdateVisibility();
  void ShowAutomaticDecreaseHint();

  CountedNumber _number;
};

}  // namespace lobby
