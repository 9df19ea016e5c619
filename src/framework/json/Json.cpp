/*
 * Implements reading, editing and comparing of JSON values in memory. A Json holds its kind with
 * either a plain value or a counted hold on shared storage, and JsonObject and JsonArray wrap the
 * same kind of hold, so going from one to the other gives a view and not a copy. The object's
 * getters look a member up with Find, which treats null as absent, and leave conversion to
 * IntegerUnboxing and StringConverter. A missing object or array may be kept, passed and tested,
 * but Members and Items throw once it is used. Failed casts are often logged with their content
 * before the error is thrown.
 */
#include "Json.h"

#include <algorithm>
#include <limits>

#include "JsonStorage.h"
#include "JsonText.h"
#include "framework/log/Log.h"
#include "framework/values/DateTime.h"
#include "framework/values/Errors.h"
#include "framework/values/IntegerUnboxing.h"
#include "framework/values/StringConverter.h"

namespace framework {

using detail::JsonCharacters;
using detail::JsonItems;
using detail::JsonMembers;

// --- Json

Json::Json(std::string_view text) : _kind(Kind::Text), _hold(new JsonCharacters(text)) {}

std::optional<bool> Json::AsBoolean() const {
  return _kind == Kind::Boolean ? std::optional(_plain.boolean) : std::nullopt;
}
std::optional<int64_t> Json::AsInteger() const {
  return _kind == Kind::Integer ? std::optional(_plain.integer) : std::nullopt;
}
std::optional<double> Json::AsReal() const {
  return _kind == Kind::Double || _kind == Kind::Float ? std::optional(_plain.real) : std::nullopt;
}
// The view points into the shared characters, so it is good only while some value holds them.
std::optional<std::string_view> Json::AsText() const {
  if (_kind != Kind::Text) return {};
  return static_cast<const JsonCharacters*>(_hold.Get())->text;
}
// The result shares the storage: a member set through it shows in this value too.
JsonObject Json::AsObject() const { return _kind == Kind::Object ? JsonObject(_hold) : nullptr; }
JsonArray Json::AsArray() const { return _kind == Kind::Array ? JsonArray(_hold) : nullptr; }

std::string_view Json::TypeName() const {
  // Indexed by the kind, so the names must stay in the order of Kind. They also appear in the
  // texts of cast errors.
  static constexpr std::string_view names[] = {"Null",   "Boolean", "Int64",      "Double",
                                               "Single", "String",  "JsonObject", "JsonArray"};
  return names[size_t(_kind)];
}

std::string Json::ToString(bool formatted) const {
  std::string text = WriteJson(*this);
  return formatted ? JsonHelper::FormatJsonString(text) : text;
}

// The kinds must match first, so 5 and 5.0 differ, and so do a Double and a Float of the same
// number. After that, accessors of the other kinds give nothing on both sides and compare as
// equal.
bool operator==(const Json& a, const Json& b) {
  return a._kind == b._kind && a.AsBoolean() == b.AsBoolean() && a.AsInteger() == b.AsInteger() &&
         a.AsReal() == b.AsReal() && a.AsText() == b.AsText() && a.AsObject() == b.AsObject() &&
         a.AsArray() == b.AsArray();
}

std::string Json::ToText() const {
  return _kind == Kind::Object || _kind == Kind::Array ? ToString() : IntegerUnboxing::ToString(*this);
}

// --- JsonObject

JsonObject::JsonObject() : _hold(new JsonMembers) {}

// Members go through Set, so when a key is repeated the last value wins.
JsonObject::JsonObject(std::initializer_list<JsonMember> members) : JsonObject() {
  Members().Reserve(members.size());
  for (const auto& [key, value] : members) Set(key, value);
}

JsonObject::JsonObject(std::string_view text) {
  const auto root = Json::Parse(text);
  // Text that can't be read and the text null end in the same error.
  if (!root || root->IsNull()) throw ArgumentNullError("data");
  *this = root->AsObject();
  // Valid JSON of another kind gets here: [1] is reported as a JsonArray.
  if (!*this) throw CastError("Can't cast from " + std::string(root->TypeName()) + " to JsonObject");
}

// Null gives a missing object and no error, so callers have to test the result. An object comes
// back as a view of the same storage.
JsonObject JsonObject::FromObject(const Json& value) {
  if (value.IsNull()) return nullptr;
  if (JsonObject object = value.AsObject()) return object;
  if (value.AsArray()) {
    Log::Trace("InvalidCast:\n{0}", WriteJsonForLog(value));
    throw CastError("Object is list");
  }
  throw CastError("Can't cast from " + std::string(value.TypeName()) + " to JsonObject");
}

// A const view still gives members that can be changed, as only the hold is const. The cast relies
// on a JsonObject never getting a hold on other storage, which is why AsObject checks the kind
// first.
JsonMembers& JsonObject::Members() const {
  if (!*this) throw InvalidOperationError("Missing JSON object used");
  return static_cast<JsonMembers&>(*_hold.Get());
}

// An absent member and one that is null look alike here; Contains tells them apart.
Json JsonObject::operator[](std::string_view key) const {
  const Json* const value = Members().Find(key);
  return value ? *value : Json();
}

// The getters' fallbacks rest on this: a null member counts as absent.
const Json* JsonObject::Find(std::string_view key) const {
  const Json* const value = Members().Find(key);
  return value && !value->IsNull() ? value : nullptr;
}

bool JsonObject::Contains(std::string_view key) const { return Members().Find(key) != nullptr; }
bool JsonObject::ContainsNonNullValue(std::string_view key) const { return Find(key) != nullptr; }
int JsonObject::Count() const { return int(Members().List().size()); }
// Walking a missing object throws, while an empty one just ends at once.
const JsonMember* JsonObject::begin() const { return Members().List().data(); }
const JsonMember* JsonObject::end() const { return begin() + Count(); }

std::vector<std::string> JsonObject::Keys() const {
  std::vector<std::string> keys;
  for (const JsonMember& member : *this) keys.push_back(member.key);
  return keys;
}

std::string JsonObject::GetString(std::string_view key, std::string_view fallback) const {
  const Json* const value = Find(key);
  return value ? value->ToText() : std::string(fallback);
}

// Goes through the text, so the number 5 and the text "5" are read the same way.
int32_t JsonObject::GetInt(std::string_view key, int32_t fallback) const {
  const Json* const value = Find(key);
  return value ? StringConverter::ToInt32(value->ToText()) : fallback;
}

int64_t JsonObject::GetInt64(std::string_view key, int64_t fallback) const {
  const Json* const value = Find(key);
  if (!value) return fallback;
  // The fallback is only for absent or null members. A value that can't be read is an error that
  // names its key.
  if (const auto integer = IntegerUnboxing::TryToInt64(*value)) return *integer;
  Log::Trace("InvalidCast in object:\n{0}", WriteJsonForLog(*this));
  throw CastError("From " + std::string(value->TypeName()) + " to Int64. Key:" + std::string(key));
}

std::optional<int64_t> JsonObject::GetInt64OrNull(std::string_view key) const {
  // The smallest int64 is the mark for nothing, so a member that holds exactly this number reads
  // as nothing too.
  constexpr int64_t none = std::numeric_limits<int64_t>::min();
  const int64_t value = GetInt64(key, none);
  return value == none ? std::nullopt : std::optional(value);
}

double JsonObject::GetDouble(std::string_view key, double fallback) const {
  const Json* const value = Find(key);
  return value ? IntegerUnboxing::ToDouble(*value) : fallback;
}

float JsonObject::GetFloat(std::string_view key, float fallback) const {
  const Json* const value = Find(key);
  return value ? IntegerUnboxing::ToFloat(*value) : fallback;
}

bool JsonObject::GetBoolean(std::string_view key, bool fallback) const {
  const Json* const value = Find(key);
  return value ? IntegerUnboxing::ToBoolean(*value) : fallback;
}

DateTime JsonObject::GetDateTime(std::string_view key, const DateTime& fallback) const {
  const std::string text = GetString(key);
  // An absent member, a null and an empty text all arrive here as empty; other text must be a
  // date.
  return text.empty() ? fallback : StringConverter::ToDateTime(text);
}

JsonObject JsonObject::GetObject(std::string_view key, JsonObject fallback) const {
  const Json* const value = Find(key);
  return value ? FromObject(*value) : std::move(fallback);
}

JsonArray JsonObject::GetArray(std::string_view key) const { return GetArray(key, nullptr); }
JsonArray JsonObject::GetArray(std::string_view key, JsonArray fallback) const {
  const Json* const value = Find(key);
  return value ? JsonArray::FromObject(*value) : std::move(fallback);
}

// An absent key becomes a null value, which leaves both views of the result missing.
ObjectOrArray JsonObject::GetObjectOrArray(std::string_view key) const {
  return ObjectOrArray::GetObjectOrArray((*this)[key]);
}

// The array must not be missing, as Count would throw. If one item fails to convert, the whole
// list is given up.
template <class Item, class Convert>
static std::vector<Item> ConvertAll(const JsonArray& array, Convert convert) {
  std::vector<Item> items;
  items.reserve(size_t(array.Count()));
  for (const Json& item : array) items.push_back(convert(item));
  return items;
}

// The fallback refers to the caller's own copy of the argument, so it can be moved out. It is used
// only when the member is absent or null; an empty array gives an empty list.
template <class Item, class Convert>
std::vector<Item> JsonObject::GetItems(std::string_view key, std::vector<Item>& fallback,
                                       Convert convert) const {
  try {
    const JsonArray array = GetArray(key);
    return array ? ConvertAll<Item>(array, convert) : std::move(fallback);
  } catch (const CastError&) {
    // The cast error itself doesn't know the member, so the key and the object are logged before
    // it goes on unchanged. Other errors pass without this entry.
    Log::Trace("Key: {0} Object: {1}", key, WriteJsonForLog(*this));
    throw;
  }
}

std::vector<int32_t> JsonObject::GetIntArray(std::string_view key, std::vector<int32_t> fallback) const {
  return GetItems(key, fallback, IntegerUnboxing::ToInt32);
}
std::vector<int64_t> JsonObject::GetInt64Array(std::string_view key, std::vector<int64_t> fallback) const {
  return GetItems(key, fallback, IntegerUnboxing::ToInt64);
}
std::vector<float> JsonObject::GetFloatArray(std::string_view key, std::vector<float> fallback) const {
  return GetItems(key, fallback, IntegerUnboxing::ToFloat);
}
std::vector<std::string> JsonObject::GetStringArray(std::string_view key,
                                                    std::vector<std::string> fallback) const {
  return GetItems(key, fallback, IntegerUnboxing::ToString);
}
std::vector<bool> JsonObject::GetBoolArray(std::string_view key, std::vector<bool> fallback) const {
  // Goes by the item's text, unlike GetBoolean, which converts the value directly.
  return GetItems(key, fallback, [](const Json& item) { return StringConverter::ToBoolean(item.ToText()); });
}

// The typed setters all end here, each value being turned into a Json on the way.
void JsonObject::Set(std::string_view key, Json value) { Members().Put(key, std::move(value)); }
void JsonObject::SetString(std::string_view key, std::string_view value) { Set(key, value); }
void JsonObject::SetInt64(std::string_view key, int64_t value) { Set(key, value); }
void JsonObject::SetBoolean(std::string_view key, bool value) { Set(key, value); }
void JsonObject::SetDouble(std::string_view key, double value) { Set(key, value); }
void JsonObject::SetFloat(std::string_view key, float value) { Set(key, value); }
// Stores a view: later changes to the given object show in this one as well.
void JsonObject::SetObject(std::string_view key, const JsonObject& value) { Set(key, value); }
void JsonObject::SetArray(std::string_view key, const JsonArray& value) { Set(key, value); }

void JsonObject::Add(std::string_view key, Json value) {
  // A key whose value is null counts as taken.
  if (Contains(key))
    throw ArgumentError("An item with the same key has already been added: " + std::string(key));
  Set(key, std::move(value));
}
void JsonObject::Remove(std::string_view key) { Members().Remove(key); }
void JsonObject::Clear() { Members().Clear(); }

std::string JsonObject::ToString(bool formatted) const { return Json(*this).ToString(formatted); }

// Two missing objects are equal, but a missing one differs from an empty one. With equal counts
// and unique keys it is enough to look up a's members in b, so order doesn't matter. Contains is
// needed because an absent key reads as null: without it {"x": null} would equal {"y": null}.
bool operator==(const JsonObject& a, const JsonObject& b) {
  if (a.IsSame(b)) return true;
  return a && b && a.Count() == b.Count() && std::ranges::all_of(a, [&](const JsonMember& member) {
           return b.Contains(member.key) && b[member.key] == member.value;
         });
}

// --- JsonArray

JsonArray::JsonArray() : _hold(new JsonItems) {}
JsonArray::JsonArray(std::initializer_list<Json> items) : JsonArray() { Items() = items; }

// As with objects, null gives a missing array and only other kinds are errors.
JsonArray JsonArray::FromObject(const Json& value) {
  if (value.IsNull()) return nullptr;
  if (JsonArray array = value.AsArray()) return array;
  Log::Trace("Type: {0}", value.TypeName());
  throw CastError("IList or JsonArray expected");
}

// Like Members, gives changeable items even from a const view and throws for a missing array.
std::vector<Json>& JsonArray::Items() const {
  if (!*this) throw InvalidOperationError("Missing JSON array used");
  return static_cast<JsonItems*>(_hold.Get())->list;
}

// The count itself is already out of range; Insert passes one more to allow it.
static void CheckIndex(int index, size_t count) {
  if (index < 0 || size_t(index) >= count)
    throw OutOfRangeError("Index was out of range: " + std::to_string(index), "index");
}

Json JsonArray::operator[](int index) const { return GetAt(index); }
Json JsonArray::GetAt(int index) const {
  CheckIndex(index, Items().size());
  return Items()[size_t(index)];
}

int JsonArray::Count() const { return int(Items().size()); }
// These point into the vector, so adding or removing items during a walk may leave them dangling.
// AsObjects goes by index instead.
const Json* JsonArray::begin() const { return Items().data(); }
const Json* JsonArray::end() const { return begin() + Count(); }

// Compares with Json's ==, so looking for 5 doesn't find 5.0.
int JsonArray::IndexOf(const Json& value) const {
  const auto found = std::ranges::find(Items(), value);
  return found == Items().end() ? -1 : int(found - Items().begin());
}

std::string JsonArray::GetString(int index) const {
  // A null item is an error here, whereas the object's GetString would give its fallback.
  if (GetAt(index).IsNull()) throw ArgumentNullError("value");
  return GetAt(index).ToText();
}
int32_t JsonArray::GetInt(int index) const { return IntegerUnboxing::ToInt32(GetAt(index)); }
int64_t JsonArray::GetInt64(int index) const { return IntegerUnboxing::ToInt64(GetAt(index)); }
bool JsonArray::GetBoolean(int index) const { return IntegerUnboxing::ToBoolean(GetAt(index)); }
JsonObject JsonArray::GetObject(int index) const { return JsonObject::FromObject(GetAt(index)); }

JsonArray JsonArray::GetArray(int index) const {
  const Json item = GetAt(index);
  // FromObject would turn null into a missing array, so it is refused first.
  if (item.IsNull()) throw ArgumentNullError("data");
  // Only logs where the wrong item is; FromObject below throws the error.
  if (!item.AsArray()) {
    Log::Trace(JsonHelper::FormatJsonString(WriteJsonForLog(*this)));
    Log::Trace("Index: {0}", index);
  }
  return FromObject(item);
}
ObjectOrArray JsonArray::GetObjectOrArray(int index) const {
  return ObjectOrArray::GetObjectOrArray(GetAt(index));
}

std::vector<int32_t> JsonArray::GetIntArray(int index) const {
  return ConvertAll<int32_t>(GetArray(index), IntegerUnboxing::ToInt32);
}
std::vector<int64_t> JsonArray::GetInt64Array(int index) const {
  return ConvertAll<int64_t>(GetArray(index), IntegerUnboxing::ToInt64);
}

int JsonArray::Add(Json value) {
  Items().push_back(std::move(value));
  // The new item is the last one: the third item gets index 2.
  return Count() - 1;
}
void JsonArray::Set(int index, Json value) {
  CheckIndex(index, Items().size());
  Items()[size_t(index)] = std::move(value);
}
void JsonArray::Insert(int index, Json value) {
  // An index equal to the count is allowed and appends: with two items, 0 to 2 are valid.
  CheckIndex(index, Items().size() + 1);
  Items().insert(Items().begin() + index, std::move(value));
}
void JsonArray::Remove(const Json& value) {
  // A value that isn't there is no error and changes nothing.
  if (const int index = IndexOf(value); index >= 0) RemoveAt(index);
}
void JsonArray::RemoveAt(int index) {
  CheckIndex(index, Items().size());
  Items().erase(Items().begin() + index);
}
void JsonArray::Clear() { Items().clear(); }

std::string JsonArray::ToString(bool formatted) const { return Json(*this).ToString(formatted); }

bool operator==(const JsonArray& a, const JsonArray& b) {
  // Views of one storage, or two missing arrays, are equal without a walk. Otherwise the items
  // must match in order, unlike the members of an object.
  return a.IsSame(b) || (a && b && a.Items() == b.Items());
}

// --- ObjectOrArray

ObjectOrArray ObjectOrArray::GetObjectOrArray(const Json& value) {
  // A value has one kind, so at most one of the two is set; for null or a plain value neither is.
  return {value.AsObject(), value.AsArray()};
}

const JsonObject* ObjectOrArray::operator->() const {
  if (!valueAsObject) throw InvalidOperationError("Value is not object");
  return &valueAsObject;
}
// Borrows the check of the const version. Casting const away is allowed because this object isn't
// const here.
JsonObject* ObjectOrArray::operator->() { return const_cast<JsonObject*>(std::as_const(*this).operator->()); }

std::string ObjectOrArray::ToString() const {
  // With neither set, the missing array becomes a null value and is written as one.
  return valueAsObject ? valueAsObject.ToString() : Json(valueAsArray).ToString();
}

}  // namespace framework
