/*
 * Builds up one text, a line for each service under numbered group headings. The groups count from
 * 1, and services belong to the heading appended last.
 */
#include "AppServicesSimpleDump.h"

#include "engine/TypeInfo.h"
#include "framework/texts/StringUtils.h"

namespace framework {

void AppServicesSimpleDump::AppendGroup() { _text += fmt::format("\n// Group {0}\n\n", ++_groupCount); }

static std::string SimpleName(const std::type_info& type) {
  const std::string name = engine::detail::NameOfClass(type);
  // Without a colon rfind gives npos, and npos + 1 wraps to 0, so the whole name stays; "a::B"
  // gives "B".
  return name.substr(name.rfind(':') + 1);
}

void AppServicesSimpleDump::AppendService(const std::string& name, bool async,
                                          const std::type_info* typeOfInstance,
                                          const std::vector<std::string>& dependencies) {
  _text += fmt::format("{0} [{1}] ({2}){3}\n", name, async ? "A" : "S",
                       typeOfInstance ? SimpleName(*typeOfInstance) : "",
                       dependencies.empty() ? "" : ": " + StringUtils::Join(dependencies, ", "));
}

}  // namespace framework
