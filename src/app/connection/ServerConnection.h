#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "IServerConnection.h"
#include "framework/services/App.h"

namespace app {

// Sends commands through the framework's client, remembers replies that others ask for again, and puts the
// commands of a start-up wave into one pack.
class ServerConnection : public engine::Object, public IServerConnection {
 public:
  void SetupSessionIdentifier(std::string_view sid) override;
  void SetupUserIdentifier(std::string_view uid) override;
  void ResetSessionIdentifier() override;
  bool IsSessionInitialized() const override;

  void Call(std::string_view command, const framework::Json& args, OnRequest onRequest,
            OnError onError) override;
  void CallWithSession(CommandName command, const framework::Json& args, OnRequest onRequest,
                       OnError onError) override;
  bool IsChanging() const override;
  ServerConnectionCache& Cache() override { return _cache; }

  // The commands of each start-up wave leave as one pack.
  void FollowWaves(framework::App& services);
  void SuspendCommandsWithSession() override;
  void ResumeCommandsWithSession() override;

 private:
  struct SuspendedCommands;

  // Notes the end of a command before its sender hears of it.
  template <class Reply>
  std::function<void(const Reply&)> AtEnd(const CommandName& command, std::function<void(const Reply&)> end);
  bool IsChanging(const ServerConnectionCacheEntry& entry) const;
  static engine::Task<> Send(std::shared_ptr<const SuspendedCommands> commands);

  ServerConnectionCache _cache;
  std::multiset<CommandName> _underWay;
  bool _hasPlayer = false;  // also while a lost session is replaced, for which commands wait
  int _players = 0;         // that have logged in
  std::shared_ptr<SuspendedCommands> _suspendedCommands;  // none unless commands are held back
  engine::Connections _waves;
  engine::Tasks _packs;
};

}  // namespace app
