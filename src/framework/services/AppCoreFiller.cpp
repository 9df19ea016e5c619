/*
 * Keeps one process-wide list of registrar functions and runs them on an app in the order they
 * were added.
 */
#include "AppCoreFiller.h"

namespace framework {

// Filled before main() and only read afterwards.
static std::vector<std::function<void(App&)>>& Registrars() {
  // Built on first use, so static initializers of other files can add to it.
  static std::vector<std::function<void(App&)>> registrars;
  return registrars;
}

bool AppCoreFiller::Add(std::function<void(App&)> registerServices) {
  Registrars().push_back(std::move(registerServices));
  return true;
}

App& AppCoreFiller::RegisterAllServicesFromDomain(App& app) {
  for (const auto& registerServices : Registrars()) registerServices(app);
  return app;
}

}  // namespace framework
