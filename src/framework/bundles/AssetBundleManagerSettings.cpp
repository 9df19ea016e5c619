/*
 * Puts together the manifest's name and the server's address, whose parts are joined as they
 * stand, and lets an address set at run time go before the described one.
 */
#include "AssetBundleManagerSettings.h"

#include "engine/content/Settings.h"
#include "framework/device/Platform.h"

namespace framework {

REGISTER_SETTINGS(AssetBundleManagerSettings)

std::string_view AssetBundlePlatformDetector::GetRuntimePlatformName() { return ANDROID; }

std::string AssetBundleManagerSettings::AssetsUrl() const {
  return _overridedAssetsUrl.empty() ? _assetsUrl : _overridedAssetsUrl;
}
void AssetBundleManagerSettings::SetAssetsUrl(const std::string& url) {
  // An empty url takes the run's own address back, so that _assetsUrl holds again.
  if (url != AssetsUrl()) _overridedAssetsUrl = url;
}

std::string AssetBundleManagerSettings::GetSuffix() const {
  return Platform::IsDebug() ? _debugSuffix : _releaseSuffix;
}

std::string AssetBundleManagerSettings::ManifestName() const { return "manifest_v" + _version + ".json"; }
// The address has to end with its own slash, as none is added before the platform's folder.
std::string AssetBundleManagerSettings::ServerBaseUrl() const {
  return AssetsUrl() + std::string(AssetBundlePlatformDetector::GetRuntimePlatformName()) + GetSuffix();
}

}  // namespace framework
