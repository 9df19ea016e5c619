#include "Platform.h"

#include <atomic>
#include <cmath>

#include "FPSInfo.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/values/Errors.h"

namespace framework {

static const engine::PerWorld<bool> isDebugRun;

bool Platform::IsDebug() { return *isDebugRun; }
void Platform::SetDebug(bool isDebug) { *isDebugRun = isDebug; }

std::string Platform::Os() { return std::string(engine::NameOf(engine::Device::Facts().platform)); }
std::string Platform::OsVersion() { return engine::Device::Facts().system; }

static const engine::PerWorld<std::optional<bool>> devicePhone;

bool Platform::IsDevicePhone() {
  if (*devicePhone) return **devicePhone;
  const auto platform = engine::Device::Facts().platform;
  if (platform != engine::Platform::Android && platform != engine::Platform::IPhone) return false;
  const engine::Vector2 screen = engine::World::Current().screen;
  const float dpi = engine::Device::Dpi();
  return std::hypot(screen.x, screen.y) / (dpi > 0 ? dpi : 160) <= 6;
}
void Platform::SetDevicePhone(std::optional<bool> isPhone) { *devicePhone = isPhone; }

std::string Platform::PersistentDataPath() { return engine::World::Current().folder; }

std::string Platform::TryGetPathInPersistentDataPath(std::string_view name) {
  if (name.empty()) throw ArgumentNullError("name");
  const std::string folder = PersistentDataPath();
  return folder.empty() ? "" : folder + "/" + std::string(name);
}

int Platform::CurrentManagedThreadId() {
  if (engine::World::Current().IsMainThread()) return 1;
  static std::atomic<int> count = 1;
  thread_local const int id = ++count;
  return id;
}

float Platform::Fps() { return FPSInfo::Median(); }

}  // namespace framework
