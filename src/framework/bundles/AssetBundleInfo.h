#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/platform/BundleCache.h"
#include "framework/json/Json.h"

namespace framework {

// What the manifest tells of a bundle.
struct AssetBundleInfo {
  static constexpr auto KEY_NAME = "name";
  static constexpr auto KEY_SIZE = "size";
  static constexpr auto KEY_URL = "url";
  static constexpr auto KEY_MD5 = "md5";
  static constexpr auto KEY_HASH = "hash";
  static constexpr auto KEY_DIRECT_DEPENDENCIES = "directDependencies";
  static constexpr auto KEY_META = "meta";

  AssetBundleInfo() = default;
  explicit AssetBundleInfo(const JsonObject& entry);

  // The same bundle as the cache knows it.
  engine::BundleSource At(std::string address) const;

  std::string name;
  int64_t size = 0;         // bytes of its file
  std::string relativeUrl;  // from the folder of the manifest
  std::string hash;         // of its content: the version
  std::string md5;          // of its file
  std::vector<std::string> directDependencies;
  std::string meta;  // free text for the game
};

using IAssetBundleInfo = const AssetBundleInfo;

}  // namespace framework
