/*
 * Keeps one InternetState up to date from three sources: a loop that checks every second or every
 * three, the events of requestStateListener, and the answers of pings. CheckTimes judges how long
 * requests have waited, CheckErrors how they failed. Where neither can tell,
 * CheckConnectionStateUsingPing starts a ping and OnPingResultReceived settles the state. Changes
 * pass through SetState, which tells the listeners.
 */
#include "NetworkStateProvider.h"

#include <algorithm>

#include "app/reports/InitializationFunnel.h"
#include "app/services/ICoroutineService.h"
#include "app/services/ServiceInitializer.h"
#include "engine/World.h"
#include "framework/backend/WWWErrorByResponce.h"
#include "framework/log/Log.h"
#include "framework/values/DateTime.h"
#include "framework/values/StringConverter.h"

namespace app {

using engine::NameOf;
using framework::WWWErrorType;
using framework::Log::Trace;
using enum InternetState;

static const ServiceInitializer networkStateProviderInitializer(
    ServiceProvider::networkStateProvider,
    Needs(ServiceProvider::coroutineService, ServiceProvider::pingService),
    [](const engine::Ref<ICoroutineService>&, const engine::Ref<IServerPing>& ping) {
      namespace Platform = framework::Platform;
      const auto network = std::make_shared<NetworkStateProvider>(ping);
      // The wrapper takes the ping service that is in place now and then replaces it, so other
      // users of the platform's service get the shortcut.
      Platform::SetPingService(
          std::make_shared<FastWrapperForPingService>(Platform::PingService(), network.get()));
      network->StartUpdate();
      network->FollowWaves(AppMicroServices::Container());
      return network;
    });

static std::string LocalTime() {
  return framework::StringConverter::ServerDateToString(framework::DateTime::Now());
}

// Starting in NoInternet isn't final: the loop pings every three seconds until an answer changes
// the state.
NetworkStateProvider::NetworkStateProvider(engine::Ref<IServerPing> ping)
    : _pingService(std::move(ping)),
      _currentState(framework::Platform::HasInternetConnection() ? Ok : NoInternet) {
  _connections += requestStateListener.OnStateChanged.Connect([this] { OnRequestStateListenerChanged(); });
  _connections += requestStateListener.OnSuccessfulRequest.Connect([this] { OnSuccessfulRequest(); });
}

// While the state is NoInternet, one success isn't proof enough and a ping has to confirm it.
// ErrorsInCommunication ends here at once; the errors are cleared first, or the next look at the
// listener would lead back to CheckErrors.
void NetworkStateProvider::OnSuccessfulRequest() {
  if (_currentState == NoInternet) return CheckConnectionStateUsingPing();
  if (_currentState != ErrorsInCommunication) return;
  requestStateListener.ClearErrors();
  SetState(Ok);
}

// The new state is stored before the event is raised, so a listener that asks CurrentState gets
// the new one. Setting the same state again raises nothing.
void NetworkStateProvider::SetState(InternetState state) {
  if (std::exchange(_currentState, state) == state) return;
  engine::World::Current().Raise(OnStateChanged, state);
}

// Without a status object there are no bundle errors.
bool NetworkStateProvider::HasBundleErrors() const {
  return assetBundleManagerInitializationStatus && assetBundleManagerInitializationStatus->HasErrors();
}

void NetworkStateProvider::FollowWaves(framework::App& services) {
  _connections += services.OnGroupProcessingBegin.Connect([this] { CleanErrors(); });
}

// Stops the loop before it starts one, so that a second call doesn't leave two of them running.
void NetworkStateProvider::StartUpdate() {
  StopUpdate();
  _update = _tasks.Run(Update());
}

// In real time: the checks keep their pace while the game is slowed or paused.
engine::Task<> NetworkStateProvider::Update() {
  while (true) {
    const bool isDown = _currentState == NoInternet || _currentState == HostNotFound || HasBundleErrors();
    co_await engine::RealSeconds(isDown ? 3 : 1);
    CheckNow();
  }
}

void NetworkStateProvider::CheckNow() {
  // The loop leaves these two alone: PossibleBadInternet waits for its ping, and
  // ErrorsInCommunication for a request that succeeds or for CleanErrors.
  if (_currentState == ErrorsInCommunication || _currentState == PossibleBadInternet) return;
  const bool isDown = _currentState == NoInternet || _currentState == HostNotFound;
  if (isDown || (_currentState == Ok && HasBundleErrors()))
    CheckConnectionStateUsingPing();
  else if (requestStateListener.HasWorkingRequests())
    OnRequestStateListenerChanged();
  else if (_currentState == Timeout)
    CheckConnectionStateUsingPing();
}

void NetworkStateProvider::OnRequestStateListenerChanged() {
  if (requestStateListener.CurrentErrors().empty())
    CheckTimes();
  else
    CheckErrors();
}

// Waiting for the internet is borne for a shorter time than a slow request: a wait of 2 seconds
// gives LongWaitWarning, a request of 2 seconds is still Ok, one of 8 gives the warning, and
// either one above 30 gives Timeout.
void NetworkStateProvider::CheckTimes() {
  constexpr double secondsForWaitForInternet = 1.5, secondsToLongWait = 7, secondsToTimeout = 30;
  const double request = requestStateListener.LongestRequestTime();
  const double wait = requestStateListener.WaitForInternetTime();
  InternetState state = Ok;
  if (std::max(request, wait) > secondsToTimeout)
    state = Timeout;
  else if (request > secondsToLongWait || wait > secondsForWaitForInternet)
    state = LongWaitWarning;

  // Once requests have timed out, only a ping tells whether the network is back.
  if (_currentState == Timeout && state != LongWaitWarning) return CheckConnectionStateUsingPing();
  // A ping under way decides about PossibleBadInternet, so a timeout doesn't override it.
  if (state == _currentState || (state == Timeout && _currentState == PossibleBadInternet)) return;
  // Short times end only a LongWaitWarning. They don't prove that an outage or a refusal is over.
  if (state == Ok && _currentState != LongWaitWarning) return;
  requestStateListener.DumpActiveRequests();
  requestStateListener.DumpTiming();
  if (state == LongWaitWarning)
    Trace("[NSP] LongWaitWarning Requests: {0} WaitForInternet: {1}", request, wait);
  else
    Trace("[NSP] {0}", NameOf(state));
  SetState(state);
}

void NetworkStateProvider::CheckErrors() {
  const std::string& errors = requestStateListener.CurrentErrors();
  const auto has = [&](std::string_view text) { return errors.contains(text); };
  switch (framework::WWWErrorByResponce::GetWWWErrorType(errors)) {
    case WWWErrorType::BadInternet:
    case WWWErrorType::HostNotFound:
      return CheckConnectionStateUsingPing();
    case WWWErrorType::Undefined:
      // An undefined error counts as the server's own refusal only if it carries "cmd" or "data"
      // and mentions neither HTTP nor SSL. So {"cmd":"slot.spin"} leads to ErrorsInCommunication
      // without a ping, while "SSL failed" is pinged.
      if (has("HTTP") || has("SSL") || !(has("\"cmd\":") || has("\"data\":")))
        return CheckConnectionStateUsingPing();
      if (_currentState == ErrorsInCommunication) return;  // the refusal is logged already
      Trace("[NSP] Fix undefined error to InvalidRequest due to current errors.\n{0}", errors);
      return SetState(ErrorsInCommunication);
    default:
      SetState(ErrorsInCommunication);
  }
}

void NetworkStateProvider::CheckConnectionStateUsingPing() {
  // NoInternet, HostNotFound and ErrorsInCommunication stay as they are during the ping, so
  // repeated checks don't make the state flicker.
  if (_currentState == Ok || _currentState == LongWaitWarning || _currentState == Timeout)
    SetState(PossibleBadInternet);
  if (_ping.IsRunning()) return;  // the answer of the ping under way is for all
  Trace("[NSP] PossibleBadInternet so we made Ping at: {0}", LocalTime());
  _ping = _tasks.Run(Ping());
}

engine::Task<> NetworkStateProvider::Ping() {
  const PingServiceReport report = co_await _pingService->MakePing();
  _ping = {};  // what follows may ask for the next one
  OnPingResultReceived(report);
}

void NetworkStateProvider::OnPingResultReceived(PingServiceReport report) {
  Trace("[NSP] Ping result received {0} at {1}", NameOf(report), LocalTime());
  const auto isOneOf = [this](std::initializer_list<InternetState> states) {
    return std::ranges::count(states, _currentState) > 0;
  };
  const auto fail = [this](InternetState state) {
    requestStateListener.Clear();
    SetState(state);
  };
  switch (report) {
    case PingServiceReport::HostNotFound:
      Trace("[NSP] Ping HostNotFound");
      // HostNotFound outweighs NoInternet: this report replaces NoInternet, but a later NoInternet
      // report leaves HostNotFound standing.
      if (!isOneOf({ErrorsInCommunication, HostNotFound})) fail(HostNotFound);
      break;
    case PingServiceReport::NoInternet:
      Trace("[NSP] Ping NoInternet");
      if (!isOneOf({Timeout, ErrorsInCommunication, HostNotFound})) fail(NoInternet);
      break;
    case PingServiceReport::EverythingOk:
      // The server answers but bundles have failed. This replaces whatever state there is, and the
      // loop goes on pinging every three seconds; once the bundle errors are gone, a good ping
      // leads to CleanErrors.
      if (HasBundleErrors()) return SetState(HostNotFound);
      Trace("[NSP] Ping Ok");
      // A ping that starts in Timeout turns it into PossibleBadInternet first, so a Timeout found
      // here has set in since, and this answer doesn't end it.
      if (!isOneOf({Timeout, ErrorsInCommunication})) CleanErrors();
      break;
  }
}

void NetworkStateProvider::CleanErrors() {
  Trace("[NSP] CleanErrors");
  requestStateListener.Clear();
  SetState(Ok);
}

// The result is never empty: it is the listener's errors, or the composed text when there are
// none. The "[unimportant]" mark of a timeout goes into the log only.
std::string NetworkStateProvider::DumpCurrentState() {
  const std::string errors = requestStateListener.CurrentErrors();
  if (_currentState == Timeout) {
    requestStateListener.DumpActiveRequests();
    requestStateListener.DumpTiming();
  }
  const std::string text =
      fmt::format("Bad internet: {} {} network error:{}", NameOf(_currentState),
                  NameOf(framework::WWWErrorByResponce::GetWWWErrorType(errors)), errors);
  framework::Log::ErrorWitoutStack((_currentState == Timeout ? "[unimportant]" : "") + text);
  InitializationFunnel::PostErrorBreadcrumb(text);
  return errors.empty() ? text : errors;
}

engine::Task<framework::PingResult> FastWrapperForPingService::Ping() {
  // Without a provider, or in any state but Ok, the wrapped service is asked. The platform is
  // asked as well, since the state may lag behind a connection that has just gone.
  const bool isFine =
      _network && _network->CurrentState() == Ok && framework::Platform::HasInternetConnection();
  return isFine ? _success.Ping() : _pingService->Ping();
}

}  // namespace app
