/*
 * Turns a manifest entry into the facts about a bundle, and these into a source for the bundle
 * cache.
 */
#include "AssetBundleInfo.h"

#include <algorithm>

#include "engine/Scalar.h"

namespace framework {

static constexpr int64_t largestSize = 1ll << 40;  // sums of sizes stay numbers

AssetBundleInfo::AssetBundleInfo(const JsonObject& entry)
    : name(entry.GetString(KEY_NAME)),
      size(std::clamp<int64_t>(entry.GetInt64(KEY_SIZE), 0, largestSize)),
      relativeUrl(entry.GetString(KEY_URL)),
      hash(engine::LowerCase(entry.GetString(KEY_HASH))),
      md5(entry.GetString(KEY_MD5)),
      directDependencies(entry.GetStringArray(KEY_DIRECT_DEPENDENCIES)),
      meta(entry.GetString(KEY_META)) {}

engine::BundleSource AssetBundleInfo::At(std::string address) const {
  // The cast needs a size that isn't negative, which the clamp in the constructor sees to: -1
  // would become 2^64 - 1.
  return {.address = std::move(address), .hash = hash, .size = uint64_t(size), .md5 = md5};
}

}  // namespace framework
