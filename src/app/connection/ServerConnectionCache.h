#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "framework/json/Json.h"

namespace app {

// The last reply to one command, for the next who asks with the same arguments. The reply is shared: nobody
// changes it.
class ServerConnectionCacheEntry {
 public:
  using OnRequest = std::function<void(const framework::JsonObject& data)>;

  std::set<std::string> clearOnCommands;  // whatever may change the reply
  double persistedSeconds = 0;            // for which the reply is good; 0: for ever

  framework::JsonObject Find(const framework::JsonObject& arguments) const;  // none without such a reply
  // Passes a reply on and keeps it, unless the entry is cleared before the reply comes.
  OnRequest Keep(const framework::JsonObject& arguments, OnRequest onRequest) const;
  void Clear() { _reply = std::make_shared<Reply>(); }

 private:
  struct Reply {
    std::string arguments;
    framework::JsonObject data = nullptr;
    double time = 0;
  };

  std::shared_ptr<Reply> _reply = std::make_shared<Reply>();
};

// Remembers the replies to those commands that have an entry.
class ServerConnectionCache {
 public:
  using Entry = ServerConnectionCacheEntry;

  Entry& GetOrCreateEntryForCommand(std::string_view command);
  const Entry* GetEntryForCommand(std::string_view command) const;
  void CommandSent(std::string_view command);  // forgets what the command may change
  void ClearAll();

 private:
  std::map<std::string, Entry, std::less<>> _cache;
};

}  // namespace app
