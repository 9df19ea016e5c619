#include "Json.h"
#include "framework/values/Errors.h"

using engine::TypeInfo;
using framework::Json;
using framework::JsonArray;
using framework::JsonObject;

template <>
const TypeInfo& engine::TypeOf<Json>() {
  static const TypeInfo type{.kind = TypeInfo::Kind::Record, .name = "framework::Json"};
  return type;
}
template <>
const TypeInfo& engine::TypeOf<JsonObject>() {
  static const TypeInfo type{.kind = TypeInfo::Kind::Record, .name = "framework::JsonObject"};
  return type;
}
template <>
const TypeInfo& engine::TypeOf<JsonArray>() {
  static const TypeInfo type{.kind = TypeInfo::Kind::Record, .name = "framework::JsonArray"};
  return type;
}

namespace framework {

template <class T>
static bool Is(const TypeInfo& type) {
  return &type == &engine::TypeOf<T>();
}

static Json FromScalar(const engine::Scalar& value) {
  return std::visit(
      []<class T>(const T& plain) -> Json {
        if constexpr (std::same_as<T, std::monostate>)
          return nullptr;
        else
          return plain;
      },
      value);
}

static engine::Scalar ToScalar(const Json& value) {
  if (const auto text = value.AsText()) return std::string(*text);
  if (const auto truth = value.AsBoolean()) return *truth;
  if (const auto integer = value.AsInteger()) return *integer;
  if (const auto number = value.AsReal()) return *number;
  return {};
}

Json Json::FromRecord(const TypeInfo& type, const void* record) {
  // Descriptions work on fields that they may change; these are only read.
  void* const value = const_cast<void*>(record);
  if (Is<Json>(type)) return *static_cast<Json*>(value);
  if (Is<JsonObject>(type)) return *static_cast<JsonObject*>(value);
  if (Is<JsonArray>(type)) return *static_cast<JsonArray*>(value);
  if (Is<float>(type)) return *static_cast<float*>(value);

  switch (type.kind) {
    case TypeInfo::Kind::Scalar:
      return FromScalar(type.get(value));
    case TypeInfo::Kind::Link:
      return nullptr;
    case TypeInfo::Kind::List: {
      if (type.isOptional) {
        Json item;
        type.each(value, [&](const std::string&, void* held) { item = FromRecord(type.element(), held); });
        return item;
      }
      JsonArray array;
      type.each(value, [&](const std::string&, void* item) { array.Add(FromRecord(type.element(), item)); });
      return array;
    }
    case TypeInfo::Kind::Map: {
      JsonObject object;
      type.each(value, [&](const std::string& key, void* item) {
        object.Set(key, FromRecord(type.element(), item));
      });
      return object;
    }
    case TypeInfo::Kind::Record:
      break;
  }
  JsonObject object;
  for (const auto& field : type.fields) object.Set(field.name, FromRecord(field.type(), field.of(value)));
  return object;
}

// Servers write spin_big for SpinBig. A name that the enumeration doesn't know leaves the field as it is.
static void ReadName(const TypeInfo& type, void* field, std::string_view text) {
  std::string name(text);
  std::erase(name, '_');
  for (const std::string_view known : type.names) {
    if (!EnumUtils::EqualsIgnoringCase(known, text) && !EnumUtils::EqualsIgnoringCase(known, name)) continue;
    type.set(field, std::string(known));
    return;
  }
}

// Null reads as missing: the field keeps its default.
void Json::ToRecord(const TypeInfo& type, void* record) const {
  if (IsNull()) return;
  if (Is<Json>(type)) {
    *static_cast<Json*>(record) = *this;
  } else if (Is<JsonObject>(type)) {
    *static_cast<JsonObject*>(record) = JsonObject::FromObject(*this);
  } else if (Is<JsonArray>(type)) {
    *static_cast<JsonArray*>(record) = JsonArray::FromObject(*this);
  } else if (!type.names.empty() && AsText()) {
    ReadName(type, record, *AsText());
  } else if (type.kind == TypeInfo::Kind::Scalar) {
    if (_kind == Kind::Object || _kind == Kind::Array || !type.set(record, ToScalar(*this)))
      throw CastError("Value doesn't fit: " + ToString());
  } else if (type.kind == TypeInfo::Kind::List) {
    type.clear(record);
    for (const Json& item : type.isOptional ? JsonArray{*this} : JsonArray::FromObject(*this))
      type.add(record, "", [&](void* element) { item.ToRecord(type.element(), element); });
  } else if (type.kind == TypeInfo::Kind::Map) {
    type.clear(record);
    for (const auto& [key, item] : JsonObject::FromObject(*this))
      type.add(record, key, [&](void* element) { item.ToRecord(type.element(), element); });
  } else if (type.kind == TypeInfo::Kind::Record) {
    const JsonObject object = JsonObject::FromObject(*this);
    for (const auto& field : type.fields)
      if (object.Contains(field.name)) object[field.name].ToRecord(field.type(), field.of(record));
  }
}

}  // namespace framework
