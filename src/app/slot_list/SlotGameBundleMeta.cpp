/*
 * Reads and writes a bundle's category as JSON with a single "category" field; a note that parses
 * to something other than an object has the category "".
 */
#include "SlotGameBundleMeta.h"

#include "framework/json/Json.h"

namespace app {

std::string SlotGameBundleMeta::GetCategoryFromMeta(const std::string& json) const {
  const auto meta = framework::Json::Parse(json);
  return meta && meta->AsObject() ? meta->AsObject().GetString("category") : "";
}

std::string SlotGameBundleMeta::ToJSON(const std::string& type) {
  return framework::JsonObject{{"category", type}}.ToString();
}

}  // namespace app
