/*
 * Finds the setting that names the project and offers its value as a service. Load throws when the
 * asset is missing, so its callers always get a holder.
 */
#include "ProjectType.h"

#include "ServiceInitializer.h"
#include "engine/World.h"
#include "engine/content/Settings.h"

namespace app {

REGISTER_SETTINGS(ProjectTypeHolder)

ProjectTypeHolder& ProjectTypeHolder::Load() {
  const auto holder = engine::World::Current().assets.Find<ProjectTypeHolder>("ProjectTypeHolder");
  if (!holder) throw framework::InvalidOperationError("Cant load project type holder");
  return *holder;
}

// The service holds a copy of the value, so a later change in the holder shows only once the
// service is made again.
static const ServiceInitializer projectTypeInitializer(ServiceProvider::projectType, Needs(),
                                                       [] { return ProjectTypeHolder::Load().projectType; });

}  // namespace app
