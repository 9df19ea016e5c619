#include "DeviceId.h"

#include <fmt/format.h>

#include <algorithm>

#include "Platform.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/values/Digest.h"
#include "framework/values/StringConverter.h"

namespace framework::DeviceId {

static constexpr std::string_view invalidDeviceId[] = {
    "cd9e459ea708a948d5c2f5a6ca8838cf", "21371d265b5711b289344b479f583909",
    "a739e25e1b02fac2c9d8f5d10fbc8856", "5284047f4ffb4e04824a2fd1d1f0cd62", "n/a"};

bool IsValidDeviceId(std::string_view id) {
  return !id.empty() && std::ranges::find(invalidDeviceId, id) == std::end(invalidDeviceId);
}

std::string MakeDeviceId(const Traits& traits) {
  std::string text = traits.platform;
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

static Traits TraitsOfThisDevice() {
  const engine::DeviceFacts& facts = engine::Device::Facts();
  const engine::Vector2 screen = engine::World::Current().screen;
  return {.uniqueIdentifier = engine::Device::Id(),
          .platform = Platform::Os(),
          .isMobile = facts.kind == engine::DeviceKind::Handheld,
          .screenWidth = int(screen.x),
          .screenHeight = int(screen.y),
          .dpi = engine::Device::Dpi(),
          .model = facts.model,
          .graphicsName = facts.graphicsName,
          .graphicsVendor = facts.graphicsVendor,
          .graphicsMemory = facts.graphicsMemory,
          .processorCount = facts.processorCount,
          .processorType = facts.processor,
          .systemMemory = facts.memory};
}

const std::string& GetDeviceId() {
  static const engine::PerWorld<std::string> id;
  if (id->empty()) *id = GetDeviceId(TraitsOfThisDevice());
  return *id;
}

}  // namespace framework::DeviceId
