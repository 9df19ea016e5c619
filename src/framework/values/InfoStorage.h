#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "StringConverter.h"

namespace framework {

// Typed values in a flat map of texts, whose keys form a tree: the value "v" of the child "a" stands under
// "a.v", and "a" itself is marked with "True". All views of one map see each other's changes.
class InfoStorage {
 public:
  using Data = std::map<std::string, std::string, std::less<>>;

  explicit InfoStorage(Data* data, std::string prefix = "", bool readOnly = false);
  // Can only be read.
  explicit InfoStorage(const Data* data, std::string prefix = "");

  bool IsReadOnly() const { return _readOnly; }
  void SetReadOnly(bool readOnly) { _readOnly = readOnly; }

  bool Contains(std::string_view name) const { return TryGetValue(name).has_value(); }
  std::optional<std::string> TryGetValue(std::string_view name) const;
  std::string GetString(std::string_view name, std::string fallback = "") const;
  int32_t GetInt32(std::string_view name, int32_t fallback = 0) const;
  int64_t GetInt64(std::string_view name, int64_t fallback = 0) const;
  float GetFloat(std::string_view name, float fallback = 0) const;
  double GetDouble(std::string_view name, double fallback = 0) const;
  engine::Vector2 GetVector2(std::string_view name, engine::Vector2 fallback = {}) const;
  engine::Vector3 GetVector3(std::string_view name, engine::Vector3 fallback = {}) const;
  DateTime GetDateTime(std::string_view name, DateTime fallback = {}) const;
  TimeSpan GetTimeSpan(std::string_view name, TimeSpan fallback = {}) const;
  bool GetBoolean(std::string_view name, bool fallback = false) const;
  Guid GetGuid(std::string_view name, Guid fallback = {}) const;

  // Numbers, flags, times, vectors and identifiers are kept as StringConverter writes them.
  template <class T>
  void SetValue(std::string_view name, const T& value) {
    if constexpr (std::convertible_to<T, std::string_view>)
      SetText(name, std::string(value));
    else
      SetText(name, StringConverter::ToString(value));
  }
  // A missing text removes the value.
  void SetValue(std::string_view name, const std::optional<std::string>& text);
  bool Remove(std::string_view name);

  std::optional<InfoStorage> GetChild(std::string_view name, bool readOnly = false) const;
  InfoStorage CreateChild(std::string_view name);  // or the one that is there
  // The names below this node, those of its children with their own names in front.
  std::vector<std::string> GetKeys() const;

 private:
  InfoStorage(const Data* readable, Data* writable, std::string prefix, bool readOnly);
  std::string FullKey(std::string_view name) const;
  std::string KeyToWrite(std::string_view name) const;
  void SetText(std::string_view name, std::string text);
  template <class T, class Read>
  T Get(std::string_view name, T fallback, const Read& read) const;

  const Data* _data;
  Data* _writable;  // the same map, unless the storage can only be read
  std::string _prefix;
  bool _readOnly;
};

// A record that stores itself.
class IInfo {
 public:
  virtual ~IInfo() = default;
  virtual void Store(InfoStorage& storage) const = 0;
  virtual void Restore(const InfoStorage& storage) = 0;
};

namespace InfoStorageExtension {

// Leaves out a value that Restore would read anyway; an earlier value stays.
template <class T>
void SetNotDefaultValue(InfoStorage& storage, std::string_view name, const T& value) {
  if (value != T()) storage.SetValue(name, value);
}

void Store(const InfoStorage::Data& map, std::string_view name, InfoStorage& storage);
void Restore(InfoStorage::Data& map, std::string_view name, const InfoStorage& storage);

template <class Info>
void Store(const std::vector<Info>& infos, std::string_view name, InfoStorage& storage) {
  InfoStorage list = storage.CreateChild(name);
  SetNotDefaultValue(list, "Count", int32_t(infos.size()));
  for (size_t i = 0; i < infos.size(); ++i) {
    InfoStorage child = list.CreateChild(std::to_string(i));
    infos[i].Store(child);
  }
}

// Adds the stored records to the others. `make` gives each its start.
template <class Info, class Make>
void Restore(std::vector<Info>& infos, std::string_view name, const InfoStorage& storage, const Make& make) {
  const auto list = storage.GetChild(name, true);
  if (!list) throw ArgumentError("Element '" + std::string(name) + "' not found.", "name");
  for (int32_t i = 0, count = list->GetInt32("Count"); i < count; ++i) {
    const auto child = list->GetChild(std::to_string(i), true);
    if (!child) throw ArgumentError("Element '" + std::to_string(i) + "' not found.", "name");
    Info info = make();
    info.Restore(*child);
    infos.push_back(std::move(info));
  }
}
template <class Info>
void Restore(std::vector<Info>& infos, std::string_view name, const InfoStorage& storage) {
  Restore(infos, name, storage, [] { return Info(); });
}

}  // namespace InfoStorageExtension

}  // namespace framework
