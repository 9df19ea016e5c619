#pragma once

#include <optional>
#include <string>
#include <string_view>

// What the game asks about the device and the system that it runs on.
namespace framework::Platform {

// Whether this run is for testers: it shows what players wouldn't understand.
bool IsDebug();
void SetDebug(bool isDebug);
inline constexpr auto engineVersion = "1.0";
std::string Os();
std::string OsVersion();
// Up to 6 inches across. Testers may say otherwise.
bool IsDevicePhone();
void SetDevicePhone(std::optional<bool> isPhone);

std::string PersistentDataPath();  // empty when nothing outlives the run
std::string TryGetPathInPersistentDataPath(std::string_view name);
int CurrentManagedThreadId();  // counted from 1, which is the main thread
float Fps();

}  // namespace framework::Platform
