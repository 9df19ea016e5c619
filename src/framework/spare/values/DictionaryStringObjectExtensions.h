#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "framework/json/Json.h"

// Reads members whose kind the sender doesn't keep to, as social networks do: texts for numbers and numbers
// for texts. Nothing is given for an absent one, null, an object or an array; a text that should be a number
// and isn't is an error.
namespace framework::DictionaryStringObjectExtensions {

std::optional<std::string> TryGetStringValue(const JsonObject& map, std::string_view key);
std::optional<int64_t> TryGetLongValue(const JsonObject& map, std::string_view key);
std::optional<int32_t> TryGetIntValue(const JsonObject& map, std::string_view key);

std::string GetStringValue(const JsonObject& map, std::string_view key, std::string fallback = "");
int64_t GetLongValue(const JsonObject& map, std::string_view key, int64_t fallback = 0);
int32_t GetIntValue(const JsonObject& map, std::string_view key, int32_t fallback = 0);

}  // namespace framework::DictionaryStringObjectExtensions
