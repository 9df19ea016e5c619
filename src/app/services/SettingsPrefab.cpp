/*
 * Provides the game's settings as a service in two stages. The first finds the asset for the
 * current project; the second initializes it with the global events and only then hands it out as
 * ServiceProvider::settings, so whoever needs that service gets it initialized. Initialization
 * sets up error reporting, texts and analytics in this order.
 */
#include "SettingsPrefab.h"

#include "ServiceInitializer.h"
#include "SlotGlobalEvents.h"
#include "app/accounts/ISocialNetworkManager.h"
#include "app/player/UserServices.h"
#include "app/reports/CrashDetector.h"
#include "app/reports/ExceptionLogger.h"
#include "engine/World.h"
#include "engine/content/Settings.h"
#include "framework/analytics/GameAnalytics.h"
#include "framework/log/Log.h"

namespace app {

using namespace engine;
using framework::SlotsAnalyticsContext;

REGISTER_SETTINGS(SettingsPrefab)

static constexpr Service<SettingsPrefab> settingsPrefab{"settingsPrefab"};

// The assets own them.
static std::shared_ptr<SettingsPrefab> Share(SettingsPrefab& settings) {
  // An aliasing pointer made from an empty one has no owner count and deletes nothing, so it is
  // valid only as long as the asset is.
  return {std::shared_ptr<void>(), &settings};
}

static const ServiceInitializer settingsPrefabLoaderInitializer(settingsPrefab,
                                                                Needs(ServiceProvider::projectType),
                                                                [](ProjectType project) {
                                                                  return Share(SettingsPrefab::Load(project));
                                                                });

static const ServiceInitializer settingsPrefabInitializer(
    ServiceProvider::settings, Needs(settingsPrefab, ServiceProvider::globalEvents),
    [](Ref<SettingsPrefab> settings, Ref<SlotGlobalEvents> globalEvents) {
      settings->Initialize(*globalEvents);
      return Share(*settings);
    });

SettingsPrefab& SettingsPrefab::Load(ProjectType project) {
  const std::string name = "Settings." + std::string(NameOf(project));
  const auto settings = World::Current().assets.Find<SettingsPrefab>(name);
  if (!settings) throw framework::InvalidOperationError("Can't find settings resource:" + name);
  return *settings;
}

// May run again on the same asset after a restart, so the flag is cleared first and set only at
// the end; if a step throws, it stays false. A missing locale is logged and doesn't stop the
// start.
void SettingsPrefab::Initialize(SlotGlobalEvents& globalEvents) {
  _isInited = false;
  ExceptionLogger::Init();
  if (assetBundleManagerSettings) ExceptionLogger::SetGameVersion(GetBuildVersion());
  KernelPanic::Init();
  CrashDetector::Init();
  if (locale)
    locale->Initialize();
  else
    framework::Log::Error("Locale not set.");
  // Once it can show the player texts.
  if (kernelPanic && kernelPanicHandler) kernelPanic->Initialize(kernelPanicHandler);
  if (analyticsManager && assetBundleManagerSettings) StartAnalytics(globalEvents);
  _isInited = true;
}

// Handed to the analytics as a function, since the settings may be ready before the user is.
// Find() gives null for a service that isn't there, so each field is filled from what exists at
// the time of the call.
static SlotsAnalyticsContext::User UserForAnalytics() {
  SlotsAnalyticsContext::User user;
  const auto* services = ServiceProvider::userServices.Find();
  user.isInitialized = services;
  if (services && services->UserData()) user.isTester = services->UserData()->isTester;
  if (const auto* info = ServiceProvider::userInfo.Find()) user.id = info->UserId();
  if (const auto* networks = ServiceProvider::socialNetworkManager.Find())
    user.defaultSocialNetworkName = networks->DefaultNetworkStringName();
  return user;
}

// Both analyticsManager and assetBundleManagerSettings must be set, which Initialize() checks
// before the call.
void SettingsPrefab::StartAnalytics(SlotGlobalEvents& globalEvents) {
  analyticsManager->Init(std::make_shared<SlotsAnalyticsContext>(GetBuildVersion(), UserForAnalytics));
  _userLoggedIn = globalEvents.OnUserLoggedIn.Connect([](const ISocialNetworkLight& network) {
    if (network.IsRealNetwork()) framework::TrackGameEvent::LogLogin();
  });
}

}  // namespace app
