#pragma once

#include "lobby/tutorial/TutorialSteps.h"

namespace events::garden {

// Explains one thing of the garden. The server goes on to the next step once the player has done what this
// one asks for; the last one only wants to be read.
class PlantsTutorialStep : public lobby::TutorialElementBasedOnObjects {
 public:
  bool IsReady() const override;
  bool CanStartTutorial() const override;
  void FinishStep();

  int stepNumber = 1;
  DESCRIBE(PlantsTutorialStep, (TutorialElementBasedOnObjects), stepNumber, FinishStep)
};

}  // namespace events::garden
