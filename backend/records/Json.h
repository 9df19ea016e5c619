#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace backend {

// A text that was to be read as JSON, and is none.
struct NoJson : std::invalid_argument {
  using invalid_argument::invalid_argument;
};

// A JSON value. Commands read their arguments from one and write their replies down as they are sent:
//
//   return {{"coins", 500}, {"multipliers", Json::Array{1, 2.5}}};
//
// Reading is tolerant: what is missing or of another kind reads as empty.
class Json {
 public:
  using Array = std::vector<Json>;
  using Object = std::map<std::string, Json, std::less<>>;

  Json() = default;
  Json(std::nullptr_t) {}
  Json(std::same_as<bool> auto truth) : _value(truth) {}
  Json(std::integral auto number) requires(!std::same_as<decltype(number), bool>) : _value(int64_t(number)) {}
  Json(double number) : _value(number) {}
  Json(std::string text) : _value(std::move(text)) {}
  Json(std::string_view text) : _value(std::string(text)) {}
  Json(const char* text) : _value(std::string(text)) {}
  Json(Array values) : _value(std::move(values)) {}
  Json(Object members) : _value(std::move(members)) {}
  template <class T>
  Json(const std::vector<T>& values) : _value(Array(values.begin(), values.end())) {}

  // An error (NoJson) when the text is none, or nested deeper than any honest request.
  static Json Parse(std::string_view text, size_t maxDepth = 64);
  std::string Write() const;

  bool IsNull() const { return std::holds_alternative<std::monostate>(_value); }
  bool IsSameKind(const Json& other) const { return _value.index() == other._value.index(); }
  bool Truth() const;
  int64_t Integer(int64_t otherwise = 0) const;
  const std::string& Text() const;
  const Array& Items() const;
  const Object& Members() const;
  // The numbers of an array.
  std::vector<int> Integers() const;

  const Json& operator[](std::string_view key) const;
  // Adds a missing member; a value that is no object becomes one.
  Json& operator[](std::string_view key);
  Json& Add(Json value);
  // Counts; what is missing is 0.
  Json& operator+=(int64_t amount) { return *this = Integer() + amount; }
  Json& operator-=(int64_t amount) { return *this += -amount; }
  void Remove(std::string_view key);

  using Variant = std::variant<std::monostate, bool, int64_t, double, std::string, Array, Object>;
  const Variant& Value() const { return _value; }
  bool operator==(const Json&) const = default;

 private:
  Variant _value;
};

}  // namespace backend
