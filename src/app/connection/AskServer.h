#pragma once

#include "app/connection/ServerConnectionAsync.h"
#include "app/services/ServiceProvider.h"

namespace app {

// Asks by the connection that is there: a log-in may go on after a reset of the game. An error when the
// server refuses or can't be asked.
template <class T>
engine::Task<T> AskServer(CommandName command, framework::JsonObject arguments,
                          T (*read)(const framework::JsonObject&)) {
  return CallWithSessionAsync<T>(&*ServiceProvider::serverConnection, std::move(command), arguments, read);
}

}  // namespace app
