#pragma once

#include <string_view>

#include "ServerConnectionCache.h"
#include "engine/Event.h"
#include "framework/backend/BackEndRequest.h"

namespace app {

// The way of all commands to the server. Each ends in one of its two callbacks, unless the game is reset.
// Features send theirs by CommandReply:
//
//   CommandReply::Tell(connection, Change("mission.claim"), {{"id", id}}, onSuccess, onError);
class IServerConnection {
 public:
  using OnRequest = framework::BackEndRequest::OnRequest;
  using OnError = framework::BackEndRequest::OnError;

  virtual ~IServerConnection() = default;

  // Whose commands go out from now on. Replies of another user are forgotten.
  virtual void SetupSessionIdentifier(std::string_view sid) = 0;
  virtual void SetupUserIdentifier(std::string_view uid) = 0;
  virtual void ResetSessionIdentifier() = 0;
  virtual bool IsSessionInitialized() const = 0;

  // For the few commands that need no session.
  virtual void Call(std::string_view command, const framework::Json& args, OnRequest onRequest,
                    OnError onError) = 0;
  // May call back before it returns, with a reply from the cache. A call before the player has a session is
  // an error, which CommandReply makes a failure of the command.
  virtual void CallWithSession(CommandName command, const framework::Json& args, OnRequest onRequest,
                               OnError onError) = 0;
  // A change is under way: what the server tells meanwhile may know of it, or not yet.
  virtual bool IsChanging() const = 0;
  // A change has come to its end, in whatever way, when the scene or the player that sent it was gone: nobody
  // there asks what has come of it.
  engine::Event<> OnLateChange;
  engine::Event<> OnFailure;  // of any command
  virtual ServerConnectionCache& Cache() = 0;

  // Between Suspend and Resume, commands with a session are gathered; they leave as one pack.
  virtual void SuspendCommandsWithSession() = 0;
  virtual void ResumeCommandsWithSession() = 0;
};

// Sends the commands of a block as one pack, whatever goes wrong in it.
class CommandsInOnePack {
 public:
  explicit CommandsInOnePack(IServerConnection& connection) : _connection(connection) {
    connection.SuspendCommandsWithSession();
  }
  CommandsInOnePack(const CommandsInOnePack&) = delete;
  CommandsInOnePack& operator=(const CommandsInOnePack&) = delete;
  ~CommandsInOnePack() { _connection.ResumeCommandsWithSession(); }

 private:
  IServerConnection& _connection;
};

}  // namespace app
