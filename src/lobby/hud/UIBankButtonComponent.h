#pragma once

#include "BaseUIComponent.h"

namespace lobby {

// The way to more coins. It glows when they are running out, and is gone where there is no bank.
class UIBankButtonComponent : public BaseUIComponent {
 public:
  engine::Ref<engine::SceneObject> fX;

  void Init(Presenter presenter) override;
  DESCRIBE(UIBankButtonComponent, (BaseUIComponent), fX)

 private:
  void UpdateData();
};

}  // namespace lobby
