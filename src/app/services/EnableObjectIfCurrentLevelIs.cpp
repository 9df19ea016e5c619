/*
 * Switches two groups of objects in opposite ways, by the player's level; empty references are
 * skipped.
 */
#include "EnableObjectIfCurrentLevelIs.h"

#include "ServiceProvider.h"
#include "app/player/UserServices.h"

namespace app {

REGISTER(EnableObjectIfCurrentLevelIs)

void EnableObjectIfCurrentLevelIs::EnableObjects(bool active) {
  for (const auto& object : lockedObjects)
    if (object) object->SetActive(!active);
  for (const auto& object : unlockedObjects)
    if (object) object->SetActive(active);
}

void EnableObjectIfCurrentLevelIs::EnableObjectsFrom(int64_t unlockLevel) {
  const auto* user = ServiceProvider::userServices.Find();
  // With unlockLevel 5, level 5 already unlocks and level 4 doesn't. While the user or the user's
  // data is missing, the locked objects show.
  EnableObjects(user && user->UserData() && user->UserData()->level >= unlockLevel);
}

}  // namespace app
