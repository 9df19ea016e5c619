#pragma once

#include <memory>
#include <string>

#include "PingHelper.h"
#include "RequestStateListener.h"
#include "framework/backend/PlatformNetwork.h"

namespace app {

enum class InternetState {
  Ok,
  NoInternet,
  LongWaitWarning,
  Timeout,
  ErrorsInCommunication,
  HostNotFound,
  PossibleBadInternet  // being found out
};
DESCRIBE_ENUM(InternetState, Ok, NoInternet, LongWaitWarning, Timeout, ErrorsInCommunication, HostNotFound,
              PossibleBadInternet)

class IAssetBundleManagerInitializationStatus {
 public:
  virtual ~IAssetBundleManagerInitializationStatus() = default;
  virtual bool HasErrors() const = 0;
};

// Judges the way to the server by what the game's requests go through: how long they stand still, and how
// they fail. When in doubt, the provider pings.
class NetworkStateProvider : public engine::Object {
 public:
  explicit NetworkStateProvider(engine::Ref<IServerPing> ping);

  InternetState CurrentState() const { return _currentState; }
  engine::Event<InternetState> OnStateChanged;

  // Whoever sends requests tells this listener about them.
  RequestStateListener requestStateListener;
  engine::Ref<IAssetBundleManagerInitializationStatus> assetBundleManagerInitializationStatus;

  // A new wave of services starts with clean errors.
  void FollowWaves(framework::App& services);
  void StartUpdate();
  void StopUpdate() { _update.Stop(); }
  void CleanErrors();
  // Logs what is wrong and returns it, for error reports.
  std::string DumpCurrentState();

 private:
  engine::Task<> Update();
  void CheckNow();
  void OnRequestStateListenerChanged();
  void OnSuccessfulRequest();
  void CheckTimes();
  void CheckErrors();
  void CheckConnectionStateUsingPing();
  engine::Task<> Ping();
  void OnPingResultReceived(PingServiceReport report);
  void SetState(InternetState state);
  bool HasBundleErrors() const;

  engine::Ref<IServerPing> _pingService;
  InternetState _currentState;
  engine::Connections _connections;
  engine::TaskHandle _update;
  engine::TaskHandle _ping;
  engine::Tasks _tasks;
};
using INetworkStateProvider = NetworkStateProvider;

// Spares a ping while the requests go well.
class FastWrapperForPingService : public framework::IPingService {
 public:
  FastWrapperForPingService(std::shared_ptr<IPingService> pingService,
                            engine::Ref<NetworkStateProvider> network)
      : _pingService(std::move(pingService)), _network(std::move(network)) {}
  engine::Task<framework::PingResult> Ping() override;

 private:
  std::shared_ptr<IPingService> _pingService;
  engine::Ref<NetworkStateProvider> _network;
  framework::NullPingService _success;
};

// Lets downloads go on as long as the network is up, however slow.
class InternetAvailabilityFromNetworkState : public framework::IInternetAvailabilityService {
 public:
  explicit InternetAvailabilityFromNetworkState(const NetworkStateProvider& network) : _network(&network) {}
  bool InternetAvailable() const override {
    return _network && InternetStateToBool(_network->CurrentState());
  }

  static bool InternetStateToBool(InternetState state) {
    return state == InternetState::Ok || state == InternetState::LongWaitWarning;
  }

 private:
  engine::Ref<const NetworkStateProvider> _network;
};

}  // namespace app
