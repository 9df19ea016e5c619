#pragma once

#include "BaseUIComponent.h"

namespace lobby {

// Where the VIP status is on sale in a slot, its button takes the place of the way to more coins.
class UIBuyCoinsButtonSwitcher : public BaseUIComponent {
 public:
  engine::Ref<engine::SceneObject> buyCoinsButton;
  engine::Ref<engine::SceneObject> vipStatus;  // has a button below it meanwhile
  void OnUpdate() override;
  DESCRIBE(UIBuyCoinsButtonSwitcher, (BaseUIComponent), buyCoinsButton, vipStatus)
};

}  // namespace lobby
