/*
 * A flag is set if it is among the world's own flags or those of the user's profile. Without a
 * user the own ones still count.
 */
#include "ABTesting.h"

#include <algorithm>

#include "UserServices.h"
#include "app/services/ServiceProvider.h"
#include "engine/World.h"

namespace app {

static const engine::PerWorld<std::vector<std::string>> ownFlags;

bool ABTesting::IsFlagSet(std::string_view flag) {
  if (std::ranges::count(*ownFlags, flag) > 0) return true;
  const auto* user = ServiceProvider::userServices.Find();
  return user && user->UserData() && std::ranges::count(user->UserData()->flagsForABTesting, flag) > 0;
}

// Replaces the whole list, so flags set before are gone unless given again.
void ABTesting::SetFlags(std::vector<std::string> flags) { *ownFlags = std::move(flags); }

}  // namespace app
