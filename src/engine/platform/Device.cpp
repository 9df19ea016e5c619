/*
 * Keeps for each world the facts of the device it is told to run on, its id, the addresses it
 * opened and its clipboard. The facts are fixed texts and numbers chosen by platform; only the
 * locale is asked from the system, and only with a display. The display also decides whether web
 * pages, clipboard and screen saver reach SDL or the calls stay within the game.
 */
#include "Device.h"

#include <SDL.h>
#include <unicode/locid.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <cmath>

#include "Preferences.h"
#include "engine/World.h"

namespace engine {

namespace {

// Without a display the game disturbs nobody and finds the same device everywhere.
bool HasDisplay() {
  // Null as long as SDL's video isn't started, which counts as no display.
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver && driver != std::string_view("dummy") && driver != std::string_view("offscreen");
}

// The defaults of DeviceFacts are the Android phone. The iPhone replaces some of them and keeps
// the rest, such as 4096 megabytes of memory.
DeviceFacts FactsOf(Platform platform) {
  DeviceFacts facts;
  facts.platform = platform;
  if (HasDisplay()) facts.locale = icu::Locale::getDefault().getName();
  if (platform == Platform::Android) return facts;
  if (platform == Platform::IPhone) {
    facts.model = "iPhone14,5";
    facts.name = "iPhone";
    facts.system = "iOS 16.5";
    facts.processorCount = 6;
    facts.textureFormats = {"RGBA32", "BGRA32", "RGBA4444", "ETC2_RGBA8", "PVRTC_RGBA4", "ASTC_4x4"};
    return facts;
  }
  facts.kind = DeviceKind::Desktop;
  facts.isAppFromStore = false;
  facts.model = platform == Platform::Web ? "Browser" : "Computer";
  facts.name = facts.model;
  facts.system = "Linux 6.1";
  facts.inches = 15.6f;
  facts.memory = 8192;
  facts.processor = "x86-64";
  facts.graphicsName = "Desktop Graphics";
  facts.graphicsVendor = "Desktop Graphics";
  facts.graphicsVersion = platform == Platform::Web ? "WebGL 2.0" : "OpenGL 4.6";
  facts.largestTexture = 16384;
  facts.textureFormats = {"RGBA32", "BGRA32", "RGBA4444", "DXT5"};
  return facts;
}

struct State {
  DeviceFacts facts = FactsOf(Platform::Android);
  std::string id = Preferences::GetText("deviceId");
  std::vector<std::string> openedAddresses;
  std::string clipboard;
};
const PerWorld<State> device;

bool MayBeOpened(const std::string& address) {
  const auto hasScheme = [&](std::string_view scheme) {
    return SDL_strncasecmp(address.c_str(), scheme.data(), scheme.size()) == 0;
  };
  // The letter is unsigned so that bytes above 127, as in UTF-8, pass: as negative numbers they
  // would count as below the blank.
  return (hasScheme("https://") || hasScheme("http://") || hasScheme("mailto:")) &&
         std::ranges::none_of(address, [](unsigned char letter) { return letter <= ' ' || letter == 127; });
}

}  // namespace

bool DeviceFacts::Supports(std::string_view textureFormat) const {
  return std::ranges::find(textureFormats, textureFormat) != textureFormats.end();
}

// Replaces all facts, also those changed through Facts().
void Device::RunAs(Platform platform) { device->facts = FactsOf(platform); }
DeviceFacts& Device::Facts() { return device->facts; }

const std::string& Device::Id() {
  std::string& id = device->id;
  if (!id.empty()) return id;
  // Reached only without a saved id. The new one is saved at once, so it outlasts a game that is
  // killed.
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[World::Current().random.Range(0, 16)];
  Preferences::SetText("deviceId", id);
  Preferences::Save();
  return id;
}

float Device::Dpi() {
  const Vector2 screen = World::Current().screen;
  // A screen of 1080 by 1920 dots has about 2203 from corner to corner; over 5.8 inches that makes
  // 380.
  return std::round(std::hypot(screen.x, screen.y) / Facts().inches);
}

std::string Device::LanguageName() {
  icu::UnicodeString name;
  std::string text;
  icu::Locale(Facts().locale.c_str()).getDisplayLanguage(icu::Locale::getEnglish(), name).toUTF8String(text);
  return text;
}

bool Device::OpenAddress(const std::string& address) {
  if (!MayBeOpened(address)) {
    // The log gets only what stands before the question mark, so the query stays out of it.
    World::Current().log.Write(Log::Level::Warning,
                               "Neither a web page nor a mail: " + address.substr(0, address.find('?')));
    return false;
  }
  // Noted before SDL tries it, so an address that fails to open is in the list too.
  device->openedAddresses.push_back(address);
  return !HasDisplay() || SDL_OpenURL(address.c_str()) == 0;
}
const std::vector<std::string>& Device::OpenedAddresses() { return device->openedAddresses; }

void Device::SetClipboard(const std::string& text) {
  device->clipboard = text;
  if (HasDisplay()) SDL_SetClipboardText(text.c_str());
}
std::string Device::Clipboard() {
  if (!HasDisplay()) return device->clipboard;
  // SDL leaves it to the caller to free the text, which happens after it was copied into the
  // result.
  const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
  return text.get();
}

void Device::KeepAwake(bool awake) {
  if (!HasDisplay()) return;
  if (awake)
    SDL_DisableScreenSaver();
  else
    SDL_EnableScreenSaver();
}

}  // namespace engine
