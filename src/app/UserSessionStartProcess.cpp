/*
 * Runs one coroutine that takes the player from nothing to a session and keeps it open. It waits
 * for the client, creates a user if there is none, starts a session and reports it once; then it
 * watches the connection and starts another whenever the session is gone. CreateUser and
 * StartSession loop on the state of the client and the connection, so they return at once when
 * their work is already done.
 */
#include "UserSessionStartProcess.h"

#include "InitializationFunnel.h"
#include "NetworkProblemByResponse.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/Log.h"
#include "framework/TrackGameEvent.h"

namespace app {

using framework::Log::Trace;

constexpr double secondsToNextTry = 2;

static double Now() { return engine::World::Current().Now().real; }

UserSessionStartProcess::UserSessionStartProcess(engine::Ref<IServerConnection> connection,
                                                 engine::Ref<ClientInfo> client,
                                                 engine::Ref<NetworkStateProvider> network)
    : _connection(connection), _client(client), _network(std::move(network)), _commands(connection, client) {}

double UserSessionStartProcess::SecondsSinceStart() const { return Now() - _start; }

void UserSessionStartProcess::Initialize(std::function<void(std::shared_ptr<UserInfo>)> onSession) {
  _start = Now();
  // A second Initialize ends the run in progress, or two loops would open sessions side by side.
  _tasks.StopAll();
  _tasks.Run(Process(std::move(onSession)));
}

engine::Task<> UserSessionStartProcess::Process(std::function<void(std::shared_ptr<UserInfo>)> onSession) {
  InitializationFunnel::PostBreadcrumb("user.begin");
  co_await engine::Until([this] { return _client->IsInited(); });
  co_await CreateUser();
  co_await StartSession();
  Trace("User info initialized in <b>{0:.3f}</b>", SecondsSinceStart());
  engine::World::Current().Guard([&] { onSession(_client->User()); });
  // Has no end of its own: it runs until Stop, another Initialize or the end of this object's
  // tasks.
  while (true) {
    co_await engine::Until([this] { return !_connection->IsSessionInitialized(); });
    co_await StartSession();
  }
}

// A server that answers with errors is there: the next try may work.
bool UserSessionStartProcess::CanReachServer() const {
  const InternetState state = _network->CurrentState();
  return state == InternetState::Ok || state == InternetState::ErrorsInCommunication;
}

// Lets a task know of the failure that the log gets.
static auto LogAndTell(auto failure) {
  return [failure](const std::string& error) {
    NetworkProblemByResponse::LogError(error);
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
      // The connection learns the id before the client shows the user, so whoever waits for User()
      // finds it set.
      _connection->SetupUserIdentifier((*user)->UserId());
      _client->SetUser(*user);
    } else {
      co_await engine::Seconds(secondsToNextTry);
    }
  }
}

engine::Task<> UserSessionStartProcess::StartSession() {
  while (!_connection->IsSessionInitialized()) {
    co_await engine::Until([this] { return _client->User() != nullptr; });
    // A copy, because the client's user may be replaced while the answer is awaited; EnterSession
    // compares the two.
    const UserInfo user(_client->User()->UserId(), _client->User()->Token());
    Trace("Start session of user {0} after {1:.3f}", user.UserId(), SecondsSinceStart());
    const engine::Answer<std::string> answer;
    _commands.StartSession(user, answer.Success(), LogAndTell(answer.Failure()));
    if (const auto sid = co_await answer)
      EnterSession(user, *sid);
    else
      co_await engine::Seconds(secondsToNextTry);
  }
}

// Meanwhile the player may have gone over to another account, which has a session of its own.
void UserSessionStartProcess::EnterSession(const UserInfo& user, const std::string& sid) {
  // If the session was asked for user A and the client now has user B, the sid is dropped. The
  // loop in StartSession then checks the connection again and, if it still has no session, asks
  // for one for B without a pause.
  if (!_client->User() || _client->User()->UserId() != user.UserId()) return;
  _connection->SetupSessionIdentifier(sid);
  Trace("Session of user {0} started after {1:.3f}", user.UserId(), SecondsSinceStart());
  InitializationFunnel::SetUserId(user.UserId());
  InitializationFunnel::PostBreadcrumb("user.done");
  framework::TrackGameEvent::SetUserId(user.UserId());
}

}  // namespace app
