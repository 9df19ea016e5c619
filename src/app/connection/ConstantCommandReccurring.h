#pragma once

#include <memory>
#include <string>
#include <vector>

#include "IServerConnection.h"
#include "engine/Ref.h"

namespace app {

// A command for a configuration that several features want at the same time: whoever asks while the command
// is under way gets its answer, too, unless something has changed on the server since it was sent.
class ConstantCommandReccurring : public engine::Object {
 public:
  void GetConstantData(IServerConnection::OnRequest onRequest, IServerConnection::OnError onError);

 protected:
  ConstantCommandReccurring(std::string commandName, IServerConnection& serverConnection)
      : _serverConnection(serverConnection), _commandName(std::move(commandName)) {}
  virtual framework::JsonObject GetArgs() const = 0;

  IServerConnection& _serverConnection;

 private:
  struct Caller {
    IServerConnection::OnRequest onRequest;
    IServerConnection::OnError onError;
  };
  struct Round {
    uint64_t moment;  // of the connection's cache
    std::vector<Caller> callers = {};
  };
  template <class Reply>
  auto Answer(std::function<void(const Reply&)> Caller::*callback);

  std::string _commandName;
  std::shared_ptr<Round> _round;  // the last one, while its command is under way
};

}  // namespace app
