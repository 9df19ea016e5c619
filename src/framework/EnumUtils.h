#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/Describe.h"

// Finds the values of enumerations that DESCRIBE_ENUM names.
namespace framework::EnumUtils {

bool EqualsIgnoringCase(std::string_view a, std::string_view b);

// The first value of that name, whatever its case.
template <class Enum>
std::optional<Enum> TryGetValueByLowerCaseString(std::string_view name) {
  for (const auto& named : NamedValues(Enum()))
    if (EqualsIgnoringCase(named.name, name)) return named.value;
  return {};
}

template <class Enum>
Enum GetValueByLowerCaseString(std::string_view name, Enum fallback) {
  return TryGetValueByLowerCaseString<Enum>(name).value_or(fallback);
}

// Ascending; negative ones come last.
template <class Enum>
std::vector<Enum> GetValues() {
  std::vector<Enum> values;
  for (const auto& named : NamedValues(Enum())) values.push_back(named.value);
  std::ranges::stable_sort(values, {}, [](Enum value) { return uint64_t(int64_t(value)); });
  return values;
}

}  // namespace framework::EnumUtils
