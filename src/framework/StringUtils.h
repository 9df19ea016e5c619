/*
 * Small text helpers: a check for a missing value, by which "00" still counts as present, and
 * joining items that fmt can format.
 */
#pragma once

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <string>
#include <string_view>

namespace framework::StringUtils {

inline bool IsEmptyOrZero(std::string_view text) { return text.empty() || text == "0"; }

template <class Items>
std::string Join(const Items& items, std::string_view separator) {
  return fmt::to_string(fmt::join(items, separator));
}

}  // namespace framework::StringUtils
