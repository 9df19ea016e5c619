#pragma once

#include "ServiceProvider.h"
#include "SlotGameUrls.h"
#include "framework/AnalyticsManager.h"
#include "framework/AssetBundleManagerSettings.h"
#include "framework/LocaleProviderResource.h"
#include "framework/NetworkServiceSettings.h"

namespace app {

// The settings of this product that the start needs. Features find theirs by name, each beside its class:
// `assets.Find<VideoAdSettings>("VideoAdSettings")`.
class SettingsPrefab : public engine::Object {
 public:
  const std::string& GetBuildVersion() const { return assetBundleManagerSettings->GetVersion(); }

  engine::Ref<framework::AnalyticsManager> analyticsManager;
  engine::Ref<framework::AssetBundleManagerSettings> assetBundleManagerSettings;
  engine::Ref<framework::NetworkServiceSettings> networkServiceSettings;
  engine::Ref<framework::LocaleProviderResource> locale;
  engine::Ref<SlotGameUrls> gameUrls;
  DESCRIBE(SettingsPrefab, (), analyticsManager, assetBundleManagerSettings, networkServiceSettings, locale,
           gameUrls)

  bool isInited = false;
};

}  // namespace app
