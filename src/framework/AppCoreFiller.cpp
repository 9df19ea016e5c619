/*
 * Collects registrar factories and later runs each one against the container. The list is a
 * function-local static, so it exists for the first Add, whichever file is initialised first.
 */
#include "AppCoreFiller.h"

namespace framework {

// Filled before main() and only read afterwards.
static std::vector<AppCoreFiller::MakeRegistrar>& Registrars() {
  static std::vector<AppCoreFiller::MakeRegistrar> registrars;
  return registrars;
}

bool AppCoreFiller::Add(MakeRegistrar make) {
  Registrars().push_back(make);
  return true;
}

App& AppCoreFiller::RegisterAllServicesFromDomain(App& app) {
  for (const MakeRegistrar make : Registrars()) make()->RegisterServices(app);
  return app;
}

}  // namespace framework
