#pragma once

#include <ranges>

#include "framework/json/Json.h"
#include "framework/values/Errors.h"

namespace framework::JsonArrayExtension {

// What the selector makes of each item, when it is reached.
template <class Selector>
auto Select(JsonArray array, Selector selector) {
  return std::views::iota(0, array.Count()) |
         std::views::transform([=](int index) { return selector(array.GetAt(index)); });
}

// Items of one kind: bool, int64_t, double, std::string, JsonObject or JsonArray. Nothing is converted.
template <class T>
T CastItem(const Json& item) {
  std::optional<T> value;
  if constexpr (std::same_as<T, bool>)
    value = item.AsBoolean();
  else if constexpr (std::same_as<T, int64_t>)
    value = item.AsInteger();
  else if constexpr (std::same_as<T, double>)
    value = item.AsReal();
  else if constexpr (std::same_as<T, std::string>)
    value = item.AsText();
  else if constexpr (std::same_as<T, JsonObject>)
    value = JsonObject::FromObject(item);
  else
    value = JsonArray::FromObject(item);
  if (!value) throw CastError("Can't cast from " + std::string(item.TypeName()));
  return *value;
}
template <class T>
auto Cast(JsonArray array) {
  return Select(std::move(array), CastItem<T>);
}

}  // namespace framework::JsonArrayExtension
