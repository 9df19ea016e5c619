#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "IServerConnection.h"
#include "engine/World.h"
#include "framework/json/Json.h"

// The two ends of a command, for callers that want a record or a text. What goes wrong on this side counts as
// the command's failure, so that its caller never waits for ever.
namespace app::CommandReply {

using OnError = std::function<void(const std::string& error)>;

// The server's code of a failure, from what onError is given. What went wrong on this side has none.
int64_t CodeOf(std::string_view error);

// There is no answer, or none that can be read: the server may have done all the same what it was asked for.
bool IsAnswerLost(std::string_view error);

// What the player may read of a failure, in their language. It takes what onError is given, or the Error() of
// an Answer; that text itself is for logs.
//
//   const auto onError = [this](const std::string& error) { notice->Show(CommandReply::Explain(error)); };
//   CommandReply::Tell(connection, Change("mission.claim"), {{"id", id}}, onSuccess, IfAlive(this, onError));
//
// A code has its sentence in content/texts/errors.csv, as "command_error_453"; all others share
// "command_error", or the text that is given.
std::string Explain(std::string_view error, std::string_view otherwise = "command_error");

// Calls back. An error of the callback is its own: who answers doesn't hear of it and call once more.
template <class... Parameters, class... Args>
void Deliver(const std::function<void(Parameters...)>& callback, const Args&... args) {
  engine::World::Current().Guard([&] { engine::Fire(callback, args...); });
}

// Reads a reply that is one record as a whole.
template <class Record>
constexpr auto Read = [](const framework::JsonObject& data) {
  if constexpr (framework::JsonRecord<Record>)
    return std::make_shared<const Record>(data.ToObject<Record>());
  else
    return std::make_shared<const Record>(data);
};

// An error of the step is reported and handed to onError.
template <class Step>
bool Succeeds(const Step& step, const OnError& onError) {
  try {
    step();
    return true;
  } catch (const std::exception& error) {
    engine::World::Current().ReportError();
    Deliver(onError, error.what());
    return false;
  }
}

// Reads the reply as a record.
template <class Read, class Record>
auto Success(Read read, std::function<void(Record)> onSuccess, OnError onError) {
  return [=](const framework::JsonObject& data) {
    if (!onSuccess) return;
    std::optional<Record> record;
    if (Succeeds([&] { record = read(data); }, onError)) Deliver(onSuccess, *record);
  };
}

// For commands whose reply says nothing.
inline auto Done(std::function<void()> onSuccess) {
  return [=](const framework::JsonObject&) { Deliver(onSuccess); };
}

inline auto Failure(OnError onError) {
  return [=](const framework::JsonObject& result) { Deliver(onError, result.ToString()); };
}

// Sends a command with the session. Where the player has none yet, the command fails at once.
inline void Send(IServerConnection& connection, const CommandName& command, const framework::JsonObject& args,
                 IServerConnection::OnRequest onRequest, const IServerConnection::OnError& onError) {
  using namespace framework;
  try {
    connection.CallWithSession(command, args, std::move(onRequest), onError);
  } catch (const std::exception& error) {
    Deliver(onError, BackEndResult(CommandStatus::Error, ERR_UNDEFINED, error.what()));
  }
}

// A reply that can't be read isn't remembered: the next one may be right.
template <class Read, class Record>
void Ask(IServerConnection& connection, const CommandName& command, const framework::JsonObject& args,
         Read read, std::function<void(Record)> onSuccess, OnError onError) {
  const OnError onUnreadable = [=, asked = engine::Ref<IServerConnection>(&connection)](const auto& error) {
    if (asked) asked->Cache().Forget(command);
    engine::Fire(onError, error);
  };
  Send(connection, command, args, Success(read, std::move(onSuccess), onUnreadable), Failure(onError));
}
inline void Tell(IServerConnection& connection, const CommandName& command, const framework::JsonObject& args,
                 std::function<void()> onSuccess, OnError onError) {
  Send(connection, command, args, Done(std::move(onSuccess)), Failure(std::move(onError)));
}

}  // namespace app::CommandReply
