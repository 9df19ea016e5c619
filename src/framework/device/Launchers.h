#pragma once

#include <map>
#include <string>
#include <string_view>

#include "framework/json/Json.h"

// Small doors out of the game: pages, mails, messages of the system.
namespace framework {

namespace URLUtil {

void OpenURL(const std::string& url);
std::string Escape(std::string_view text);  // so that it can stand as one value in an address

}  // namespace URLUtil

namespace MailHelper {

void SendEmail(std::string_view email = "", std::string_view subject = "", std::string_view body = "");

}  // namespace MailHelper

namespace AppLauncher {

void OpenFacebookURL(const std::string& url);
void OpenDeviceSettings();

}  // namespace AppLauncher

namespace NativeReviewRequest {

inline void RequestReview() {}  // these platforms have none

}  // namespace NativeReviewRequest

namespace WebGLUtils {

// "a=1&b=2"; pieces of another form are left out.
std::map<std::string, std::string> ParseUrlParams(std::string_view urlParams);

}  // namespace WebGLUtils

namespace Toast {

// A message over everything, which goes by itself. Where the system has none it goes to the log.
void Show(const std::string& text);

}  // namespace Toast

namespace AndroidIntent {

void Broadcast(const std::string& action, const JsonObject& extras);

}  // namespace AndroidIntent

}  // namespace framework
