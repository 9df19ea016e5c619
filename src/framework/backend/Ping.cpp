/*
 * Finds out whether the internet answers by sending one web request and timing it. The request
 * comes from an exchangeable builder and its reply becomes a PingResult; the null service sends
 * nothing and reports success at once.
 */
#include "Ping.h"

#include "engine/World.h"

namespace framework {

engine::Task<PingResult> NullPingService::Ping() { co_return PingResult(); }

PingViaEngineWebRequest::PingViaEngineWebRequest(std::string uri, RequestBuilder builder)
    : _uri(std::move(uri)), _builder(std::move(builder)) {}

static engine::Task<PingResult> SendPing(engine::HttpRequest request) {
  const double start = engine::World::Current().Now().real;
  const engine::HttpReply reply = co_await engine::Http::Send(std::move(request));
  co_return PingResult{reply.IsGood(), reply.error, engine::World::Current().Now().real - start,
                       reply.status != 0};
}
engine::Task<PingResult> PingViaEngineWebRequest::Ping() { return SendPing(_builder(_uri)); }

engine::HttpRequest PingViaEngineWebRequest::BuildEngineWebRequestForPing(const std::string& uri) {
  // The random number makes a repeated address unlikely, so a cache that ignores the header has no
  // stored reply to match.
  return {.address = uri + "?r=" + std::to_string(engine::World::Current().random.Range(0.0f, 1.0f)),
          .headers = {{"Cache-Control", "no-store"}},
          .timeLimit = 3};
}

}  // namespace framework
