#pragma once

#include <string_view>

#include "IServerConnection.h"
#include "app/services/Replaceable.h"

namespace app {

// Where testers' tools answer commands in the server's place. In the players' game nobody does.
class IOfflineServer : public Replaceable<IOfflineServer> {
 public:
  // True when it takes the command: the server never hears of it, and one of the callbacks comes later.
  virtual bool Answer(std::string_view /*command*/, const framework::Json& /*args*/,
                      const IServerConnection::OnRequest& /*onRequest*/,
                      const IServerConnection::OnError& /*onError*/) {
    return false;
  }
};

}  // namespace app
