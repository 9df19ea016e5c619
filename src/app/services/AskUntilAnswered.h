#pragma once

#include <functional>
#include <string>

#include "app/connection/CommandReply.h"
#include "app/connection/IServerConnection.h"
#include "engine/Answer.h"
#include "framework/log/Log.h"

namespace app {

// For what the game can't start without: a failed request is logged and sent again after a while.
//
//   const auto profile = co_await AskUntilAnswered<Profile>(_connection, "Request user data", ask);
template <class Record>
using Ask = std::function<void(std::function<void(Record)> onSuccess, CommandReply::OnError onError)>;

template <class Record>
engine::Task<Record> AskUntilAnswered(engine::Ref<IServerConnection> connection, std::string what,
                                      Ask<Record> ask) {
  constexpr double secondsToNextTry = 2;
  while (true) {
    co_await engine::Until([connection] { return connection->IsSessionInitialized(); });
    const engine::Answer<Record> answer;
    ask(answer.Success(), [what, fail = answer.Failure()](const std::string& error) {
      framework::Log::Error("{0} error: {1}.", what, error);
      fail();
    });
    if (const auto record = co_await answer) co_return *record;
    co_await engine::Seconds(secondsToNextTry);
  }
}

}  // namespace app
