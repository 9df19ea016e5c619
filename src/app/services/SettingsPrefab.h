/*
 * Holds references to the settings assets that the start uses, together with the state of their
 * initialization. Load() finds the object for a project, and Initialize() must follow before
 * IsInited() is true.
 */
#pragma once

#include "ServiceProvider.h"
#include "SlotGameUrls.h"
#include "app/reports/KernelPanic.h"
#include "framework/analytics/AnalyticsManager.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "framework/bundles/AssetBundleManagerSettings.h"
#include "framework/texts/LocaleProviderResource.h"

namespace app {

// The settings of this game that the start needs. Features find theirs by name:
// `assets.Find<VideoAdSettings>("VideoAdSettings")`.
class SettingsPrefab : public engine::Object {
 public:
  static SettingsPrefab& Load(ProjectType project);
  void Initialize(SlotGlobalEvents& globalEvents);
  bool IsInited() const { return _isInited; }

  // Needs assetBundleManagerSettings to be set; Initialize() checks it before each use.
  const std::string& GetBuildVersion() const { return assetBundleManagerSettings->GetVersion(); }

  // Initialize() copes with an unset analyticsManager, assetBundleManagerSettings, locale,
  // kernelPanic or kernelPanicHandler by leaving out the step that needs it. It doesn't touch
  // networkServiceSettings or gameUrls.
  engine::Ref<framework::AnalyticsManager> analyticsManager;
  engine::Ref<framework::AssetBundleManagerSettings> assetBundleManagerSettings;
  engine::Ref<framework::NetworkServiceSettings> networkServiceSettings;
  engine::Ref<framework::LocaleProviderResource> locale;
  engine::Ref<SlotGameUrls> gameUrls;
  engine::Ref<KernelPanic> kernelPanic;
  engine::Ref<KernelPanicHandler> kernelPanicHandler;
  DESCRIBE(SettingsPrefab, (), analyticsManager, assetBundleManagerSettings, networkServiceSettings, locale,
           gameUrls, kernelPanic, kernelPanicHandler)

 private:
  void StartAnalytics(SlotGlobalEvents& globalEvents);

  bool _isInited = false;
  engine::Connection _userLoggedIn;
};

}  // namespace app
