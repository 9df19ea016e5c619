/*
 * Adds a copy of the template to the owner on start, unless the template is unset or already
 * belongs to a scene; then it logs an error and adds nothing.
 */
#include "InstantiatePrefabAsChild.h"

#include "framework/log/Log.h"
#include "framework/scene/GameObjectUtils.h"

namespace framework {

REGISTER(InstantiatePrefabAsChild)

void InstantiatePrefabAsChild::OnStart() {
  if (!prefabricatedGameObject) return Log::Error("Prefab not set.");
  if (prefabricatedGameObject->Scene()) return Log::Error("Object is not a prefab.");
  GameObjectUtils::AddChild(Owner(), *prefabricatedGameObject, resetTransform, overrideLayer);
}

}  // namespace framework
