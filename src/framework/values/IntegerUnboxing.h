#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "framework/json/Json.h"

// Reads a number, flag or text out of a plain value of any kind; a number may stand in a text. What doesn't
// fit is a CastError, an integer beyond 32 bits where these are asked for an OverflowError.
namespace framework::IntegerUnboxing {

std::optional<int32_t> TryToInt32(const Json& value);  // nothing for what is no integer
std::optional<int64_t> TryToInt64(const Json& value);
int32_t ToInt32(const Json& value);
int64_t ToInt64(const Json& value);
double ToDouble(const Json& value);
float ToFloat(const Json& value);
bool ToBoolean(const Json& value);  // also from "true", "yes", "no" and the like
std::string ToString(const Json& value);

}  // namespace framework::IntegerUnboxing
