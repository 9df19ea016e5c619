#pragma once

#include <string>

#include "app/services/ServiceProvider.h"
#include "framework/values/VersionExtension.h"

// Facts about this run that other services are made with.
namespace app {

struct SystemLanguage : engine::Object {
  explicit SystemLanguage(std::string name) : systemLanguageName(std::move(name)) {}
  std::string systemLanguageName;  // "Russian"
};

struct AppVersion : engine::Object, framework::Version {
  explicit AppVersion(const framework::Version& version) : Version(version) {}
};

namespace ServiceProvider {
inline constexpr Service<SystemLanguage> systemLanguage{"systemLanguage"};
inline constexpr Service<AppVersion> appVersion{"appVersion"};
}  // namespace ServiceProvider

}  // namespace app
