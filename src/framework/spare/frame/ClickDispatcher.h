#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

namespace framework {

// Hands the click of a control in a scene to code.
class ClickDispatcher : public engine::Component {
 public:
  std::function<void()> ClickCallback;
  void OnClick() { engine::Fire(ClickCallback); }

  DESCRIBE(ClickDispatcher, (Component), OnClick)
};

}  // namespace framework
