#pragma once

#include "engine/SceneObject.h"

namespace lobby {

// A step of a tutorial that points to something on the screen. Whoever mustn't disturb one treats it as busy
// while it runs, could start, or doesn't know yet.
class TutorialElement : public engine::Component {
 public:
  virtual bool IsReady() const = 0;  // it knows whether it can start
  virtual bool CanStartTutorial() const = 0;
  virtual bool InProgress() const { return _inProgress; }
  virtual void StartTutorial() { _inProgress = true; }
  virtual void StopTutorial() { _inProgress = false; }
  DESCRIBE(TutorialElement, (Component), StartTutorial, StopTutorial)

 private:
  bool _inProgress = false;
};

}  // namespace lobby
