#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "framework/json/Json.h"
#include "framework/values/Errors.h"

namespace app {

// Refuses a reply without what makes no sense to be missing.
inline void RequireMembers(const framework::JsonObject& data, std::initializer_list<std::string_view> keys) {
  for (const auto key : keys)
    if (!data.ContainsNonNullValue(key))
      throw framework::KeyNotFoundError("Field not found: " + std::string(key));
}

}  // namespace app
