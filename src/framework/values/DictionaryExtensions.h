/*
 * Small helpers for maps: reading with a fallback, keeping calculated values, adding without
 * overwriting, and joining two functions into one look-up.
 */
#pragma once

#include <optional>
#include <utility>

#include "Errors.h"

namespace framework::DictionaryExtensions {

// Gives a copy, so changing the result doesn't change the map, and a missing key isn't added.
template <class Map, class Key>
typename Map::mapped_type GetValue(const Map& map, const Key& key, typename Map::mapped_type fallback = {}) {
  const auto found = map.find(key);
  return found == map.end() ? std::move(fallback) : found->second;
}

// Calculates a missing value once, and keeps it.
template <class Map, class Calculate>
typename Map::mapped_type& GetCachedValue(Map& map, const typename Map::key_type& key,
                                          const Calculate& calculate) {
  if (const auto found = map.find(key); found != map.end()) return found->second;
  // The right side runs first, so if calculate throws, no empty entry stays behind.
  return map[key] = calculate();
}

template <class Map>
void Add(Map& map, const typename Map::key_type& key, typename Map::mapped_type values) {
  // When the key is there already, its old value stays untouched.
  if (!map.try_emplace(key, std::move(values)).second)
    throw ArgumentError("An item with the same key has already been added");
}

}  // namespace framework::DictionaryExtensions

namespace framework::TryGetValueHelper {

// A look-up made of a getter and a test of presence.
template <class GetValue, class HasValue>
auto MakeTryGetValue(GetValue getValue, HasValue hasValue) {
  // Both functions are copied into the result, and getValue runs just for keys that hasValue
  // accepts.
  return [=](const auto& key) { return hasValue(key) ? std::optional(getValue(key)) : std::nullopt; };
}

}  // namespace framework::TryGetValueHelper
