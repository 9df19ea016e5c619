#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"

namespace engine {

// A switch that shows whether it is on. A click on the touch item of its object turns it over.
class Toggle : public Component {
 public:
  bool IsOn() const { return _isOn; }
  void SetOn(bool on);
  Event<bool> Changed;

  Ref<SceneObject> shownWhenOn;
  Ref<SceneObject> shownWhenOff;
  bool staysOn = false;  // a click can't turn it off

  void OnCreate() override;
  DESCRIBE(Toggle, (Component), _isOn, shownWhenOn, shownWhenOff, staysOn, SetOn)

 private:
  void Show();

  bool _isOn = false;
  Connection _click;
};

}  // namespace engine
