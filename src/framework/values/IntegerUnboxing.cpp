/*
 * Converts a JSON value of whatever kind to a number, flag or text. The integer readers rest on
 * TryToInt64; where it finds nothing, ToInt32 and ToInt64 throw a CastError that names the type of
 * the value.
 */
#include "IntegerUnboxing.h"

#include "Errors.h"
#include "StringConverter.h"

namespace framework::IntegerUnboxing {

[[noreturn]] static void Refuse(const Json& value) {
  throw CastError("Can't cast from " + std::string(value.TypeName()));
}

std::optional<int64_t> TryToInt64(const Json& value) {
  if (const auto integer = value.AsInteger()) return integer;
  int64_t number = 0;
  // A real is judged by its printed text: "2" is an integer, while "2.5" and "1E+15" are not.
  if ((value.AsText() || value.AsReal()) && StringConverter::TryToInt64(ToString(value), number))
    return number;
  return {};
}

std::optional<int32_t> TryToInt32(const Json& value) {
  const auto integer = TryToInt64(value);
  if (!integer) return {};
  // Thrown even from the Try form, so that too large an integer isn't taken for a value that is
  // none.
  if (!std::in_range<int32_t>(*integer))
    throw OverflowError("Value was too large or too small for 32 bits: " + std::to_string(*integer));
  return int32_t(*integer);
}

int32_t ToInt32(const Json& value) {
  if (const auto integer = TryToInt32(value)) return *integer;
  Refuse(value);
}

int64_t ToInt64(const Json& value) {
  if (const auto integer = TryToInt64(value)) return *integer;
  Refuse(value);
}

double ToDouble(const Json& value) {
  if (const auto number = value.AsReal()) return *number;
  if (const auto text = value.AsText()) return StringConverter::ToDouble(*text);
  return double(ToInt64(value));
}

float ToFloat(const Json& value) { return float(ToDouble(value)); }

bool ToBoolean(const Json& value) {
  if (const auto truth = value.AsBoolean()) return *truth;
  if (const auto text = value.AsText()) {
    // Only these spellings count; "TRUE" or "1" as a text throws.
    if (text == "True" || text == "true" || text == "yes") return true;
    if (text == "False" || text == "false" || text == "no") return false;
    throw CastError("Can't cast from string with value:" + std::string(*text));
  }
  return ToInt32(value) != 0;
}

std::string ToString(const Json& value) {
  if (const auto text = value.AsText()) return std::string(*text);
  if (const auto integer = value.AsInteger()) return StringConverter::ToString(*integer);
  if (const auto truth = value.AsBoolean()) return StringConverter::ToString(*truth);
  // Seven digits suit a float: 0.1f gives "0.1", where the double form would give
  // "0.100000001490116".
  if (value.GetKind() == Json::Kind::Float) return StringConverter::ToString(float(*value.AsReal()));
  if (const auto number = value.AsReal()) return StringConverter::ToString(*number);
  Refuse(value);
}

}  // namespace framework::IntegerUnboxing
