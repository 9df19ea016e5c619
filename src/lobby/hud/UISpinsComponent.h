#pragma once

#include "BaseUIComponent.h"
#include "SpinButton.h"
#include "engine/picture/TextMesh.h"

namespace lobby {

// How many spins the player still has for free. It is seen only while there are some.
class UIFreeSpinsComponent : public BaseUIComponent {
 public:
  engine::Ref<engine::TextMesh> spinsLabel;
  engine::Ref<engine::TextMesh> spinsLabelSpecialText;  // in place of the number; none is possible
  engine::Ref<SpinButton> spinButton;

  void Init(Presenter presenter) override;
  DESCRIBE(UIFreeSpinsComponent, (BaseUIComponent), spinsLabel, spinsLabelSpecialText, spinButton)

 private:
  void UpdateData();
};

// The same of respins.
class UIReSpinsComponent : public BaseUIComponent {
 public:
  engine::Ref<engine::TextMesh> spinsLabel;
  engine::Ref<SpinButton> spinButton;

  void Init(Presenter presenter) override;
  DESCRIBE(UIReSpinsComponent, (BaseUIComponent), spinsLabel, spinButton)

 private:
  void UpdateData();
};

}  // namespace lobby
