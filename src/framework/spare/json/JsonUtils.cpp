/*
 * Reads, merges and writes JSON values whose shape is not known beforehand. Lookups treat a node
 * that is no object like one without the key. Integer arrays are read through ToStringArray, and
 * vectors are stored as objects with a text for each of x, y and z, which ToVector3 parses back.
 */
#include "JsonUtils.h"

#include "framework/values/StringConverter.h"

namespace framework::JsonUtils {

bool HasKey(const Json& node, std::string_view key) {
  const JsonObject object = node.AsObject();
  return object && object.Contains(key);
}

std::string GetValue(const Json& node, std::string_view key, std::string fallback) {
  // The fallback stands in for a missing key, not for a value of an unexpected kind.
  return HasKey(node, key) ? node.AsObject().GetString(key) : std::move(fallback);
}

void MergeObjectIn(JsonObject target, const JsonObject& source) {
  // Merging an object into itself would write to it while it is being walked.
  if (!target || !source || target.IsSame(source)) return;
  // Members are replaced whole: {"a":{"x":1}} merged with {"a":{"y":2}} gives {"a":{"y":2}}.
  for (const auto& [key, value] : source) target.Set(key, value);
}

bool IsObject(const Json& node) { return node.GetKind() == Json::Kind::Object; }
bool IsArray(const Json& node) { return node.GetKind() == Json::Kind::Array; }
bool IsData(const Json& node) { return !node.IsNull() && !IsObject(node) && !IsArray(node); }

std::string MakeJsonArray(const std::vector<std::string>& items, bool quoteValues, bool format) {
  std::string text = "[";
  for (const std::string& item : items) {
    // Beyond the opening bracket there is already an item, so a comma is due.
    if (text.size() > 1) text += ", ";
    if (format) text += "\n\t";
    // Going through Json escapes quotes and backslashes within the text as well as adding the
    // outer quotes.
    text += quoteValues ? Json(item).ToString() : item;
  }
  return text + (format ? "\n]" : "]");
}

std::vector<int32_t> ToIntArray(const Json& node) {
  std::vector<int32_t> numbers;
  for (const std::string& text : ToStringArray(node)) numbers.push_back(StringConverter::ToInt32(text));
  return numbers;
}
std::vector<std::string> ToStringArray(const Json& node) {
  const JsonArray array = JsonArray::FromObject(node);
  std::vector<std::string> texts;
  for (int i = 0; i < array.Count(); ++i) texts.push_back(array.GetString(i));
  return texts;
}

JsonObject ToJson(const engine::Vector3& vector) {
  using StringConverter::ToString;
  return {{"x", ToString(vector.x)}, {"y", ToString(vector.y)}, {"z", ToString(vector.z)}};
}
engine::Vector3 ToVector3(const JsonObject& node) {
  const auto read = [&](std::string_view key) { return StringConverter::ToFloat(node.GetString(key)); };
  return {read("x"), read("y"), read("z")};
}

}  // namespace framework::JsonUtils
