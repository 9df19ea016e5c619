#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/Describe.h"

// Finds the values of enumerations that DESCRIBE_ENUM names. An enumeration's values may also have
// descriptions, beside it:
//
//   constexpr std::span<const engine::NamedValue<Color>> Descriptions(Color) { ... }
namespace framework::EnumUtils {

bool EqualsIgnoringCase(std::string_view a, std::string_view b);
[[noreturn]] void RefuseLowerCases(const std::type_info& type, std::string_view name,
                                   std::string_view earlier);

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

template <class Enum>
std::string_view GetDescription(Enum value) {
  if constexpr (requires { Descriptions(value); })
    for (const auto& described : Descriptions(value))
      if (described.value == value) return described.name;
  return {};
}
// The first value so described, or so named if it has no description; the zero value when there is none.
template <class Enum>
Enum GetValueFromDescription(std::string_view description) {
  for (const auto& named : NamedValues(Enum())) {
    const std::string_view own = GetDescription(named.value);
    if (description == (own.empty() ? named.name : own)) return named.value;
  }
  return {};
}

// Ascending; negative ones come last.
template <class Enum>
std::vector<Enum> GetValues() {
  std::vector<Enum> values;
  for (const auto& named : NamedValues(Enum())) values.push_back(named.value);
  std::ranges::stable_sort(values, {}, [](Enum value) { return uint64_t(int64_t(value)); });
  return values;
}

// Reading names in any case needs names that differ in more than that.
template <class Enum>
void CheckEnumForLowerCases() {
  const auto values = NamedValues(Enum());
  for (size_t i = 0; i < values.size(); ++i)
    for (size_t earlier = 0; earlier < i; ++earlier)
      if (EqualsIgnoringCase(values[i].name, values[earlier].name))
        RefuseLowerCases(typeid(Enum), values[i].name, values[earlier].name);
}

}  // namespace framework::EnumUtils
