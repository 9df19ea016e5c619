#pragma once

#include <string>
#include <string_view>

#include "engine/Describe.h"

namespace framework {

enum class WWWErrorType {
  Undefined = 0,
  SQLSTATE = 1,
  InvalidRequest = 2,
  BadInternet = 3,
  HostNotFound = 4,
  BadBundle = 5
};
DESCRIBE_ENUM(WWWErrorType, Undefined, SQLSTATE, InvalidRequest, BadInternet, HostNotFound, BadBundle)

// Finds out from an error's text what went wrong on the way to the server.
class WWWErrorByResponce {
 public:
  // The first kind, in the order of registration, that has a trigger within the text.
  static WWWErrorType GetWWWErrorType(std::string_view error);
  // What the player may read; the error itself when its kind has no text.
  static std::string GetWWWErrorCommonText(std::string_view error);
  static void RegisterTrigger(WWWErrorType type, std::string_view trigger);
};

}  // namespace framework
