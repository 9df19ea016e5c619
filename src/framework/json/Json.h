#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <ranges>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/TypeInfo.h"
#include "framework/values/EnumUtils.h"

// Server replies, command arguments and saved files in memory.
//
//   const JsonObject reply(text);
//   const int64_t coins = reply.GetInt64("coins");
//   for (const JsonObject& win : reply.GetArray("wins", {}).AsObjects()) Show(win.GetString("icon"));
//
//   Send("slot.spin", JsonObject{{"slot", id}, {"bet", bet}, {"lines", JsonArray{1, 2, 3}}});
//   Send("slot.spin", JsonObject::FromObject(spinArgs));  // any described record
//
// Objects and arrays are views: a copy shows, and changes, the same members. A value belongs to one thread at
// a time.
namespace framework {

class Json;
class JsonArray;
class ObjectOrArray;
struct DateTime;
struct JsonMember;

namespace detail {

// What several values share: the characters of a text, the members of an object, the items of an array.
struct JsonStorage {
  virtual ~JsonStorage() = default;
  uint32_t holders = 1;
};

class JsonMembers;

class JsonHold {
 public:
  JsonHold() = default;
  explicit JsonHold(JsonStorage* fresh) : _storage(fresh) {}
  JsonHold(const JsonHold& other) : _storage(other._storage) {
    if (_storage) ++_storage->holders;
  }
  JsonHold(JsonHold&& other) noexcept : _storage(std::exchange(other._storage, nullptr)) {}
  JsonHold& operator=(JsonHold other) noexcept {
    std::swap(_storage, other._storage);
    return *this;
  }
  ~JsonHold() {
    if (_storage && --_storage->holders == 0) delete _storage;
  }
  JsonStorage* Get() const { return _storage; }

 private:
  JsonStorage* _storage = nullptr;
};

}  // namespace detail

// The members of a JSON object in their order. Getters give the fallback for a member that is absent or null;
// a member of another kind is an error.
class JsonObject {
 public:
  JsonObject();                  // without members
  JsonObject(std::nullptr_t) {}  // no object: it tests as false, and using it is an error
  JsonObject(std::initializer_list<JsonMember> members);
  explicit JsonObject(std::string_view text);
  explicit operator bool() const { return _hold.Get() != nullptr; }

  // A described record becomes an object with a member for each field; an object stays itself.
  static JsonObject FromObject(const Json& value);
  // Reads a described record. A field is read as the getters below read it and keeps its default where the
  // object has nothing. What needs a rule is up to the record's own OnRead:
  //
  //   struct Prize {
  //     int64_t coins = 0;
  //     double share = 0;
  //     void OnRead(const JsonObject& reply) { share = reply.GetDouble("percent") / 100; }
  //     DESCRIBE(Prize, (), (coins, rewardInCoins))
  //   };
  template <class Record>
  Record ToObject() const;

  Json operator[](std::string_view key) const;  // null when absent
  bool Contains(std::string_view key) const;
  bool ContainsNonNullValue(std::string_view key) const;
  int Count() const;
  std::vector<std::string> Keys() const;
  const JsonMember* begin() const;
  const JsonMember* end() const;

  std::string GetString(std::string_view key, std::string_view fallback = {}) const;  // any value's text
  // Numbers may also stand in a text, and whole ones may be written as 5.0.
  int32_t GetInt(std::string_view key, int32_t fallback = 0) const;
  int64_t GetInt64(std::string_view key, int64_t fallback = 0) const;
  std::optional<int64_t> GetInt64OrNull(std::string_view key) const;
  double GetDouble(std::string_view key, double fallback = 0) const;
  float GetFloat(std::string_view key, float fallback = 0) const;
  bool GetBoolean(std::string_view key, bool fallback = false) const;
  DateTime GetDateTime(std::string_view key, const DateTime& fallback) const;  // also for an empty text
  template <class Enum>
  Enum GetEnum(std::string_view key, Enum fallback = {}) const;  // by name, whatever its case
  JsonObject GetObject(std::string_view key, JsonObject fallback = nullptr) const;
  JsonArray GetArray(std::string_view key) const;  // none when absent
  JsonArray GetArray(std::string_view key, JsonArray fallback) const;
  ObjectOrArray GetObjectOrArray(std::string_view key) const;

  std::vector<int32_t> GetIntArray(std::string_view key, std::vector<int32_t> fallback = {}) const;
  std::vector<int64_t> GetInt64Array(std::string_view key, std::vector<int64_t> fallback = {}) const;
  std::vector<float> GetFloatArray(std::string_view key, std::vector<float> fallback = {}) const;
  std::vector<std::string> GetStringArray(std::string_view key, std::vector<std::string> fallback = {}) const;
  std::vector<bool> GetBoolArray(std::string_view key, std::vector<bool> fallback = {}) const;

  void Set(std::string_view key, Json value);  // replaces an earlier value
  void SetString(std::string_view key, std::string_view value);
  void SetInt64(std::string_view key, int64_t value);
  void SetBoolean(std::string_view key, bool value);
  void SetDouble(std::string_view key, double value);
  void SetFloat(std::string_view key, float value);
  void SetObject(std::string_view key, const JsonObject& value);
  void SetArray(std::string_view key, const JsonArray& value);
  void Add(std::string_view key, Json value);  // an error when the key is taken
  void Remove(std::string_view key);
  void Clear();

  std::string ToString(bool formatted = false) const;
  std::string ToReadableString() const { return ToString(true); }

  // Views are the same when they show the same storage; == compares what they hold, in any order.
  bool IsSame(const JsonObject& other) const { return _hold.Get() == other._hold.Get(); }
  friend bool operator==(const JsonObject& a, const JsonObject& b);

 private:
  friend class Json;
  friend class JsonReader;
  explicit JsonObject(detail::JsonHold hold) : _hold(std::move(hold)) {}
  detail::JsonMembers& Members() const;
  const Json* Find(std::string_view key) const;  // none when absent or null
  void ReadInto(const engine::TypeInfo& type, void* record) const;
  template <class Item, class Convert>
  std::vector<Item> GetItems(std::string_view key, std::vector<Item>& fallback, Convert convert) const;

  detail::JsonHold _hold;
};

// The items of a JSON array in their order.
class JsonArray {
 public:
  JsonArray();                  // without items
  JsonArray(std::nullptr_t) {}  // no array: it tests as false, and using it is an error
  JsonArray(std::initializer_list<Json> items);
  explicit operator bool() const { return _hold.Get() != nullptr; }

  static JsonArray FromObject(const Json& value);

  Json operator[](int index) const;
  Json GetAt(int index) const;
  int Count() const;
  int IndexOf(const Json& value) const;  // -1 when absent
  bool Contains(const Json& value) const { return IndexOf(value) >= 0; }
  const Json* begin() const;
  const Json* end() const;

  // Items that can't be read as asked are errors.
  std::string GetString(int index) const;
  int32_t GetInt(int index) const;
  int64_t GetInt64(int index) const;
  bool GetBoolean(int index) const;
  JsonObject GetObject(int index) const;
  JsonArray GetArray(int index) const;
  ObjectOrArray GetObjectOrArray(int index) const;
  std::vector<int32_t> GetIntArray(int index) const;
  std::vector<int64_t> GetInt64Array(int index) const;

  // Each item as an object. Items added during the walk are left out.
  auto AsObjects() const {
    return std::views::iota(0, Count()) |
           std::views::transform([array = *this](int index) { return array.GetObject(index); });
  }
  // Records made from the items: ParseAsArray([](const JsonObject& item) { return Prize(item); })
  template <class Convert>
  auto ParseAsArray(const Convert& convert) const {
    std::vector<std::invoke_result_t<Convert, JsonObject>> records;
    records.reserve(size_t(Count()));
    for (const JsonObject& item : AsObjects()) records.push_back(convert(item));
    return records;
  }

  int Add(Json value);  // gives the item's index
  void Set(int index, Json value);
  void Insert(int index, Json value);
  void Remove(const Json& value);  // the first that equals it
  void RemoveAt(int index);
  void Clear();

  std::string ToString(bool formatted = false) const;

  bool IsSame(const JsonArray& other) const { return _hold.Get() == other._hold.Get(); }
  friend bool operator==(const JsonArray& a, const JsonArray& b);

 private:
  friend class Json;
  friend class JsonReader;
  explicit JsonArray(detail::JsonHold hold) : _hold(std::move(hold)) {}
  std::vector<Json>& Items() const;

  detail::JsonHold _hold;
};

using IObject = JsonObject;
using IArray = JsonArray;

// What a value can be made of besides plain ones: enumerations, described records, and lists, maps and
// optionals of these.
template <class T>
concept JsonRecord = std::is_enum_v<T> || requires {
  T::Describe([]<auto>(std::string_view){});
} || engine::detail::MapType<T> || engine::detail::OptionalType<T> ||
    (engine::detail::ListType<T> && !std::convertible_to<T, std::string_view>);

// One JSON value.
class Json {
 public:
  enum class Kind : uint8_t { Null, Boolean, Integer, Double, Float, Text, Object, Array };

  Json() = default;
  Json(std::nullptr_t) {}
  template <std::same_as<bool> T>
  Json(T value) : _kind(Kind::Boolean), _plain{.boolean = value} {}
  template <std::integral T>
  requires(!std::same_as<T, bool>) Json(T value) : _kind(Kind::Integer), _plain{.integer = int64_t(value)} {}
  Json(double value) : _kind(Kind::Double), _plain{.real = value} {}
  // Written as the shortest text that gives this float.
  Json(float value) : _kind(Kind::Float), _plain{.real = double(value)} {}
  Json(std::string_view text);
  Json(const std::string& text) : Json(std::string_view(text)) {}
  Json(const char* text) : Json(std::string_view(text)) {}
  Json(JsonObject object) : _kind(object ? Kind::Object : Kind::Null), _hold(std::move(object._hold)) {}
  Json(JsonArray array) : _kind(array ? Kind::Array : Kind::Null), _hold(std::move(array._hold)) {}
  template <JsonRecord T>
  Json(const T& value) : Json(FromRecord(engine::TypeOf<T>(), &value)) {}

  // Nothing when the text can't be read.
  static std::optional<Json> Parse(std::string_view text);

  Kind GetKind() const { return _kind; }
  bool IsNull() const { return _kind == Kind::Null; }
  std::string_view TypeName() const;

  // The value if it is of this kind, and nothing otherwise. Nothing is converted.
  std::optional<bool> AsBoolean() const;
  std::optional<int64_t> AsInteger() const;
  std::optional<double> AsReal() const;  // Double or Float
  std::optional<std::string_view> AsText() const;
  JsonObject AsObject() const;
  JsonArray AsArray() const;

  std::string ToString(bool formatted = false) const;  // as JSON
  std::string ToText() const;                          // the same, but a text without its quotes

  friend bool operator==(const Json& a, const Json& b);

 private:
  friend class JsonObject;

  static Json FromRecord(const engine::TypeInfo& type, const void* value);
  void ToRecord(const engine::TypeInfo& type, void* value) const;

  Kind _kind = Kind::Null;
  union {
    bool boolean;
    int64_t integer;
    double real;
  } _plain{.integer = 0};
  detail::JsonHold _hold;
};

struct JsonMember {
  std::string key;
  Json value;
};

// A member that is an object in one reply and an array in another.
class ObjectOrArray {
 public:
  static ObjectOrArray GetObjectOrArray(const Json& value);

  JsonObject valueAsObject = nullptr;
  JsonArray valueAsArray = nullptr;

  explicit operator bool() const { return valueAsObject || valueAsArray; }
  JsonObject* operator->();  // the object; an error when there is none
  const JsonObject* operator->() const;
  std::string ToString() const;
};

template <class Enum>
Enum JsonObject::GetEnum(std::string_view key, Enum fallback) const {
  std::string name = GetString(key);
  if (const auto value = EnumUtils::TryGetValueByLowerCaseString<Enum>(name)) return *value;
  std::erase(name, '_');  // servers write spin_big for SpinBig
  return EnumUtils::GetValueByLowerCaseString(name, fallback);
}

template <class Record>
Record JsonObject::ToObject() const {
  Record record{};
  ReadInto(engine::TypeOf<Record>(), &record);
  return record;
}

}  // namespace framework

// Records may hold JSON of any shape.
template <>
const engine::TypeInfo& engine::TypeOf<framework::Json>();
template <>
const engine::TypeInfo& engine::TypeOf<framework::JsonObject>();
template <>
const engine::TypeInfo& engine::TypeOf<framework::JsonArray>();
