#include "UserSessionStartProcess.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/ICoroutineService.h"
#include "app/services/ServiceInitializer.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace app {

using framework::Log::Trace;

namespace {

// The watch over the session lives as long as the service.
struct WatchedUser {
  std::shared_ptr<UserInfo> user;
  std::shared_ptr<UserSessionStartProcess> process;
};

}  // namespace

static const ServiceInitializer userInfoInitializer(
    ServiceProvider::userInfo,
    Needs(ServiceProvider::serverConnection, ServiceProvider::networkStateProvider,
          ServiceProvider::coroutineService, ServiceProvider::clientInfo),
    [](engine::Ref<IServerConnection> connection, engine::Ref<NetworkStateProvider> network,
       engine::Ref<ICoroutineService>,
       engine::Ref<ClientInfo> client) static->engine::Task<std::shared_ptr<UserInfo>> {
      const auto process = std::make_shared<UserSessionStartProcess>(connection, client, network);
      const std::shared_ptr<UserInfo> user = co_await process->Initialize();
      process->StartSessionWatchdog();
      co_return std::shared_ptr<UserInfo>(std::make_shared<WatchedUser>(user, process), user.get());
    });

constexpr double secondsToNextTry = 2;

static double Now() { return engine::World::Current().Now().real; }

UserSessionStartProcess::UserSessionStartProcess(engine::Ref<IServerConnection> connection,
                                                 engine::Ref<ClientInfo> client,
                                                 engine::Ref<NetworkStateProvider> network)
    : _connection(connection), _client(client), _network(std::move(network)), _commands(connection, client) {}

double UserSessionStartProcess::SecondsSinceStart() const { return Now() - _start; }

engine::Task<std::shared_ptr<UserInfo>> UserSessionStartProcess::Initialize() {
  _start = Now();
  InitializationFunnel::PostBreadcrumb("user.begin");
  co_await engine::Until([this] { return _client->IsInited(); });
  co_await CreateUser();
  co_await StartSession();
  Trace("User info initialized in <b>{0:.3f}</b>", SecondsSinceStart());
  co_return _client->User();
}

// A reset drops the session, too. A frame later this has ended with the other services.
engine::Task<> UserSessionStartProcess::WatchSession() {
  while (true) {
    co_await engine::Until([this] { return !_connection->IsSessionInitialized(); });
    co_await engine::NextFrame();
    co_await StartSession();
  }
}

// A server that answers with errors is there: the next try may work.
bool UserSessionStartProcess::CanReachServer() const {
  const InternetState state = _network->CurrentState();
  return state == InternetState::Ok || state == InternetState::ErrorsInCommunication;
}

// Lets a task know of the failure that log and player get.
CommandReply::OnError UserSessionStartProcess::LogAndTell(std::function<void()> failure) const {
  return [client = _client, failure](const std::string& error) {
    NetworkProblemByResponse::LogError(error);
    const int64_t code = CommandReply::CodeOf(error);
    const bool isUnknown = code == framework::ERR_USER_NOT_FOUND || code == framework::ERR_USER_CREATE_SIGN;
    client->trouble = {CommandReply::Explain(error, "error_smth_goes_wrong"), client->User() && isUnknown};
    failure();
  };
}

engine::Task<> UserSessionStartProcess::CreateUser() {
  while (!_client->User()) {
    co_await engine::Until([this] { return CanReachServer(); });
    const engine::Answer<std::shared_ptr<UserInfo>> answer;
    _commands.CreateUser(answer.Success(), LogAndTell(answer.Failure()));
    if (const auto user = co_await answer) {
      Trace("User {0} created in {1:.3f}", (*user)->UserId(), SecondsSinceStart());
      _connection->SetupUserIdentifier((*user)->UserId());
      // Who plays without being stored is another player at the next start.
      for (bool isStored = _client->SetUser(*user); !isStored; isStored = _client->StoreUser())
        co_await engine::Seconds(secondsToNextTry);
    } else {
      co_await engine::Seconds(secondsToNextTry);
    }
  }
}

// Meanwhile the player may have gone over to another account, which has a session of its own.
bool UserSessionStartProcess::IsPlaying(const UserInfo& user) const {
  return _client->User() && _client->User()->UserId() == user.UserId();
}

engine::Task<> UserSessionStartProcess::StartSession() {
  while (!_connection->IsSessionInitialized()) {
    co_await CreateUser();  // a player who is lost may begin anew
    const UserInfo user(_client->User()->UserId(), _client->User()->Token());
    Trace("Start session of user {0} after {1:.3f}", user.UserId(), SecondsSinceStart());
    const engine::Answer<std::string> answer;
    _commands.StartSession(user, answer.Success(), LogAndTell(answer.Failure()));
    const auto sid = co_await answer;
    if (sid) _client->trouble = {};
    if (!sid)
      co_await engine::Seconds(secondsToNextTry);
    else if (IsPlaying(user))
      _commands.EnterSession(user, *sid);
  }
}

}  // namespace app
