#pragma once

#include "app/player/User.h"

namespace debug {

// The player's profile as it is, in the server's words.
inline framework::JsonObject DescribePlayer() {
  auto profile = framework::JsonObject::FromObject(*app::User::UserData());
  profile.SetString("lastActivityAt", "2026-01-01T00:00:00Z");
  profile.SetArray("xExp", {});
  return profile;
}

}  // namespace debug
