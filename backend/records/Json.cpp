/*
 * Reads and writes JSON with RapidJSON and gives tolerant access to the values. For reading, the
 * library reports what it meets to a Builder, which puts each value into its place in one growing
 * tree; for writing, a function walks the tree and calls itself for items and members. The reading
 * accessors return something empty for a value of another kind, while Add() and the operator[]
 * that can write turn the value into the kind they need.
 */
#include "Json.h"

#include <utility>

// The library moves its null pointers about while it is empty, which the checked build would refuse.
#pragma clang attribute push(__attribute__((no_sanitize("pointer-overflow"))), apply_to = function)
#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#pragma clang attribute pop

namespace backend {

namespace {

// Builds a value from what the reader meets.
class Builder : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
 public:
  explicit Builder(size_t maxDepth) : _maxDepth(maxDepth) {}
  Json Take() { return std::move(_root); }

  bool Null() { return Put({}); }
  bool Bool(bool truth) { return Put(truth); }
  bool Int(int number) { return Put(number); }
  bool Uint(unsigned number) { return Put(number); }
  bool Int64(int64_t number) { return Put(number); }
  // Positive numbers too large for 32 bits come here. 9223372036854775807 still fits and stays an
  // integer; one more becomes a double, which can't hold all such numbers exactly.
  bool Uint64(uint64_t number) {
    return Put(std::in_range<int64_t>(number) ? Json(number) : Json(double(number)));
  }
  bool Double(double number) { return Put(number); }
  bool String(const char* text, unsigned size, bool) { return Put(std::string(text, size)); }
  bool Key(const char* text, unsigned size, bool) {
    _key.assign(text, size);
    return true;
  }
  bool StartObject() { return Open(Json::Object()); }
  bool StartArray() { return Open(Json::Array()); }
  bool EndObject(unsigned) { return Close(); }
  bool EndArray(unsigned) { return Close(); }

 private:
  // Where the next value belongs: the root, the member of the last key, or a new item at the end.
  // A key that comes twice leads to the same member, so its last value holds.
  Json& Place() {
    if (_open.empty()) return _root;
    Json& parent = *_open.back();
    return std::holds_alternative<Json::Object>(parent.Value()) ? parent[_key] : parent.Add({});
  }
  bool Put(Json value) {
    Place() = std::move(value);
    return true;
  }
  // The pointers on the stack stay valid since a parent gets no further item before its child is
  // closed. Returning false stops the reader, so with a limit of 64 the 65th open container is an
  // error.
  bool Open(Json container) {
    Json& place = Place();
    place = std::move(container);
    _open.push_back(&place);
    return _open.size() <= _maxDepth;
  }
  bool Close() {
    _open.pop_back();
    return true;
  }

  const size_t _maxDepth;
  Json _root;
  std::vector<Json*> _open;  // the containers around the next value
  std::string _key;
};

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

// Members come out in the order of their keys, as the map holds them, and not as they were read.
void Write(Writer& writer, const Json& json) {
  const auto& value = json.Value();
  if (const auto* truth = std::get_if<bool>(&value)) {
    writer.Bool(*truth);
  } else if (const auto* integer = std::get_if<int64_t>(&value)) {
    writer.Int64(*integer);
  } else if (const auto* number = std::get_if<double>(&value)) {
    writer.Double(*number);
  } else if (const auto* text = std::get_if<std::string>(&value)) {
    writer.String(text->data(), text->size());
  } else if (const auto* items = std::get_if<Json::Array>(&value)) {
    writer.StartArray();
    for (const Json& item : *items) Write(writer, item);
    writer.EndArray();
  } else if (const auto* members = std::get_if<Json::Object>(&value)) {
    writer.StartObject();
    for (const auto& [key, member] : *members) {
      writer.Key(key.data(), key.size());
      Write(writer, member);
    }
    writer.EndObject();
  } else {
    writer.Null();
  }
}

}  // namespace

Json Json::Parse(std::string_view text, size_t maxDepth) {
  Builder builder(maxDepth);
  rapidjson::MemoryStream stream(text.data(), text.size());
  // As in all of content/, files may have comments and a comma after the last item.
  constexpr unsigned flags =
      rapidjson::kParseIterativeFlag | rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag;
  // The iterative parser keeps its own stack on the heap, so that nesting doesn't use up the
  // program's. Anything but white space or comments after the value is an error.
  const auto result = rapidjson::Reader().Parse<flags>(stream, builder);
  if (!result) {
    throw NoJson(std::string("No JSON: ") + GetParseError_En(result.Code()) + " at " +
                 std::to_string(result.Offset()));
  }
  return builder.Take();
}

std::string Json::Write() const {
  rapidjson::StringBuffer buffer;
  Writer writer(buffer);
  backend::Write(writer, *this);
  return {buffer.GetString(), buffer.GetSize()};
}

bool Json::Truth() const {
  const auto* truth = std::get_if<bool>(&_value);
  return truth && *truth;
}

// A double isn't rounded: 5.0 gives the fallback.
int64_t Json::Integer(int64_t otherwise) const {
  const auto* number = std::get_if<int64_t>(&_value);
  return number ? *number : otherwise;
}

// The shared empty text lets this return a reference in either case.
const std::string& Json::Text() const {
  static const std::string none;
  const auto* text = std::get_if<std::string>(&_value);
  return text ? *text : none;
}

const Json::Array& Json::Items() const {
  static const Array none;
  const auto* items = std::get_if<Array>(&_value);
  return items ? *items : none;
}

const Json::Object& Json::Members() const {
  static const Object none;
  const auto* members = std::get_if<Object>(&_value);
  return members ? *members : none;
}

// What is no integer becomes 0 and keeps its position.
std::vector<int> Json::Integers() const {
  std::vector<int> numbers;
  for (const Json& item : Items()) numbers.push_back(int(item.Integer()));
  return numbers;
}

const Json& Json::operator[](std::string_view key) const {
  static const Json none;
  const auto& members = Members();
  const auto member = members.find(key);
  return member == members.end() ? none : member->second;
}

Json& Json::operator[](std::string_view key) {
  if (!std::holds_alternative<Object>(_value)) _value = Object();
  auto& members = std::get<Object>(_value);
  const auto member = members.find(key);
  return member == members.end() ? members[std::string(key)] : member->second;
}

// The reference holds until the next item is added, which may move them all.
Json& Json::Add(Json value) {
  if (!std::holds_alternative<Array>(_value)) _value = Array();
  return std::get<Array>(_value).emplace_back(std::move(value));
}

void Json::Remove(std::string_view key) {
  if (auto* members = std::get_if<Object>(&_value))
    if (const auto member = members->find(key); member != members->end()) members->erase(member);
}

}  // namespace backend
