/*
 * Makes the helper on the persistent object at its first use and returns that one afterwards.
 */
#include "CoroutineHelper.h"

#include "PersistentGameObject.h"

namespace framework {

REGISTER(CoroutineHelper)

CoroutineHelper& CoroutineHelper::Instance() {
  return PersistentGameObject::GetOrAddComponent<CoroutineHelper>();
}

}  // namespace framework
