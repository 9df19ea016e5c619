/*
 * Reads and writes typed values in a flat map of texts that is owned elsewhere and must outlive
 * its views. Access by name first joins prefix and name to a full key; reads look it up and
 * convert the text, while writes must pass the checks of KeyToWrite before they touch the map. A
 * child is one more view of the same map with a longer prefix, so making one copies no values.
 */
#include "InfoStorage.h"

namespace framework {

InfoStorage::InfoStorage(const Data* readable, Data* writable, std::string prefix, bool readOnly)
    : _data(readable), _writable(writable), _prefix(std::move(prefix)), _readOnly(readOnly) {}
InfoStorage::InfoStorage(const Data* data, std::string prefix)
    : InfoStorage(data, nullptr, std::move(prefix), true) {}
InfoStorage::InfoStorage(Data* data, std::string prefix, bool readOnly)
    : InfoStorage(data, data, std::move(prefix), readOnly) {
  // A null map is accepted for a read-only view, which then behaves like an empty one.
  if (!data && !readOnly)
    throw ArgumentError("InfoStorage created read write but container is null.", "readOnly");
}

std::string InfoStorage::FullKey(std::string_view name) const {
  // An empty name below "a" would otherwise give the key "a.", which belongs to no value.
  if (name.empty()) throw ArgumentNullError("name");
  return _prefix.empty() ? std::string(name) : _prefix + "." + std::string(name);
}

// The name is checked before the state, so an empty one is reported even on a read-only view.
// _writable needs its own check because SetReadOnly(false) can lift the flag on a view of a const
// map.
std::string InfoStorage::KeyToWrite(std::string_view name) const {
  std::string key = FullKey(name);
  if (_readOnly) throw InvalidOperationError("InfoStorage is read only.");
  if (!_data) throw InvalidOperationError("InfoStorage container is null.");
  if (!_writable) throw InvalidOperationError("InfoStorage container is read only.");
  return key;
}

std::optional<std::string> InfoStorage::TryGetValue(std::string_view name) const {
  const std::string key = FullKey(name);
  if (!_data) return {};
  const auto found = _data->find(key);
  return found == _data->end() ? std::nullopt : std::optional(found->second);
}

// The fallback stands in for a missing key only; a text that can't be converted throws out of
// read.
template <class T, class Read>
T InfoStorage::Get(std::string_view name, T fallback, const Read& read) const {
  const auto text = TryGetValue(name);
  return text ? read(*text) : std::move(fallback);
}

std::string InfoStorage::GetString(std::string_view name, std::string fallback) const {
  return TryGetValue(name).value_or(std::move(fallback));
}
int32_t InfoStorage::GetInt32(std::string_view name, int32_t fallback) const {
  return Get(name, fallback, StringConverter::ToInt32);
}
int64_t InfoStorage::GetInt64(std::string_view name, int64_t fallback) const {
  return Get(name, fallback, [](const std::string& text) {
    int64_t number = 0;
    if (StringConverter::TryToInt64(text, number)) return number;
    // Older files hold long numbers in their short form, such as 1.5E+10.
    const double real = StringConverter::ToDouble(text);
    // The upper bound is excluded because 2^63 is a double but no int64_t, and the cast below
    // would be undefined for it.
    if (real < -0x1p63 || real >= 0x1p63) throw OverflowError("Value was too large or too small: " + text);
    return int64_t(real);
  });
}
float InfoStorage::GetFloat(std::string_view name, float fallback) const {
  return Get(name, fallback, StringConverter::ToFloat);
}
double InfoStorage::GetDouble(std::string_view name, double fallback) const {
  return Get(name, fallback, StringConverter::ToDouble);
}
engine::Vector2 InfoStorage::GetVector2(std::string_view name, engine::Vector2 fallback) const {
  return Get(name, fallback, StringConverter::ToVector2);
}
engine::Vector3 InfoStorage::GetVector3(std::string_view name, engine::Vector3 fallback) const {
  return Get(name, fallback, StringConverter::ToVector3);
}
DateTime InfoStorage::GetDateTime(std::string_view name, DateTime fallback) const {
  return Get(name, fallback, StringConverter::ToDateTime);
}
TimeSpan InfoStorage::GetTimeSpan(std::string_view name, TimeSpan fallback) const {
  return Get(name, fallback, StringConverter::ToTimeSpan);
}
bool InfoStorage::GetBoolean(std::string_view name, bool fallback) const {
  return Get(name, fallback, StringConverter::ToBoolean);
}
Guid InfoStorage::GetGuid(std::string_view name, Guid fallback) const {
  return Get(name, fallback, StringConverter::ToGuid);
}

void InfoStorage::SetText(std::string_view name, std::string text) {
  const std::string key = KeyToWrite(name);
  (*_writable)[key] = std::move(text);
}

void InfoStorage::SetValue(std::string_view name, const std::optional<std::string>& text) {
  if (text)
    SetText(name, *text);
  else
    Remove(name);
}

// Erases this one key. Removing the marker "a" leaves "a.x" in the map, though GetChild no longer
// finds the child.
bool InfoStorage::Remove(std::string_view name) {
  const std::string key = KeyToWrite(name);
  return _writable->erase(key) != 0;
}

std::optional<InfoStorage> InfoStorage::GetChild(std::string_view name, bool readOnly) const {
  // Called for its checks alone: asking for a writable child of a view that can't be written
  // throws, even if there is no such child.
  if (!readOnly) KeyToWrite(name);
  // The marker is read as a flag, so an ordinary value such as "5" under this name throws a
  // FormatError.
  if (!GetBoolean(name)) return {};
  return InfoStorage(_data, _writable, FullKey(name), readOnly);
}

InfoStorage InfoStorage::CreateChild(std::string_view name) {
  if (auto child = GetChild(name)) return *child;
  // GetChild has thrown for a text that is no flag, so a value still found here is a false flag,
  // which must not be overwritten.
  if (Contains(name)) throw InvalidOperationError("Child '" + std::string(name) + "' already exists.");
  SetText(name, StringConverter::ToString(true));
  return *GetChild(name);
}

std::vector<std::string> InfoStorage::GetKeys() const {
  std::vector<std::string> keys;
  if (!_data) return keys;
  // The point keeps out the node's own marker "a" and neighbours such as "ab.x".
  const std::string start = _prefix.empty() ? "" : _prefix + ".";
  // The map is sorted, so the keys with this start form one run beginning at lower_bound.
  for (auto entry = _data->lower_bound(start); entry != _data->end() && entry->first.starts_with(start);
       ++entry)
    keys.push_back(entry->first.substr(start.size()));
  return keys;
}

// Entries already below an existing child stay unless the map has the same key.
void InfoStorageExtension::Store(const InfoStorage::Data& map, std::string_view name, InfoStorage& storage) {
  InfoStorage child = storage.CreateChild(name);
  for (const auto& [key, value] : map) child.SetValue(key, value);
}

void InfoStorageExtension::Restore(InfoStorage::Data& map, std::string_view name,
                                   const InfoStorage& storage) {
  // Cleared before the lookup, so a missing child leaves an empty map.
  map.clear();
  const auto child = storage.GetChild(name, true);
  if (!child) return;
  for (const std::string& key : child->GetKeys()) map[key] = child->GetString(key);
}

}  // namespace framework
