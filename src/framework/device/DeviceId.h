#pragma once

#include <string>
#include <string_view>

// By what the server tells devices apart.
namespace framework::DeviceId {

struct Traits {
  std::string uniqueIdentifier;  // as the system gives it
  std::string platform;
  bool isMobile = false;
  int screenWidth = 0;
  int screenHeight = 0;
  float dpi = 0;
  std::string model;
  std::string graphicsName;
  std::string graphicsVendor;
  int graphicsMemory = 0;  // in megabytes
  int processorCount = 0;
  std::string processorType;
  int systemMemory = 0;  // in megabytes
};

// Found out once in a run.
const std::string& GetDeviceId();
std::string GetDeviceId(const Traits& traits);

// Some devices share an identifier that tells nothing.
bool IsValidDeviceId(std::string_view id);
// Made of the traits, for a device without an identifier of its own.
std::string MakeDeviceId(const Traits& traits);

}  // namespace framework::DeviceId
