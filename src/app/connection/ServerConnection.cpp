/*
 * Sends the game's commands through NetworkService and BackEndRequest. A command with a session
 * passes the offline server, then the cache, and only then goes out, either alone or in the pack
 * of a wave. Its callbacks are wrapped by AtEnd, which updates the cache and the list of commands
 * under way before the sender hears of the reply. Suspending opens a pack, and resuming sends it
 * and hands each command its own result.
 */
#include "ServerConnection.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "IOfflineServer.h"
#include "NetworkStateProvider.h"
#include "app/services/ICoroutineService.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "engine/World.h"
#include "framework/backend/BackendProviderEngine.h"
#include "framework/backend/NetworkService.h"
#include "framework/values/Errors.h"

namespace app {

using framework::BackEndRequest;
using framework::BackEndResult;
using framework::InvalidOperationError;
using framework::JsonObject;
using framework::NetworkService;

static const ServiceInitializer serverConnectionInitializer(
    ServiceProvider::serverConnection,
    Needs(ServiceProvider::settings, ServiceProvider::coroutineService,
          ServiceProvider::networkStateProvider),
    [](const engine::Ref<SettingsPrefab>& settings, const engine::Ref<ICoroutineService>&,
       const engine::Ref<NetworkStateProvider>& network) {
      constexpr int timeoutMilliseconds = 15'000;
      NetworkService::Init(framework::BackendProviderEngine(), settings->networkServiceSettings->ServerUrl(),
                           timeoutMilliseconds, true);
      BackEndRequest::AddListener(&network->requestStateListener);
      const auto connection = std::make_shared<ServerConnection>();
      connection->FollowWaves(AppMicroServices::Container());
      return connection;
    });

// The commands held back and their callbacks. The command's id links the two, as the results are
// looked up by it once the pack is answered.
struct ServerConnection::SuspendedCommands {
  struct Callbacks {
    int64_t commandId;
    OnRequest onRequest;
    OnError onError;
  };
  framework::CommandsPack pack;
  std::vector<Callbacks> callbacks;
};

// Remembered replies belong to the old session, so they go before the new one is set.
void ServerConnection::SetupSessionIdentifier(std::string_view sid) {
  _cache.ClearAll();
  _hasPlayer = true;
  NetworkService::SetupSessionIdentifier(sid);
}
void ServerConnection::SetupUserIdentifier(std::string_view uid) {
  _cache.ClearAll();
  // AtEnd compares this number to find out whether a reply was meant for an earlier player.
  ++_players;
  NetworkService::SetupUserIdentifier(uid);
}
void ServerConnection::ResetSessionIdentifier() {
  _cache.ClearAll();
  // From here on commands with a session throw. A session that is reset only in NetworkService
  // leaves this flag set, and commands wait for the next one instead.
  _hasPlayer = false;
  NetworkService::ResetSessionIdentifier();
}
bool ServerConnection::IsSessionInitialized() const { return NetworkService::IsSessionIntialized(); }

void ServerConnection::Call(std::string_view command, const framework::Json& args, OnRequest onRequest,
                            OnError onError) {
  // A command without a session can't join the pack, and sending it now would let it overtake
  // those held back.
  if (_suspendedCommands) throw InvalidOperationError("Some commands are suspended");
  _cache.OnCommand(CommandName(command));
  BackEndRequest::Call(command, args, std::move(onRequest), std::move(onError));
}

template <class Reply>
std::function<void(const Reply&)> ServerConnection::AtEnd(const CommandName& command,
                                                          std::function<void(const Reply&)> end) {
  engine::World& world = engine::World::Current();
  // Remembers the player and the active scene at the time of sending. Both are compared when the
  // reply comes, to see whether the sender is still there to deal with it.
  return [=, &world, connection = engine::Ref<ServerConnection>(this), player = _players,
          sender = engine::Ref<engine::SceneObject>(&world.scenes.Active())](const Reply& reply) {
    if (connection) {
      connection->_cache.OnCommand(command);
      // Takes out a single entry. With the same command under way twice, erasing by name would
      // remove both and end the change too early.
      connection->_underWay.extract(command);
    }
    // Not every feature knows that its answer is for the last player. A log-in's own answer changes the
    // player, too.
    const bool isOfLastPlayer = connection && connection->_players != player;
    if (connection && std::same_as<Reply, BackEndResult>) world.Raise(connection->OnFailure);
    world.Guard([&] { engine::Fire(end, reply); });
    // Raised after the sender's callback, and only for changes: either the scene that sent the
    // command is gone, or another player has logged in since. Others then have to take note of the
    // change.
    if (connection && command.isChange && (!sender || isOfLastPlayer)) world.Raise(connection->OnLateChange);
  };
}

bool ServerConnection::IsChanging() const { return std::ranges::any_of(_underWay, &CommandName::isChange); }

// What the server tells before a change has come to its end is old as soon as it has.
bool ServerConnection::IsChanging(const ServerConnectionCacheEntry& entry) const {
  return std::ranges::any_of(
      _underWay, [&](const std::string& command) { return entry.clearOnCommands.contains(command); });
}

void ServerConnection::CallWithSession(CommandName command, const framework::Json& args, OnRequest onRequest,
                                       OnError onError) {
  if (IOfflineServer::Current().Answer(command, args, onRequest, onError)) return;
  // Comes before the lookup, so that a command never finds a reply that it makes out of date
  // itself. AtEnd does the same again when the reply is there.
  _cache.OnCommand(command);
  // While a command that clears this entry is under way, the entry is neither read nor filled: the
  // reply might be from before the change.
  if (const auto* entry = _cache.GetEntryForCommand(command); entry && !IsChanging(*entry)) {
    const JsonObject arguments = args.IsNull() ? JsonObject() : JsonObject::FromObject(args);
    if (const JsonObject data = entry->Find(arguments)) return engine::Fire(onRequest, data);
    // Wrapped before AtEnd, so on a reply the cache is cleared first and the new data is stored
    // after that.
    onRequest = entry->Keep(arguments, std::move(onRequest));
  }
  if (!_hasPlayer) throw InvalidOperationError("Session not initialized yet");
  // Noted only after the check above, so a refused call leaves nothing under way. Commands held
  // back in a pack count as under way as well.
  _underWay.insert(command);
  onRequest = AtEnd(command, std::move(onRequest));
  onError = AtEnd(command, std::move(onError));
  if (!_suspendedCommands)
    return BackEndRequest::CallWithSession(command, args, std::move(onRequest), std::move(onError));
  const framework::Command suspended(command, args);
  _suspendedCommands->pack.Add(suspended);
  _suspendedCommands->callbacks.emplace_back(suspended.Id(), std::move(onRequest), std::move(onError));
}

void ServerConnection::FollowWaves(framework::App& services) {
  _waves += services.OnGroupProcessingBegin.Connect([this] { SuspendCommandsWithSession(); });
  _waves += services.OnGroupProcessingEnd.Connect([this] { ResumeCommandsWithSession(); });
}

void ServerConnection::SuspendCommandsWithSession() {
  if (_suspendedCommands) throw InvalidOperationError("Some commands already suspended");
  _suspendedCommands = std::make_shared<SuspendedCommands>();
}

void ServerConnection::ResumeCommandsWithSession() {
  // The pack is taken away first, so commands sent from now on go out by themselves. Without a
  // pack, or with an empty one, nothing is sent.
  const auto commands = std::exchange(_suspendedCommands, nullptr);
  if (commands && commands->pack.Count() > 0) _packs.Run(Send(commands));
}

// Each command has its own callbacks: an error in one doesn't keep the others from theirs.
engine::Task<> ServerConnection::Send(std::shared_ptr<const SuspendedCommands> commands) {
  const auto request = std::make_shared<BackEndRequest>(commands->pack);
  co_await request->ProcessInSession();
  const auto deliver = [&](const BackEndResult&) {
    for (const auto& [commandId, onRequest, onError] : commands->callbacks)
      engine::World::Current().Guard(
          [&] { BackEndRequest::ExtractRequestResult(*request, commandId, onRequest, onError); });
  };
  const framework::CommandResult error = request->Result().FatalError();
  const bool isElsewhere = error && error.Code() == framework::ERR_DEVICE_CHANGED;
  // If the handler takes care of the change of device, it returns true and the callbacks aren't
  // called here. In every other case, including other errors of the whole pack, each command gets
  // its result or its error.
  if (!isElsewhere || !NetworkService::ProcessDeviceChange(request->Result(), deliver))
    deliver(request->Result());
}

}  // namespace app
