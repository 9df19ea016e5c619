/*
 * Keeps functions that make switchers and, when the project changes, runs through them in the
 * order of registration. A switcher lives for one call only, so it can't carry state from one
 * change to the next.
 */
#include "ProjectTypeSwitcher.h"

#include <vector>

#include "framework/values/Errors.h"

namespace app {

// Filled before main() and only read afterwards.
static std::vector<std::unique_ptr<ProjectTypeSwitcher> (*)()>& Switchers() {
  static std::vector<std::unique_ptr<ProjectTypeSwitcher> (*)()> switchers;
  return switchers;
}

bool ProjectTypeSwitcher::Register(Make make) {
  Switchers().push_back(make);
  // The result lets a static constant be initialized with the call, which is what makes it run
  // before main().
  return true;
}

void ProjectTypeSwitcher::SwitchProjectType(ProjectType projectType) {
  for (const Make make : Switchers()) {
    const auto switcher = make();
    switch (projectType) {
      case ProjectType::VelmoraSlots:
        switcher->SwitchToVelmoraSlots();
        break;
      case ProjectType::CobbletonSlots:
        switcher->SwitchToCobbletonSlots();
        break;
      case ProjectType::DuskwaterSlots:
        switcher->SwitchToDuskwaterSlots();
        break;
      // Undefined ends up here at the first switcher, before any has been called.
      default:
        throw framework::OutOfRangeError("There is no such project", "projectType");
    }
  }
}

}  // namespace app
