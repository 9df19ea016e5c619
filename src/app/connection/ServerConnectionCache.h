#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "framework/json/Json.h"

namespace app {

// The name of a command. One after which the server may tell other things than before is marked where it is
// sent, such as a spin, a claim or a purchase:
//
//   CommandReply::Tell(connection, Change("mission.claim"), {{"id", id}}, onSuccess, onError);
struct CommandName : std::string {
  template <std::convertible_to<std::string_view> Text>
  CommandName(const Text& name, bool isChange = false) : std::string(name), isChange(isChange) {}
  bool isChange;
};
inline CommandName Change(std::string_view name) { return {name, true}; }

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
  // The next who asks is answered by the server.
  void Forget(std::string_view command);
  // Forgets what the command may change. The server does so at some time between its sending and its end: both
  // are told.
  void OnCommand(const CommandName& command);
  void ClearAll();
  // Grows with each change that the game knows of. Who asks at another moment may be answered something else.
  uint64_t Moment() const { return _moment; }

 private:
  std::map<std::string, Entry, std::less<>> _cache;
  uint64_t _moment = 0;
};

}  // namespace app
