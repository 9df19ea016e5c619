/*
 * Copies described C++ records into JSON values and back by walking their TypeInfo. FromRecord
 * turns a value into Json and calls itself for elements and fields. ToRecord does the reverse; for
 * a record it goes through ReadInto, which calls ToRecord again for the fields. Json, JsonObject
 * and JsonArray have descriptions of their own, so that fields of these types are recognised and
 * handed over as they are.
 */
#include "Json.h"
#include "JsonText.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"
#include "framework/values/IntegerUnboxing.h"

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
  // Descriptions are compared by address, which works for the types above because their TypeOf
  // returns one static object.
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

Json Json::FromRecord(const TypeInfo& type, const void* record) {
  // Descriptions work on fields that they may change; the record's fields are only read here.
  void* const value = const_cast<void*>(record);
  // These come before the switch: their descriptions are of kind Record without fields, and would
  // end as empty objects below.
  if (Is<Json>(type)) return *static_cast<Json*>(value);
  if (Is<JsonObject>(type)) return *static_cast<JsonObject*>(value);
  if (Is<JsonArray>(type)) return *static_cast<JsonArray*>(value);
  // Widened to double, 0.1f would be written as 0.10000000149011612, while JsonTest expects 0.1,
  // so a float doesn't go through the Scalar.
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

// A name that the enumeration doesn't know leaves the field as it is.
static void ReadName(const TypeInfo& type, void* field, std::string_view text) {
  std::string name(text);
  std::erase(name, '_');  // servers write spin_big for SpinBig
  // Both spellings are compared, so a known name that itself contains an underscore still matches
  // the text as it was sent.
  for (const std::string_view known : type.names)
    if (EnumUtils::EqualsIgnoringCase(known, text) || EnumUtils::EqualsIgnoringCase(known, name))
      type.set(field, std::string(known));
}

// Plain values are read as the getters of JsonObject read them.
static engine::Scalar ReadLike(const engine::Scalar& field, const Json& value) {
  // The present content of the field is used just for its type: an int64_t turns "12" into 12, a
  // text field turns 7 into "7".
  if (std::holds_alternative<bool>(field)) return IntegerUnboxing::ToBoolean(value);
  if (std::holds_alternative<int64_t>(field)) return IntegerUnboxing::ToInt64(value);
  if (std::holds_alternative<double>(field)) return IntegerUnboxing::ToDouble(value);
  return value.ToText();
}

static void ReadPlain(const TypeInfo& type, void* field, const Json& value) {
  // Text for an enumeration is looked up by name. Other values go to type.set, and a false from it
  // becomes a CastError.
  const auto name = type.names.empty() ? std::nullopt : value.AsText();
  if (name)
    ReadName(type, field, *name);
  else if (!type.set(field, ReadLike(type.get(field), value)))
    throw CastError("Value doesn't fit: " + value.ToString());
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
  } else if (type.kind == TypeInfo::Kind::Scalar) {
    ReadPlain(type, record, *this);
  } else if (type.kind == TypeInfo::Kind::List) {
    // Defaults go once a real value has come: a list {7} that reads [1,2] becomes {1,2}, but null
    // has returned above and leaves the 7.
    type.clear(record);
    // An optional gets its value wrapped in an array of one, so the same loop fills it.
    for (const Json& item : type.isOptional ? JsonArray{*this} : JsonArray::FromObject(*this))
      type.add(record, "", [&](void* element) { item.ToRecord(type.element(), element); });
  } else if (type.kind == TypeInfo::Kind::Map) {
    type.clear(record);
    for (const auto& [key, item] : JsonObject::FromObject(*this))
      type.add(record, key, [&](void* element) { item.ToRecord(type.element(), element); });
  } else if (type.kind == TypeInfo::Kind::Record) {
    JsonObject::FromObject(*this).ReadInto(type, record);
  }
}

void JsonObject::ReadInto(const TypeInfo& type, void* record) const {
  for (const auto& field : type.fields) {
    try {
      (*this)[field.name].ToRecord(field.type(), field.of(record));
    } catch (const CastError&) {
      // With nested records the error passes through the ReadInto of each enclosing one, so the
      // log shows the path from the innermost key outwards. Fields read before the error keep
      // their new values.
      Log::Trace("Key: {0} Object: {1}", field.name, WriteJsonForLog(*this));
      throw;
    }
  }
  // Comes after the fields, so the rule can build on them. The object is passed as an untyped
  // pointer, so its type must be the one named in source.
  if (type.onRead && *type.source == typeid(JsonObject)) type.onRead(record, this);
}

}  // namespace framework
