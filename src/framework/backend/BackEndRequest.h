#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "BackEndResult.h"
#include "Command.h"
#include "RequestStateListener.h"
#include "engine/Ref.h"
#include "engine/Task.h"

namespace framework {

// The way of every command to the server. Each call ends in one of its two callbacks, unless Reset comes
// first; the success callback gets the command's data, the other one a result whose fatal error says what
// went wrong.
//
//   BackEndRequest::CallWithSession("slot.spin", spin, IfAlive(this, &Machine::Play), onError);
class BackEndRequest : public engine::Object {
 public:
  using OnRequest = std::function<void(const JsonObject& data)>;
  using OnError = std::function<void(const BackEndResult& result)>;

  // For what comes before the session. Without an onError, failures are logged.
  static engine::TaskHandle Call(std::string_view command, const Json& args, OnRequest onRequest = nullptr,
                                 OnError onError = nullptr);
  // Waits for a session. If the server has forgotten it, the command is sent once more with the next one.
  static void CallWithSession(std::string_view command, const Json& args, OnRequest onRequest = nullptr,
                              OnError onError = nullptr);
  // For commands that nobody waits for. The reports reach the server some time, also after a restart or a
  // crash of the game, in rare cases twice.
  static void CallOneWay(std::string_view command, const Json& args) { CallOneWay(Command(command, args)); }
  static void CallOneWay(const Command& command);
  // The same for reports that may get lost: when too many of a name wait, the oldest of them go.
  static void ReportOneWay(std::string_view command, const Json& args);
  static bool CleanupPack();  // drops the one-way commands that still wait; false when the disk fails

  // Forgets all calls that are under way, without calling back. One-way commands stay.
  static void Reset();

  static void AddListener(const engine::Ref<IRequestStateListener>& listener);
  static void RemoveListener(const engine::Ref<IRequestStateListener>& listener);

  // A pack of several commands, sent at once and as it is:
  //
  //   const auto request = std::make_shared<BackEndRequest>(pack);
  //   co_await request->DoRequest();
  //   for (...) BackEndRequest::ExtractRequestResult(*request, id, onRequest, onError);
  explicit BackEndRequest(CommandsPack pack) : _pack(std::move(pack)) {}
  explicit BackEndRequest(const Command& command) : _pack(command), _commandId(command.Id()) {}
  engine::TaskHandle DoRequest();
  engine::Task<> Process();  // sends the request as part of the caller's own task
  // Waits for a session before it sends the pack. If the server has forgotten the session, the pack is sent
  // once more with the next one.
  engine::Task<> ProcessInSession();

  const BackEndResult& Result() const { return _result; }  // none before the reply
  bool IsAnswered() const;  // the reply could be read: the server is there, even if it refuses everything
  // Calls back with what became of one command.
  static void ExtractRequestResult(const BackEndRequest& request, int64_t commandId,
                                   const OnRequest& onRequest, const OnError& onError);
  // Of a request with a single command.
  CommandResult GetCommandStatus() const;
  JsonObject GetCommandResult() const;  // an error unless it went well

  std::string ToString() const;  // for logs

  bool isCommandTypeAsync = false;  // tells the server that nobody waits for the answer

 private:
  friend class OneWayQueue;
  using Shared = std::shared_ptr<BackEndRequest>;
  struct Outcome {
    JsonObject data;
    BackEndResult error;  // when there is no data
    int64_t Code() const { return data ? ERR_SUCCESS : error.FatalError().Code(); }
  };

  static engine::Task<> CallAlone(Shared request, OnRequest onRequest, OnError onError);
  static engine::Task<> CallInSession(Shared request, OnRequest onRequest, OnError onError);
  static engine::Task<Outcome> Send(Shared request, bool needsSession);
  static void Deliver(const Outcome& outcome, const OnRequest& onRequest, const OnError& onError);
  static void HandleErrorResult(const BackEndRequest& request);
  static void DefaultErrorHandler(const BackEndResult& result);
  static void DefaultCommandHandler(const CommandResult& result);

  Outcome OutcomeOf(int64_t commandId) const;
  bool ForgetSession() const;

  CommandsPack _pack;
  std::optional<int64_t> _commandId;
  std::string _session;  // with which the pack was sent last
  BackEndResult _result = nullptr;
};

}  // namespace framework
