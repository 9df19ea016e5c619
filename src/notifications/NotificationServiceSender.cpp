/*
 * Turns packs into text, queues them and lets a single task post them in the order they came. A
 * posting waits for the game's services and for the internet before it goes out. Its failure ends
 * only itself, and the next one follows.
 */
#include "NotificationServiceSender.h"

#include "app/services/ServiceProvider.h"
#include "engine/platform/Http.h"
#include "framework/backend/NetworkService.h"
#include "framework/backend/PlatformNetwork.h"
#include "framework/device/Platform.h"
#include "framework/log/Log.h"

namespace notifications {

using namespace engine;
using framework::Json;
using framework::NetworkService;
namespace Log = framework::Log;

void NotificationServiceSender::Send(const framework::JsonArray& pack, const std::string& url) {
  if (url.empty()) return Log::Error("[NotificationServiceSender] There is no address");
  _postings.push_back({url, pack.ToString()});
  // A running SendAll looks at the queue again after each posting, so it takes this one along.
  if (!_sending.IsRunning()) _sending = _tasks.Run(SendAll());
}

Task<> NotificationServiceSender::SendAll() {
  while (!_postings.empty()) {
    // A copy, because pop_front destroys the element while its strings are still needed.
    const Posting posting = _postings.front();
    _postings.pop_front();
    Log::Trace("[NotificationServiceSender] Post url: {0}\nData: {1}", posting.url, posting.data);
    if (!framework::Platform::IsDebug()) co_await _tasks.Run(PostDataTo(posting.url, posting.data));
  }
}

// The session stands in the address and in a cookie, and in no log.
Task<> NotificationServiceSender::PostDataTo(std::string url, std::string data) {
  co_await app::ServiceProvider::WaitForInitialization();
  co_await framework::Platform::WaitForInternetConnection();
  const std::string session = "sid=" + NetworkService::SessionIdentifier();
  // The session is joined with "&", so the address must already have a query, such as "?v=1".
  const HttpReply reply =
      co_await Http::Send({.address = url + "&" + session, .body = data, .headers = {{"Cookie", session}}});
  if (!reply.IsGood()) co_return Log::Error("[NotificationServiceSender] WWW Error\n{0}", reply.error);
  const auto answer = Json::Parse(reply.body);
  if (!answer || !answer->AsObject() || answer->AsObject().GetString("status") != "success")
    Log::Error("[NotificationServiceSender] Bad status!\n{0}", reply.body);
}

}  // namespace notifications
