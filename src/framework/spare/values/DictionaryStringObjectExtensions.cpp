/*
 * Reads loosely typed members in layers: the getters with a fallback call the optional ones, and
 * the 32-bit reader narrows what the 64-bit one found. A fallback thus replaces a missing value,
 * while errors of conversion or range still reach the caller.
 */
#include "DictionaryStringObjectExtensions.h"

#include <cmath>

#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework::DictionaryStringObjectExtensions {

std::optional<std::string> TryGetStringValue(const JsonObject& map, std::string_view key) {
  const Json value = map[key];
  if (value.IsNull() || value.AsObject() || value.AsArray()) return {};
  return map.GetString(key);
}

std::optional<int64_t> TryGetLongValue(const JsonObject& map, std::string_view key) {
  const Json value = map[key];
  if (const auto integer = value.AsInteger()) return *integer;
  // True becomes 1 and false 0.
  if (const auto truth = value.AsBoolean()) return *truth;
  if (const auto text = value.AsText()) return StringConverter::ToInt64(*text);
  if (const auto real = value.AsReal()) {
    // Written as a negation so that NaN, which fails any comparison, is refused too. The bound is
    // checked first because llrint has no defined result beyond it; in the default rounding mode
    // 2.5 becomes 2.
    if (!(std::abs(*real) < 0x1p63)) throw OverflowError("Value was too large or too small for 64 bits");
    return std::llrint(*real);
  }
  return {};
}

std::optional<int32_t> TryGetIntValue(const JsonObject& map, std::string_view key) {
  const auto value = TryGetLongValue(map, key);
  if (!value) return {};
  if (!std::in_range<int32_t>(*value)) throw OverflowError("Value was too large or too small for 32 bits");
  return int32_t(*value);
}

std::string GetStringValue(const JsonObject& map, std::string_view key, std::string fallback) {
  return TryGetStringValue(map, key).value_or(std::move(fallback));
}
int64_t GetLongValue(const JsonObject& map, std::string_view key, int64_t fallback) {
  return TryGetLongValue(map, key).value_or(fallback);
}
int32_t GetIntValue(const JsonObject& map, std::string_view key, int32_t fallback) {
  return TryGetIntValue(map, key).value_or(fallback);
}

}  // namespace framework::DictionaryStringObjectExtensions
