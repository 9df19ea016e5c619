#pragma once

#include <functional>
#include <string>

#include "app/connection/CommandReply.h"
#include "app/services/ServiceProvider.h"
#include "framework/log/Log.h"

namespace debug {

// Sends a tester's command. What follows comes in any case; a failure is only logged. Replies that are kept
// may be wrong by then.
inline void TellServer(const std::string& command, const framework::JsonObject& arguments,
                       std::function<void()> onEnd = nullptr) {
  const auto end = [onEnd] {
    app::ServiceProvider::serverConnection->Cache().ClearAll();
    engine::Fire(onEnd);
  };
  const auto fail = [end](const std::string& error) {
    framework::Log::Error(error);
    end();
  };
  app::CommandReply::Tell(*app::ServiceProvider::serverConnection, command, arguments, end, fail);
}

}  // namespace debug
