/*
 * Carries packs of commands to the server over HTTP and turns whatever comes back into a
 * BackEndResult. InvokeAsync builds address and headers at once and starts Transfer as a task of
 * the world, which waits for the network, writes the body and sends it. Replies, timeouts and
 * exceptions while sending all pass through ResultOf, so the caller sees failures of the
 * connection in the same form as refusals by the server.
 */
#include "BackendProviderEngine.h"

#include "PlatformNetwork.h"
#include "engine/World.h"
#include "engine/platform/Http.h"
#include "framework/device/Launchers.h"
#include "framework/values/DateTime.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework {

namespace {

constexpr size_t maxCommandName = 128;  // bounds the length of the address

using OnResult = std::function<void(const BackEndResult&)>;

double Now() { return engine::World::Current().Now().real; }

BackEndResult ResultOf(const engine::HttpReply& reply, bool isTimeUp) {
  constexpr int tooLong = 413;  // sending the same once more is no use
  if (reply.error.empty()) return BackendProviderEngine::ReadReply(reply.body);
  // A status of 0 means that no HTTP answer came. Only then, and with the time used up, does "Time
  // out!" replace the error; an error that came with a status keeps its own text.
  return BackEndResult(CommandStatus::Error, reply.status == tooLong ? ERR_REQUEST_FORMAT : ERR_NETWORK_ERROR,
                       reply.status == 0 && isTimeUp ? "Time out!" : reply.error);
}

// Whoever sent the pack waits for an answer, whatever breaks on the way.
engine::Task<> Transfer(engine::HttpRequest request, CommandsPack commands, OnResult onResult) {
  // Fixed before the wait for the network, so that waiting and sending share one limit.
  const double end = Now() + request.timeLimit;
  const auto deliver = [end, onResult](const engine::HttpReply& reply) {
    onResult(ResultOf(reply, Now() >= end));
  };
  co_await engine::Until([end] { return Platform::HasInternetConnection() || Now() >= end; });
  // The time is up here, so ResultOf reports this as "Time out!".
  if (Now() >= end) co_return deliver({.error = "No network"});

  engine::HttpCall call;
  try {
    // Written only after the wait, because the body contains the time of sending.
    request.body = BackendProviderEngine::WriteRequest(commands);
    // What the wait has left over: after 10 of 15 seconds offline, 5 remain.
    request.timeLimit = end - Now();
    call = engine::Http::Send(std::move(request), deliver);
  } catch (const std::exception& error) {
    co_return deliver({.error = error.what()});
  }
  co_await call;
}

// Requests go on when those who sent them are gone: the server shall get them whole.
const engine::PerWorld<engine::Tasks> transfers;

class BackendEngineAPI : public IBackend {
 public:
  BackendEngineAPI(std::string_view address, int timeoutMilliseconds)
      : _address(address), _timeout(timeoutMilliseconds / 1000.0) {
    // BuildAddress appends its own "?", and an address can have only one query.
    if (_address.contains('?')) throw ArgumentError("Query not supported in address", "address");
  }

  void InvokeAsync(const CommandsPack& commands, OnResult onResult, bool commandTypeAsync) override {
    engine::HttpRequest request{.address = BuildAddress(commands, commandTypeAsync),
                                .headers = {{"Content-Type", "application/json"}},
                                .timeLimit = _timeout};
    // Taken when the command is handed over. A session that changes while the transfer waits for
    // the network doesn't change this request.
    if (!sessionIdentifier.empty()) request.headers["Cookie"] = "sid=" + sessionIdentifier;
    // Transfer takes the pack by value, since the caller's may be gone before the network is back.
    transfers->Run(Transfer(std::move(request), commands, std::move(onResult)));
  }

 private:
  std::string BuildAddress(const CommandsPack& commands, bool commandTypeAsync) const {
    // A quiet pack of two commands for user 7 gives
    // "?stats=on&uid=7&cmd=user.profile,user.getOptions". Parts without a value are left out.
    std::string query;
    const auto add = [&](const std::string& parameter) { query += (query.empty() ? "?" : "&") + parameter; };
    if (commandTypeAsync) add("stats=on");
    if (userIdentifier) add("uid=" + URLUtil::Escape(*userIdentifier));
    if (const std::string names = GetCommandNames(commands); !names.empty()) add("cmd=" + names);
    return _address + query;
  }
  static std::string GetCommandNames(const CommandsPack& commands) {
    std::string names;
    for (const JsonObject& command : commands.AsObjects())
      if (const std::string name = command.GetString("cmd"); !name.empty())
        names += (names.empty() ? "" : ",") + URLUtil::Escape(name);
    // The cut affects only the address; the body still holds the commands in full.
    return names.substr(0, maxCommandName);
  }

  const std::string _address;
  const double _timeout;  // seconds
};

}  // namespace

std::unique_ptr<IBackend> BackendProviderEngine::Create(std::string_view address,
                                                        int timeoutMilliseconds) const {
  return std::make_unique<BackendEngineAPI>(address, timeoutMilliseconds);
}

std::string BackendProviderEngine::WriteRequest(const CommandsPack& commands) {
  return JsonObject{{"time", StringConverter::ServerDateToString(DateTime::Now())}, {"commands", commands}}
      .ToString();
}

BackEndResult BackendProviderEngine::ReadReply(std::string_view text) {
  const auto failure = [](int64_t code, const std::string& message) {
    return BackEndResult(CommandStatus::Error, code, message);
  };
  // An empty reply is read as null and so gets the code for a missing object, not the one for
  // broken JSON.
  const std::optional<Json> reply = Json::Parse(text.empty() ? "null" : text);
  if (!reply) return failure(ERR_RESPONCE_FORMAT_NOT_JSON, "Reply is not JSON");
  if (reply->IsNull())
    return failure(ERR_RESPONCE_FORMAT_NOT_OBJECT, "JSON parser returns null.\n" + std::string(text));
  if (!reply->AsObject())
    return failure(ERR_RESPONCE_FORMAT_NOT_OBJECT, "Invalid return type: " + std::string(reply->TypeName()));
  return BackEndResult(reply->AsObject());
}

}  // namespace framework
