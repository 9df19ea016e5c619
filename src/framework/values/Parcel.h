/*
 * Keeps named values in one map for each type, nested parcels among them. As the maps are
 * separate, one name can stand in several of them, and a getter searches just the map of its own
 * type. The Put methods overwrite an earlier value, the Add methods throw instead.
 */
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "DictionaryExtensions.h"
#include "Errors.h"

namespace framework {

// Named values by their type: the parameters of an analytics event. A copy shares nothing with its source.
class Parcel {
 public:
  template <class T>
  using Values = std::map<std::string, T, std::less<>>;

  Values<std::string> strings;
  Values<int64_t> integers;
  Values<double> reals;
  Values<Parcel> bundles;

  // The maps hold their values directly, nested parcels included, so the plain copy is already a
  // deep one.
  Parcel Clone() const { return *this; }

  void PutString(std::string name, std::string value) { strings[std::move(name)] = std::move(value); }
  void PutInteger(std::string name, int64_t value) { integers[std::move(name)] = value; }
  void PutReal(std::string name, double value) { reals[std::move(name)] = value; }

  // An error when the name is taken.
  void AddString(std::string name, std::string value) { Add(strings, std::move(name), std::move(value)); }
  void AddInteger(std::string name, int64_t value) { Add(integers, std::move(name), value); }
  void AddReal(std::string name, double value) { Add(reals, std::move(name), value); }

  std::string GetString(std::string_view name, std::string fallback = "") const {
    return DictionaryExtensions::GetValue(strings, name, std::move(fallback));
  }
  int64_t GetInt64(std::string_view name, int64_t fallback = 0) const {
    return DictionaryExtensions::GetValue(integers, name, fallback);
  }
  double GetReal(std::string_view name, double fallback = 0) const {
    return DictionaryExtensions::GetValue(reals, name, fallback);
  }

  // Compares the maps one by one, and so descends into nested parcels.
  bool operator==(const Parcel&) const = default;

 private:
  template <class T>
  static void Add(Values<T>& values, std::string name, T value) {
    // The name is passed as a copy because the message still needs it; a taken name keeps its
    // earlier value.
    if (!values.try_emplace(name, std::move(value)).second)
      throw ArgumentError("An item with the same key has already been added: " + name);
  }
};

using IParcel = Parcel;

}  // namespace framework
