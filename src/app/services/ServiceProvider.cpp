/*
 * Starts, resets and switches the services by way of AppMicroServices.
 */
#include "ServiceProvider.h"

#include "ProjectTypeSwitcher.h"

namespace app {

engine::Until ServiceProvider::InitAndWaitForInitialization() {
  Initialize();
  return WaitForInitialization();
}

void ServiceProvider::Reset() {
  AppMicroServices::Reset();
  AppMicroServices::Initialize();
}

void ServiceProvider::SwitchProjectType(ProjectType target) {
  // The holder changes first, so that a projectType service made after the cleanup reads the new
  // target.
  ProjectTypeHolder::Load().projectType = target;
  ProjectTypeSwitcher::SwitchProjectType(target);
  AppMicroServices::CleanupService(projectType.Name());
}

}  // namespace app
