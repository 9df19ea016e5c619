#pragma once

#include "BaseUIComponent.h"

namespace lobby {

// Where the VIP status is on sale in a slot, its button takes the place of the way to more coins.
class UIBuyCoinsButtonSwitcher : public BaseUIComponent {
 public:
  engine::Ref<engine::SceneObject> buyCoinsButton, vipStatusButton;
  void OnUpdate() override;
  DESCRIBE(UIBuyCoinsButtonSwitcher, (BaseUIComponent), buyCoinsButton, vipStatusButton)
};

}  // namespace lobby
