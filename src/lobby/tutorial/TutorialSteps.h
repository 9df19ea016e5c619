#pragma once

#include "TutorialElement.h"
#include "framework/scene/ActivateGoController.h"

namespace lobby {

// A step that shows some objects and hides others while it runs. All are as before when it stops.
class TutorialElementBasedOnObjects : public TutorialElement {
 public:
  void StartTutorial() override;
  void StopTutorial() override;

  std::vector<engine::Ref<engine::SceneObject>> objectsToEnable, objectsToDisable;
  void OnStart() override { InitIfNeeded(); }
  DESCRIBE(TutorialElementBasedOnObjects, (TutorialElement), objectsToEnable, objectsToDisable)

 protected:
  void InitIfNeeded();  // remembers how the objects were, once

 private:
  std::vector<framework::GameObjectActiveState> _objectStates;
};

// Several steps, of which the first that can start does.
class TutorialController : public TutorialElement {
 public:
  bool IsReady() const override;
  bool CanStartTutorial() const override;
  bool InProgress() const override;
  void StartTutorial() override;
  void StopTutorial() override;

  std::vector<engine::Ref<TutorialElement>> elements;  // in their order
  DESCRIBE(TutorialController, (TutorialElement), elements)

 private:
  engine::Ref<TutorialElement> _current;  // which it has started
};

}  // namespace lobby
