#include "Launchers.h"

#include <fmt/format.h>

#include <ranges>

#include "AndroidJava.h"
#include "engine/platform/Device.h"
#include "framework/log/Log.h"

namespace framework {

void URLUtil::OpenURL(const std::string& url) {
  if (!url.empty()) engine::Device::OpenAddress(url);
}

std::string URLUtil::Escape(std::string_view text) {
  constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
  std::string escaped;
  for (const char letter : text)
    if (plain.contains(letter))
      escaped += letter;
    else
      escaped += fmt::format("%{:02X}", uint8_t(letter));
  return escaped;
}

void MailHelper::SendEmail(std::string_view email, std::string_view subject, std::string_view body) {
  std::string address = URLUtil::Escape(email);
  if (const size_t at = address.find("%40"); at != std::string::npos) address.replace(at, 3, "@");
  URLUtil::OpenURL(
      fmt::format("mailto:{}?subject={}&body={}", address, URLUtil::Escape(subject), URLUtil::Escape(body)));
}

static constexpr auto launcher = "AppLauncher";

void AppLauncher::OpenFacebookURL(const std::string& url) {
  if (AndroidJava::IsAvailable())
    AndroidJava::CallStatic(launcher, "OpenFacebookURL", {url});
  else
    URLUtil::OpenURL(url);
}
void AppLauncher::OpenDeviceSettings() { AndroidJava::CallStatic(launcher, "OpenSettings"); }

std::map<std::string, std::string> WebGLUtils::ParseUrlParams(std::string_view urlParams) {
  std::map<std::string, std::string> values;
  for (const auto piece : std::views::split(urlParams, '&')) {
    const std::string_view text(piece.begin(), piece.end());
    const size_t equals = text.find('=');
    if (equals != text.npos && equals == text.rfind('='))
      values[std::string(text.substr(0, equals))] = text.substr(equals + 1);
  }
  return values;
}

void Toast::Show(const std::string& text) {
  if (!AndroidJava::IsAvailable()) return Log::Error("[Toast] {0}", text);
  try {
    AndroidJava::CallStatic("Toast", "Show", {text});
  } catch (...) {
    Log::WriteException();
  }
}

void AndroidIntent::Broadcast(const std::string& action, const JsonObject& extras) {
  AndroidJava::CallStatic("IntentCreator", "CreateAndBroadcast",
                          {JsonObject{{"action", action}, {"extras", extras}}.ToString()});
}

}  // namespace framework
