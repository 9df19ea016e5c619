/*
 * Holds the player's id and secret as a pair, neither of them ever empty.
 */
#include "UserInfo.h"

#include "framework/values/Errors.h"

namespace app {

static void RequireText(std::string_view value, const std::string& parameter) {
  if (value.empty()) throw framework::ArgumentError("Value cannot be null or empty.", parameter);
}

UserInfo::UserInfo(std::string_view uid, std::string_view token) : _userId(uid), _token(token) {
  RequireText(uid, "uid");
  RequireText(token, "token");
}

void UserInfo::SetupNewCredentials(std::string_view newUid, std::string_view newToken) {
  // All checks come before the first assignment, so a refused change leaves the old pair whole,
  // not a new id with an old token.
  if (newUid == _userId) throw framework::ArgumentError("Setting up same user as before", "newUid");
  RequireText(newUid, "newUid");
  RequireText(newToken, "newToken");
  _userId = newUid;
  _token = newToken;
}

}  // namespace app
