/*
 * Gives the device an identifier that is worked out once and then kept for the life of the
 * process. A usable identifier among the traits is returned as it is; otherwise one is made by
 * hashing the platform and hardware traits. The hash depends on the order and format of those
 * traits, so a change to either gives devices new identifiers.
 */
#include "DeviceId.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <thread>

#include "Digest.h"
#include "StringConverter.h"

namespace framework::DeviceId {

static constexpr std::string_view invalidDeviceId[] = {
    "cd9e459ea708a948d5c2f5a6ca8838cf", "21371d265b5711b289344b479f583909",
    "a739e25e1b02fac2c9d8f5d10fbc8856", "5284047f4ffb4e04824a2fd1d1f0cd62", "n/a"};

bool IsValidDeviceId(std::string_view id) {
  return !id.empty() && std::ranges::find(invalidDeviceId, id) == std::end(invalidDeviceId);
}

std::string MakeDeviceId(const Traits& traits) {
  std::string text = traits.platform;
  // The longer side comes first, so turning the screen changes nothing: 1080 by 1920 and 1920 by
  // 1080 both give 19201080.
  if (traits.isMobile)
    text +=
        fmt::format("{}{}{}{}{}", traits.uniqueIdentifier, std::max(traits.screenWidth, traits.screenHeight),
                    std::min(traits.screenWidth, traits.screenHeight), StringConverter::ToString(traits.dpi),
                    traits.model);
  text += fmt::format("{}{}{}{}{}{}", traits.graphicsName, traits.graphicsVendor, traits.graphicsMemory,
                      traits.processorCount, traits.processorType, traits.systemMemory);
  return "G-" + Digest::MD5(text);
}

std::string GetDeviceId(const Traits& traits) {
  return IsValidDeviceId(traits.uniqueIdentifier) ? traits.uniqueIdentifier : MakeDeviceId(traits);
}

// An empty start matches the first line; a file that can't be opened gives an empty string.
static std::string LineOf(const char* path, std::string_view start) {
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);)
    if (line.starts_with(start)) return line;
  return "";
}

static Traits TraitsOfThisDevice() {
  Traits traits;
  traits.platform = "LinuxPlayer";
  // The machine's own identifier is confidential; what others see is made of it.
  if (const std::string machine = LineOf("/etc/machine-id", ""); !machine.empty())
    traits.uniqueIdentifier = Digest::MD5("slots" + machine);
  traits.processorCount = int(std::thread::hardware_concurrency());
  traits.processorType = LineOf("/proc/cpuinfo", "model name");
  // Dividing by 1024 before multiplying keeps the product small: 4194304 pages of 4096 bytes
  // become 4096, then 16777216, then 16384 megabytes.
  traits.systemMemory = int(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024);
  return traits;
}

const std::string& GetDeviceId() {
  static const std::string id = GetDeviceId(TraitsOfThisDevice());
  return id;
}

}  // namespace framework::DeviceId
