#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Describe.h"

namespace engine {

enum class Platform { Android, IPhone, Web, Desktop };
enum class DeviceKind { Unknown, Handheld, Console, Desktop };
enum class Reachability { NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork };
DESCRIBE_ENUM(Platform, Android, IPhone, Web, Desktop)
DESCRIBE_ENUM(DeviceKind, Unknown, Handheld, Console, Desktop)
DESCRIBE_ENUM(Reachability, NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork)

// What is known of the device. These are the facts of a common phone, unless the game is told to run as
// something else.
struct DeviceFacts {
  Platform platform = Platform::Android;
  DeviceKind kind = DeviceKind::Handheld;
  std::string model = "Phone A13";
  std::string name = "Phone";
  std::string system = "Android OS 13 / API-33 (TP1A.220624)";
  std::string locale = "en_US";  // the language and land that the player chose for it
  float inches = 5.8f;           // across its screen
  int memory = 4096;             // megabytes, like the graphics memory
  int processorCount = 8;
  std::string processor = "ARM64 FP ASIMD AES";

  std::string graphicsName = "Mobile Graphics 600";
  std::string graphicsVendor = "Mobile Graphics";
  std::string graphicsVersion = "OpenGL ES 3.2";
  int graphicsMemory = 1024;
  int shaderLevel = 50;
  int largestTexture = 8192;
  int renderTargets = 8;
  bool has3DTextures = true;
  std::vector<std::string> textureFormats{"RGBA32", "RGBA4444", "ETC2_RGBA8", "ASTC_4x4"};

  Reachability reachability = Reachability::ReachableViaLocalAreaNetwork;
  bool isAppFromStore = true;  // and not installed from a file

  bool Supports(std::string_view textureFormat) const;

  DESCRIBE(DeviceFacts, (), platform, kind, model, name, system, locale, inches, memory, processorCount,
           processor, graphicsName, graphicsVendor, graphicsVersion, graphicsMemory, shaderLevel,
           largestTexture, renderTargets, has3DTextures, textureFormats, reachability, isAppFromStore)
};

// The device that the game runs on, or is told that it runs on: an Android phone unless said otherwise.
class Device {
 public:
  static void RunAs(Platform platform);
  // Tests and scripts change them.
  static DeviceFacts& Facts();
  static const std::string& Id();     // stays the same on this device
  static float Dpi();                 // dots per inch of the screen
  static std::string LanguageName();  // "Russian"

  // Shows a web page (http or https) outside the game, or starts a mail (mailto); false for any other
  // address. Without a display it is only noted down.
  static bool OpenAddress(const std::string& address);
  static const std::vector<std::string>& OpenedAddresses();

  static void SetClipboard(const std::string& text);
  static std::string Clipboard();

  // Keeps the screen from going dark while nobody touches it.
  static void KeepAwake(bool awake);
};

}  // namespace engine
