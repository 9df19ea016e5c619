/*
 * Tells from the system's version whether the player must be asked, and counts refusals in the
 * preferences to know when to stop asking.
 */
#include "NotificationToken.h"

#include <algorithm>
#include <cstdlib>

#include "IDeviceNotifications.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"

namespace notifications {

using namespace engine;

static constexpr auto CANCEL_COUNT_KEY = "nPermCancellCount";

// The first number in "Android OS 13 / API-33".
static int SystemVersion() {
  const std::string& system = Device::Facts().system;
  const size_t digit = std::min(system.find_first_of("0123456789"), system.size());
  // From "13 / API-33" atoi reads 13 and stops at the blank. Without a digit it starts at the
  // closing zero and gives 0, which needs no permission.
  return std::atoi(system.c_str() + digit);
}

bool NotificationToken::NeedsPermission() {
  constexpr int firstToAsk = 13;
  return Device::Facts().platform == Platform::Android && SystemVersion() >= firstToAsk;
}

bool NotificationToken::CheckPermission() { return IDeviceNotifications::Current().CheckPermission(); }

bool NotificationToken::CanAsk() {
  constexpr int patience = 2;
  // Counts of 0 and 1 allow another question, 2 doesn't.
  return NeedsPermission() && Preferences::GetInteger(CANCEL_COUNT_KEY) < patience;
}

Task<> NotificationToken::AskForPermissions() {
  if (co_await IDeviceNotifications::Current().AskForPermissions()) co_return;
  Preferences::SetInteger(CANCEL_COUNT_KEY, Preferences::GetInteger(CANCEL_COUNT_KEY) + 1);
}

}  // namespace notifications
