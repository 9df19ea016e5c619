#pragma once

#include <string>
#include <string_view>

#include "engine/Describe.h"
#include "engine/Ref.h"

namespace framework {

// Where the bundles are.
class IAssetBundleManagerSettings {
 public:
  virtual ~IAssetBundleManagerSettings() = default;
  virtual std::string ManifestName() const = 0;
  virtual std::string ServerBaseUrl() const = 0;
  virtual std::string BundleUrlGetParameters() const = 0;  // the query of every address, or nothing
  virtual bool IsReady() = 0;                              // the manager waits for that
};

// Made by people for the whole game: a folder on a server for each platform.
class AssetBundleManagerSettings : public engine::Object, public IAssetBundleManagerSettings {
 public:
  std::string AssetsUrl() const;
  void SetAssetsUrl(const std::string& url);  // for this run
  const std::string& GetVersion() const { return _version; }
  void SetVersion(std::string version) { _version = std::move(version); }
  std::string GetSuffix() const;

  std::string ManifestName() const override;
  std::string ServerBaseUrl() const override;
  std::string BundleUrlGetParameters() const override { return {}; }
  bool IsReady() override { return true; }

  DESCRIBE(AssetBundleManagerSettings, (), _assetsUrl, _debugSuffix, _releaseSuffix, _version)

 private:
  std::string _assetsUrl;
  std::string _debugSuffix;
  std::string _releaseSuffix;
  std::string _version;
  std::string _overridedAssetsUrl;
};

// The folders of the platforms on the assets server.
namespace AssetBundlePlatformDetector {

inline constexpr std::string_view IOS = "ios";
inline constexpr std::string_view ANDROID = "android";
inline constexpr std::string_view STANDALONE_OSX = "standaloneosx";
inline constexpr std::string_view STANDALONE_WINDOWS = "standalonewindows";
inline constexpr std::string_view WEBGL = "webgl";
inline constexpr std::string_view AMAZON = "amazon";

std::string_view GetRuntimePlatformName();

}  // namespace AssetBundlePlatformDetector

}  // namespace framework
