#pragma once

#include "engine/Component.h"

namespace lobby {

// A step of a tutorial that points to something on the screen.
class TutorialElement : public engine::Component {
 public:
  virtual bool IsReady() const = 0;  // it knows whether it can start
  virtual bool CanStartTutorial() const = 0;
  virtual bool InProgress() const = 0;
  virtual void StartTutorial() = 0;
  virtual void StopTutorial() = 0;
  DESCRIBE(TutorialElement, (Component))
};

}  // namespace lobby
