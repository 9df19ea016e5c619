#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "framework/Json.h"

namespace app {

// A reply that is kept for the next who asks for it.
struct IServerConnectionCacheEntry {
  std::set<std::string> clearOnCommands;  // whatever may change it
};

class IServerConnectionCache {
 public:
  virtual ~IServerConnectionCache() = default;
  virtual IServerConnectionCacheEntry& GetOrCreateEntryForCommand(std::string_view command) = 0;
};

// The way of all commands to the server.
class IServerConnection {
 public:
  using OnRequest = std::function<void(const framework::JsonObject& data)>;
  using OnError = std::function<void(const framework::JsonObject& result)>;

  virtual ~IServerConnection() = default;
  // May call back before it returns, with a reply from the cache.
  virtual void CallWithSession(std::string_view command, const framework::Json& args, OnRequest onRequest,
                               OnError onError) = 0;
  virtual IServerConnectionCache& Cache() = 0;
};

}  // namespace app
