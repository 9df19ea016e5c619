/*
 * Finds the bundle set for an offer's id; the empty answer is static because a reference to it is
 * returned.
 */
#include "PromosUIBundlesConfig.h"

#include <algorithm>

#include "engine/content/Settings.h"

namespace commerce {

REGISTER_SETTINGS(PromosUIBundlesConfig)

const std::string& PromosUIBundlesConfig::GetBundleForPromo(int id) const {
  static const std::string none;
  const auto found = std::ranges::find(config, id, &ConfigInfo::id);
  return found == config.end() ? none : found->bundle;
}

}  // namespace commerce
