/*
 * Keeps one reply per command, for the arguments last answered. Keep stores a reply on its way to
 * the sender, Find gives it out again, and OnCommand and ClearAll drop what may have changed.
 */
#include "ServerConnectionCache.h"

#include "engine/Event.h"
#include "engine/World.h"

namespace app {

using framework::JsonObject;

static double Now() { return engine::World::Current().Now().utc; }

JsonObject ServerConnectionCacheEntry::Find(const JsonObject& arguments) const {
  if (!_reply->data || _reply->arguments != arguments.ToString()) return nullptr;
  // With a limit of 60 s, a reply is good after 59 s and gone after 61. A limit of 0 skips the
  // check.
  if (persistedSeconds > 0 && Now() - _reply->time > persistedSeconds) return nullptr;
  return _reply->data;
}

ServerConnectionCacheEntry::OnRequest ServerConnectionCacheEntry::Keep(const JsonObject& arguments,
                                                                       OnRequest onRequest) const {
  // The callback holds the reply object of this moment. Clear puts a new object in its place, so a
  // reply that comes later fills the old one, which Find no longer sees.
  return
      [reply = _reply, key = arguments.ToString(), onRequest = std::move(onRequest)](const JsonObject& data) {
        *reply = {key, data, Now()};
        engine::Fire(onRequest, data);
      };
}

ServerConnectionCache::Entry& ServerConnectionCache::GetOrCreateEntryForCommand(std::string_view command) {
  return _cache[std::string(command)];
}

const ServerConnectionCache::Entry* ServerConnectionCache::GetEntryForCommand(
    std::string_view command) const {
  const auto found = _cache.find(command);
  return found == _cache.end() ? nullptr : &found->second;
}

void ServerConnectionCache::Forget(std::string_view command) {
  if (const auto found = _cache.find(command); found != _cache.end()) found->second.Clear();
}

void ServerConnectionCache::OnCommand(const CommandName& command) {
  // The moment moves on only with changes, while entries are cleared by any command they list.
  if (command.isChange) ++_moment;
  for (auto& [name, entry] : _cache)
    if (entry.clearOnCommands.contains(command)) entry.Clear();
}

void ServerConnectionCache::ClearAll() {
  ++_moment;
  for (auto& [name, entry] : _cache) entry.Clear();
}

}  // namespace app
