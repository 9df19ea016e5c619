/*
 * Registers an AbsentService, which needs nothing, under each of two names that has no initializer
 * yet. It must therefore run after the real services are registered.
 */
#include "AbsentServices.h"

#include "ServiceInitializer.h"

namespace app {

void AddAbsentServices(framework::App& services) {
  using Instance = std::shared_ptr<engine::Object>;
  const std::function<Instance()> make = [] { return std::make_shared<framework::AbsentService>(); };
  for (const std::string name : {"socialNetworkManager", "purchases"})
    if (!services.HasInitializer(name)) ServiceInitializer::AddTo(services, name, {}, make);
}

}  // namespace app
