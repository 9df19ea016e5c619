#include "PlantsTutorialStep.h"

#include "PlantsPresenter.h"

namespace events::garden {

REGISTER(PlantsTutorialStep)

bool PlantsTutorialStep::IsReady() const { return TheGarden().IsInitialized(); }

bool PlantsTutorialStep::CanStartTutorial() const {
  return TheGarden().Running() && TheGarden().Now().tutorStep == stepNumber;
}

void PlantsTutorialStep::FinishStep() {
  StopTutorial();
  TheGarden().Do("trackTutor", {}, nullptr);
}

}  // namespace events::garden
