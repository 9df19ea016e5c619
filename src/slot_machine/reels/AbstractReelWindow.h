#pragma once

#include "IReelWindow.h"
#include "engine/Component.h"

namespace slot_machine {

// Base of reel windows that a theme builds itself.
class AbstractReelWindow : public engine::Component, public IReelWindow {
 public:
  engine::SceneObject& GameObject() const override { return Owner(); }
  DESCRIBE(AbstractReelWindow, (Component))
};

}  // namespace slot_machine
