#pragma once

#include <string>
#include <string_view>

#include "Json.h"

// JSON as text: what goes over the wire and into files.
namespace framework {

// Compact, and in plain ASCII: other characters are escaped.
std::string WriteJson(const Json& value);
// For logs and error reports: tokens, receipts and the like are left out.
std::string WriteJsonForLog(const Json& value);
// Hides the same secrets in any text that may hold JSON or parts of an address: {"token":"..."}, sid=...
std::string HideSecrets(std::string_view text);

namespace JsonHelper {

// Breaks compact JSON into indented lines for people to read.
std::string FormatJsonString(std::string_view json, std::string_view indent = "\t");

}  // namespace JsonHelper

}  // namespace framework
