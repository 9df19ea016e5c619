#pragma once

#include "engine/Component.h"

namespace framework {

// Shows on a device that calls for the next frame survive an error after them: this component makes such an
// error in each frame.
class TestEventDispatcher : public engine::Component {
 public:
  void OnStart() override;
  int CallCounter() const { return _callCounter; }

  DESCRIBE(TestEventDispatcher, (Component))

 private:
  void Count();
  void Fail();

  int _callCounter = 0;
};

}  // namespace framework
