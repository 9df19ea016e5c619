/*
 * Takes the token out of the link that opened the game, sends both to the server and turns the
 * reply into a bonus, an error text or nothing.
 */
#include "DeepLinkTrack.h"

#include <curl/curl.h>

#include <memory>

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"
#include "framework/log/Log.h"
#include "framework/texts/StringUtils.h"
#include "framework/values/Errors.h"

namespace app {

using framework::Json;
using framework::JsonObject;

static const SharedCommands<IDeepLinkTrack> deepLinkTrack(MakeCommands<DeepLinkTrack>);

static std::string PathOf(const std::string& url) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address(curl_url(), curl_url_cleanup);
  char* path = nullptr;
  // Without CURLU_NON_SUPPORT_SCHEME curl would refuse the game's own scheme. CURLU_URLDECODE
  // turns %20 in the path into a space.
  if (curl_url_set(address.get(), CURLUPART_URL, url.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK ||
      curl_url_get(address.get(), CURLUPART_PATH, &path, CURLU_URLDECODE) != CURLUE_OK)
    throw framework::FormatError("The link can't be read: " + url);
  // The string is built from the path before the temporary pointer frees curl's buffer.
  return std::unique_ptr<char, decltype(&curl_free)>(path, curl_free).get();
}

std::optional<std::string> DeepLinkTrack::TokenOf(const std::string& url) {
  if (url.empty()) return {};
  return std::string(framework::StringUtils::Trim(PathOf(url), " /\\"));
}

// A response wins over an error text; with neither, the bonus is null.
static Bonus::Link ReadBonus(const JsonObject& data) {
  if (const JsonObject response = data.GetObject("response")) return Bonus::ParseDeepLinkBonus(response);
  const std::string error = data.GetString("error");
  return error.empty() ? nullptr : Bonus::CreateWithErrorMessage(error);
}

void DeepLinkTrack::Track(const std::string& url, std::function<void(Bonus::Link)> onSuccess,
                          std::function<void(const std::string& error)> onError) {
  // A link that can't be read throws here, before anything is sent and without a call of onError.
  const auto token = TokenOf(url);
  framework::Log::Trace("[DeepLinkTrack] Track URL:{0} Token:{1}", url, token.value_or(""));
  const CommandName command("deepLink.track", !url.empty());  // only a link may bring something
  CommandReply::Ask(_serverConnection, command,
                    {{"token", token ? Json(*token) : Json()}, {"url", url}, {"v2", true}}, ReadBonus,
                    std::move(onSuccess), std::move(onError));
}

}  // namespace app
