/*
 * Holds the transport in use and passes packs to it, with a session and a user that are stored in
 * the backend itself. Init has to come first: reading or setting the session and sending a pack
 * throw without a backend, while setting the user is then ignored. Each reply goes to the packet
 * sniffer before it reaches the sender. The maintenance flag and the device change handler live
 * beside the backend and so outlast a second Init.
 */
#include "NetworkService.h"

#include "engine/World.h"
#include "framework/values/Errors.h"

namespace framework {

namespace {

struct State {
  std::unique_ptr<IBackend> backend;
  std::shared_ptr<IDeviceChangeErrorProcessor> deviceChangeErrorHandler;
  bool isServerMaintenance = false;
  engine::Event<const CommandsResult&> packetSniffer;

  IBackend& Backend() const {
    if (!backend) throw InvalidOperationError("Call Init first");
    return *backend;
  }
};
const engine::PerWorld<State> state;

}  // namespace

void NetworkService::Init(const IBackendProvider& provider, std::string_view url, int timeoutMilliseconds,
                          bool allowReinit) {
  if (IsInitialized() && !allowReinit) throw InvalidOperationError("Already initialized.");
  // Session and user go with the old backend. If Create throws, the assignment never happens and
  // the old backend stays in use.
  state->backend = provider.Create(url, timeoutMilliseconds);
}

bool NetworkService::IsInitialized() { return state->backend != nullptr; }
// The order matters: asking for the session without a backend would throw.
bool NetworkService::IsSessionIntialized() { return IsInitialized() && !SessionIdentifier().empty(); }
const std::string& NetworkService::SessionIdentifier() { return state->Backend().sessionIdentifier; }
void NetworkService::SetupSessionIdentifier(std::string_view sid) {
  state->Backend().sessionIdentifier = sid;
}
void NetworkService::ResetSessionIdentifier() { SetupSessionIdentifier(""); }
void NetworkService::SetupUserIdentifier(std::string_view uid) {
  if (IsInitialized()) state->backend->userIdentifier = uid;
}

void NetworkService::InvokeAsync(const CommandsPack& commands,
                                 std::function<void(const BackEndResult&)> onResult, bool commandTypeAsync) {
  const auto deliver = [onResult = std::move(onResult)](const BackEndResult& result) {
    engine::World::Current().Raise(state->packetSniffer, result.Result());
    onResult(result);
  };
  state->Backend().InvokeAsync(commands, deliver, commandTypeAsync);
}

void NetworkService::SetDeviceChangeErrorHandler(std::shared_ptr<IDeviceChangeErrorProcessor> handler) {
  state->deviceChangeErrorHandler = std::move(handler);
}

bool NetworkService::ProcessDeviceChange(const BackEndResult& result,
                                         const std::function<void(const BackEndResult&)>& onError) {
  // The copy of the pointer keeps the handler alive during Process, even if that sets another one.
  if (const auto handler = state->deviceChangeErrorHandler) return handler->Process(result, onError);
  engine::Fire(onError, BackEndResult(CommandStatus::Error, ERR_NO_PARAM, "Device change handler not set."));
  // Counts as dealt with, since the sender has already been given the error.
  return true;
}

bool NetworkService::IsServerMaintenance() { return state->isServerMaintenance; }
void NetworkService::SetServerMaintenance(bool maintenance) { state->isServerMaintenance = maintenance; }
engine::Event<const CommandsResult&>& NetworkService::PacketSniffer() { return state->packetSniffer; }

}  // namespace framework
