/*
 * Each component does its job on creation and then destroys itself, not its owner. Empty entries
 * in the list are skipped.
 */
#include "GameObjectActivator.h"

#include "EngineExtensions.h"

namespace framework {

REGISTER(GameObjectActivator)
REGISTER(NotDestroyed)

void GameObjectActivator::OnCreate() {
  for (const auto& object : objectsToActivate)
    if (object) object->SetActive(true);
  Destroy();
}

void NotDestroyed::OnCreate() {
  EngineExtensions::DontDestroyOnLoad(Owner());
  Destroy();
}

}  // namespace framework
