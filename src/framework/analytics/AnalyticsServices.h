#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/Event.h"

namespace framework {

// What the analytics services' own libraries do for the game. A build for phones brings them; a tracker whose
// library is missing doesn't start.

class IAppsFlyer {
 public:
  virtual ~IAppsFlyer() = default;
  virtual void SetIsDebug(bool isDebug) = 0;
  virtual void Init(const std::string& developerKey) = 0;
  virtual void Start() = 0;
  virtual void UpdateServerUninstallToken(const std::string& token) = 0;
  virtual void SendEvent(const std::string& name, const std::map<std::string, std::string>& values) = 0;
  virtual std::string Id() { return ""; }  // of this installation, once it is known
};

class IFacebook {
 public:
  enum class State { NotInitialized, InitializationInProgress, Initialized };

  virtual ~IFacebook() = default;
  virtual State GetState() = 0;
  virtual void Init(std::function<void()> onInit) = 0;  // calls back at once when it is ready already
  virtual void ActivateApp() = 0;
  virtual void LogAppEvent(const std::string& name, std::optional<float> valueToSum) = 0;
  virtual void LogPurchase(double amount, const std::string& currency) = 0;
};

// On the template that the Google tracker copies.
class IGoogleAnalytics {
 public:
  virtual ~IGoogleAnalytics() = default;
  virtual void StartSession(const std::string& bundleVersion) = 0;
  virtual void LogEvent(const std::string& category, const std::string& action, int64_t value) = 0;
  virtual void LogScreen(const std::string& name) = 0;
  virtual void LogItem(const std::string& transactionId, const std::string& name, const std::string& sku,
                       const std::string& category, double price, int64_t quantity,
                       const std::string& currency) = 0;
};

struct AnalyticsServices {
  static AnalyticsServices& Current();

  std::shared_ptr<IAppsFlyer> appsFlyer;
  std::shared_ptr<IFacebook> facebook;
  // By which the device's push service knows the app; empty until it tells. Then the event follows.
  std::string pushToken;
  engine::Event<const std::string& /*token*/> TokenRefresh;
};

}  // namespace framework
