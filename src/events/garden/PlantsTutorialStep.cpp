/*
 * Offers a tutorial step while the garden runs and its state names this step's number, and tells
 * the server when it is finished.
 */
#include "PlantsTutorialStep.h"

#include "PlantsPresenter.h"

namespace events::garden {

REGISTER(PlantsTutorialStep)

bool PlantsTutorialStep::IsReady() const { return TheEvent().IsInitialized(); }

bool PlantsTutorialStep::CanStartTutorial() const {
  return TheEvent().Running() && TheEvent().Now().tutorStep == stepNumber;
}

void PlantsTutorialStep::FinishStep() {
  StopTutorial();
  TheEvent().Do("trackTutor", {}, nullptr);
}

}  // namespace events::garden
