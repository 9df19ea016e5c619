/*
 * Sends commands to the server and turns each reply into either data or an error for the caller.
 * Call and CallWithSession start a task that goes through Send, which waits for session and
 * connection, then Process, which stores the reply, OutcomeOf, which picks out the command's
 * result, and Deliver, which calls one of the two callbacks. One-way commands go to a queue
 * instead, and HandleErrorResult deals with their replies. Listeners, queue, tasks and the time of
 * the next maintenance probe are shared by all requests of a world.
 */
#include "BackEndRequest.h"

#include <fmt/format.h>

#include "NetworkService.h"
#include "OneWayQueue.h"
#include "PlatformNetwork.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/json/JsonText.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

namespace {

struct Front {
  RequestStateListenerContainer listeners;
  OneWayQueue oneWayQueue;
  double nextProbe = 0;  // real time
  // Call, CallWithSession and DoRequest run their tasks here, which lets Reset stop them together.
  engine::Tasks requests;
};
const engine::PerWorld<Front> front;

constexpr double probeInterval = 5;  // seconds

double Now() { return engine::World::Current().Now().real; }

// While the server is being worked on, a command now and then finds out whether it still is.
bool IsRefusedByMaintenance() {
  if (!NetworkService::IsServerMaintenance()) return false;
  if (Now() < front->nextProbe) return true;
  // This command is let through as the probe. The time moves on before its answer is known, so
  // others don't follow at once: after a probe at second 10, commands are refused until second 15.
  front->nextProbe = Now() + probeInterval;
  return false;
}

// Runs for each reply that Process stores. Any outcome other than the maintenance code, success or
// error, ends the maintenance state.
void NoteMaintenance(const CommandResult& fatalError) {
  const bool maintenance = fatalError && fatalError.Code() == ERR_MAINTENANCE_MODE;
  NetworkService::SetServerMaintenance(maintenance);
  if (maintenance) front->nextProbe = Now() + probeInterval;
}

}  // namespace

// Needs no session and isn't held back by maintenance.
engine::TaskHandle BackEndRequest::Call(std::string_view command, const Json& args, OnRequest onRequest,
                                        OnError onError) {
  const auto request = std::make_shared<BackEndRequest>(Command(command, args));
  // Without a handler of the caller's, errors go to the log.
  if (!onError) onError = DefaultErrorHandler;
  return front->requests.Run(CallAlone(request, std::move(onRequest), std::move(onError)));
}

void BackEndRequest::CallWithSession(std::string_view command, const Json& args, OnRequest onRequest,
                                     OnError onError) {
  // Comes before the request is made and before the default handler is filled in, so a refused
  // command costs no traffic and isn't logged by that handler.
  if (IsRefusedByMaintenance())
    return engine::Fire(onError, BackEndResult(CommandStatus::Error, ERR_MAINTENANCE_MODE, ""));
  // Shared with the coroutine, which keeps the request alive after this function has returned.
  const auto request = std::make_shared<BackEndRequest>(Command(command, args));
  if (!onError) onError = DefaultErrorHandler;
  front->requests.Run(CallInSession(request, std::move(onRequest), std::move(onError)));
}

void BackEndRequest::CallOneWay(const Command& command) { front->oneWayQueue.Add(command); }
void BackEndRequest::ReportOneWay(std::string_view command, const Json& args) {
  front->oneWayQueue.AddReport(Command(command, args));
}
bool BackEndRequest::CleanupPack() { return front->oneWayQueue.Clear(); }
// Stops the running requests only; listeners and the one-way queue stay as they are.
void BackEndRequest::Reset() { front->requests.StopAll(); }

void BackEndRequest::AddListener(const engine::Ref<IRequestStateListener>& listener) {
  front->listeners.AddListener(listener);
}
void BackEndRequest::RemoveListener(const engine::Ref<IRequestStateListener>& listener) {
  front->listeners.RemoveListener(listener);
}

engine::Task<> BackEndRequest::CallAlone(Shared request, OnRequest onRequest, OnError onError) {
  Deliver(co_await Send(request, false), onRequest, onError);
}

engine::Task<> BackEndRequest::CallInSession(Shared request, OnRequest onRequest, OnError onError) {
  Outcome outcome = co_await Send(request, true);
  // The server doesn't know the session. If the command was sent with one, it is sent once more
  // with a new one, and that second outcome is delivered whatever it is.
  if (outcome.Code() == ERR_AUTHORIZATION_REQUIRED_FOR_METHOD && request->ForgetSession()) {
    outcome = co_await Send(request, true);
  } else if (outcome.Code() == ERR_SESSION_EXPIRED) {
    // Here the command isn't repeated, and the caller still gets the error.
    request->ForgetSession();  // the next command has a new one
  } else if (outcome.Code() == ERR_DEVICE_CHANGED &&
             NetworkService::ProcessDeviceChange(outcome.error, onError)) {
    co_return;
  }
  Deliver(outcome, onRequest, onError);
}

engine::Task<BackEndRequest::Outcome> BackEndRequest::Send(Shared request, bool needsSession) {
  // Throws unless the request has a command id of its own, as the requests made by Call and
  // CallWithSession do.
  const int64_t id = request->_commandId.value();
  const std::string tag = std::to_string(id);
  // Holds at once when no session is needed, so both waits below then cost nothing.
  const engine::Until session(
      [needsSession] { return !needsSession || NetworkService::IsSessionIntialized(); });
  co_await engine::Until(session);
  if (!Platform::HasInternetConnection()) front->listeners.OnWaitForInternet();
  co_await Platform::WaitForInternetConnection();
  // Comes even when there was no wait, so a listener has to bear a stop without a start.
  front->listeners.OnWaitForInternetStop();
  co_await engine::Until(session);  // the session may have been lost meanwhile

  // Begin and end carry the same tag, the command's id as text, so that listeners can match them.
  front->listeners.OnBeginRequest(tag, request->_pack.GetObject(0).GetString("cmd"));
  co_await request->Process();
  const Outcome outcome = request->OutcomeOf(id);
  // Listeners get a message only when no usable answer came. An error that the server itself
  // reports gives an empty text here and goes to the caller alone.
  front->listeners.OnEndRequest(tag, request->IsAnswered() ? "" : outcome.error.FatalError().Message());
  co_return outcome;
}

bool BackEndRequest::IsAnswered() const {
  if (!_result) return false;
  const CommandResult error = _result.FatalError();
  const int64_t code = error ? error.Code() : ERR_SUCCESS;
  // These three codes mean that nothing readable came back. Any other error, such as maintenance
  // or a lost session, is still an answer of the server.
  return code != ERR_NETWORK_ERROR && code != ERR_RESPONCE_FORMAT_NOT_JSON &&
         code != ERR_RESPONCE_FORMAT_NOT_OBJECT;
}

// Another command may have found out before that the session is lost, and the next session may be there
// already.
bool BackEndRequest::ForgetSession() const {
  // A request that was sent without a session has none to lose, and false keeps the callers from
  // sending it again.
  if (_session.empty()) return false;
  // Resets only the session this request was sent with. If it went out with "a" and the current
  // one is already "b", then "b" stays and the repeat uses it.
  if (NetworkService::SessionIdentifier() == _session) NetworkService::ResetSessionIdentifier();
  return true;
}

// Leaves the reply in _result and calls no handler. Unlike CallInSession it repeats after an
// expired session too.
engine::Task<> BackEndRequest::ProcessInSession() {
  const engine::Until session(NetworkService::IsSessionIntialized);
  for (int attempt = 0; attempt < 2; ++attempt) {
    co_await engine::Until(session);
    co_await Process();
    const CommandResult error = _result.FatalError();
    const int64_t code = error ? error.Code() : ERR_SUCCESS;
    const bool isLost = code == ERR_AUTHORIZATION_REQUIRED_FOR_METHOD || code == ERR_SESSION_EXPIRED;
    // Ends with the first reply that doesn't concern the session. After a second loss the loop
    // runs out and that error remains as the result.
    if (!isLost || !ForgetSession()) co_return;
  }
}

// The task works on this object's own fields, so the caller must keep the request alive until it
// has finished. It doesn't wait for a session.
engine::TaskHandle BackEndRequest::DoRequest() { return front->requests.Run(Process()); }

engine::Task<> BackEndRequest::Process() {
  // Clears the reply of an earlier run, so that IsAnswered is false until the new one is here.
  _result = nullptr;
  // Noted before sending, because ForgetSession later compares it with the session that is current
  // by then.
  _session = NetworkService::SessionIdentifier();
  const engine::Answer<BackEndResult> answer;
  NetworkService::InvokeAsync(_pack, answer.Success(), isCommandTypeAsync);
  const auto result = co_await answer;
  // Being called back isn't enough: a success without a value is an error of its own.
  if (!result) throw InvalidOperationError("Success signal received, but data not set.");
  _result = *result;
  NoteMaintenance(_result.FatalError());
}

// Lets a caller who holds a finished request pass on the outcome of one command in it.
void BackEndRequest::ExtractRequestResult(const BackEndRequest& request, int64_t commandId,
                                          const OnRequest& onRequest, const OnError& onError) {
  Deliver(request.OutcomeOf(commandId), onRequest, onError);
}

void BackEndRequest::Deliver(const Outcome& outcome, const OnRequest& onRequest, const OnError& onError) {
  // Data decides, so just one of the two callbacks is fired.
  if (outcome.data)
    engine::Fire(onRequest, outcome.data);
  else
    engine::Fire(onError, outcome.error);
}

// Checks from the outside in: a reply at all, an error of the whole request, the command's own
// result, its status, its data. The first that fails gives the error, so data is returned only
// when all have passed.
BackEndRequest::Outcome BackEndRequest::OutcomeOf(int64_t commandId) const {
  const auto failed = [this](int64_t code, std::string message, char separator = '\n') {
    // The request's text is added to help whoever reads the log. An error about a changed device
    // keeps its message as it came, since it may go on to ProcessDeviceChange.
    if (code != ERR_DEVICE_CHANGED) message += separator + ToString();
    return Outcome{nullptr, BackEndResult(CommandStatus::Error, code, message)};
  };
  if (!_result) return failed(ERR_UNDEFINED, "Result is not delivered.");
  if (const CommandResult error = _result.FatalError()) return failed(error.Code(), error.Message(), ' ');
  const CommandsResult results = _result.Result();
  const CommandResult result = results ? results.GetResultById(commandId) : nullptr;
  if (!result) return failed(ERR_RESPONCE_FORMAT_CMD_ID, "Command result not found.");
  if (result.Status() != CommandStatus::Ok) return failed(result.Code(), result.Message());
  // Even a command with the status Ok fails when it brings no data.
  if (!result.Data()) return failed(ERR_RESPONCE_FORMAT_DATA_NOT_SET, "Data field not set.");
  return {result.Data(), nullptr};
}

// Null when there is no reply, no command id or no result under that id, so callers have to check
// it.
CommandResult BackEndRequest::GetCommandStatus() const {
  const CommandsResult results = _result ? _result.Result() : CommandsResult(nullptr);
  return _commandId && results ? results.GetResultById(*_commandId) : nullptr;
}

JsonObject BackEndRequest::GetCommandResult() const {
  // It throws, so each check below can rely on those before it.
  const auto fail = [this](const std::string& message) {
    throw InvalidOperationError(message + (_result ? WriteJsonForLog(_result) : ""));
  };
  if (!_commandId) fail("Command not set");
  if (!_result) fail("Result not retrieved");
  if (_result.FatalError()) {
    // Logged here as well, since the exception's text doesn't single out the server's message.
    DefaultErrorHandler(_result);
    fail("Fatal error during call.\n");
  }
  const CommandResult result = GetCommandStatus();
  if (!result) fail("Result of specified command not found.\n");
  if (result.Status() != CommandStatus::Ok)
    throw InvalidOperationError(
        fmt::format("Bad result status {} message: {}", engine::NameOf(result.Status()), result.Message()));
  if (!result.Data()) fail("Field data not found in response.\n");
  return result.Data();
}

std::string BackEndRequest::ToString() const { return WriteJsonForLog(_pack); }

// Of a request whose commands nobody waits for. A server that can't be reached is no error of the game: its
// report would only join those that can't be sent.
void BackEndRequest::HandleErrorResult(const BackEndRequest& request) {
  const BackEndResult& reply = request.Result();
  // Covers maintenance too, which Process has noted by the time the reply is looked at. It only
  // leaves a trace in the log.
  if (!request.IsAnswered() || NetworkService::IsServerMaintenance())
    return Log::Trace("One-way commands have to wait: {0}", reply.FatalError().Message());
  if (const CommandResult error = reply.FatalError()) {
    // With the session forgotten, later commands wait for a new one. The error still goes on to
    // the default handler below.
    if (error.Code() == ERR_AUTHORIZATION_REQUIRED_FOR_METHOD && request.ForgetSession())
      Log::Warning("Session lost on server.");
    // The default handler is passed over only when ProcessDeviceChange has taken the error on.
    if (error.Code() != ERR_DEVICE_CHANGED ||
        !NetworkService::ProcessDeviceChange(reply, DefaultErrorHandler))
      DefaultErrorHandler(reply);
  } else if (const CommandsResult results = reply.Result()) {
    // Each command of the pack has its own result, and one that failed doesn't keep the others
    // from being looked at. Entries that aren't objects are skipped.
    for (const Json& result : results)
      if (result.AsObject()) DefaultCommandHandler(CommandResult(result.AsObject()));
  } else {
    // The reply has neither an error nor results, so an error is made up that contains the
    // request.
    DefaultErrorHandler(BackEndResult(CommandStatus::Error, ERR_RESPONCE_FORMAT_NOT_OBJECT,
                                      "Command result not found.\n" + request.ToString()));
  }
}

void BackEndRequest::DefaultErrorHandler(const BackEndResult& result) {
  // A fatal error has the form of a command's result, so it is logged in the same way.
  if (const CommandResult error = result.FatalError()) return DefaultCommandHandler(error);
  Log::Error("Network error handler could not determine whats goes wrong.\nResponce:\n{0}",
             WriteJsonForLog(result));
}

void BackEndRequest::DefaultCommandHandler(const CommandResult& result) {
  // This one code isn't logged as an error, but its warnings are, like those of a successful
  // command.
  if (result.Status() == CommandStatus::Error && result.Code() != ERR_QUEST_NOT_FOUND)
    Log::Error("{0}\nResponse:\n{1}", result.Message(), WriteJsonForLog(result));
  for (const CommandWarning& warning : result.Warnings())
    Log::Warning("#{0}: {1}", warning.code, warning.message);
}

}  // namespace framework
