#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "framework/json/Json.h"

// For code that works on JSON values of any shape.
namespace framework::JsonUtils {

bool HasKey(const Json& node, std::string_view key);
std::string GetValue(const Json& node, std::string_view key, std::string fallback = "");
// Copies the members of one object into another, over those of the same name.
void MergeObjectIn(JsonObject target, const JsonObject& source);

bool IsObject(const Json& node);
bool IsArray(const Json& node);
bool IsData(const Json& node);  // a text, number or truth value

// A JSON array of texts; without quotes they must be JSON themselves.
std::string MakeJsonArray(const std::vector<std::string>& items, bool quoteValues, bool format = false);

std::vector<int32_t> ToIntArray(const Json& node);
std::vector<std::string> ToStringArray(const Json& node);

JsonObject ToJson(const engine::Vector3& vector);
engine::Vector3 ToVector3(const JsonObject& node);

}  // namespace framework::JsonUtils
