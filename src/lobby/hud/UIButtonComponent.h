#pragma once

#include <vector>

#include "BaseUIComponent.h"
#include "ui/PressedLook.h"

namespace lobby {

// A button that can be pressed only while the machine is ready for a spin. It is grey meanwhile.
class UIButtonComponent : public BaseUIComponent {
 public:
  void Init(Presenter presenter) override;
  void OnEnable() override;
  DESCRIBE(UIButtonComponent, (BaseUIComponent))

 protected:
  virtual bool IsUsable() const { return true; }  // by a machine that is ready
  void EnableWhenReady();

 private:
  engine::Task<> Wait();
  void SetUsable(bool usable) { Owner().Get<ui::PressedLook>()->SetUsable(usable); }

  engine::TaskHandle _waiting;
};

// Hears of the player's own changes of the bet.
class UIAbstractBetChangeListener : public engine::Component {
 public:
  virtual void IncreaseBet() = 0;
  virtual void DecreaseBet() = 0;
  DESCRIBE(UIAbstractBetChangeListener, (Component))
};

// Changes the bet by a step.
class UIBetButtonComponent : public UIButtonComponent {
 public:
  bool plusButton = true;
  std::vector<engine::Ref<UIAbstractBetChangeListener>> betChangeListeners;

  void IncreaseBet();
  void DecreaseBet();
  void Init(Presenter presenter) override;
  DESCRIBE(UIBetButtonComponent, (UIButtonComponent), plusButton, betChangeListeners, IncreaseBet,
           DecreaseBet)

 protected:
  bool IsUsable() const override;
};

// Sets the highest bet, and spins.
class UIMaxBetComponent : public UIButtonComponent {
 public:
  std::vector<engine::Ref<UIAbstractBetChangeListener>> betChangeListeners;
  void SetMaxBet();
  DESCRIBE(UIMaxBetComponent, (UIButtonComponent), betChangeListeners, SetMaxBet)
};

}  // namespace lobby
