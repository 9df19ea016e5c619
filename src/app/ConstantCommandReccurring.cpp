/*
 * Merges requests for the same data: the first caller sends the command, later ones join the list,
 * and one reply serves them all. Three calls before the reply make one command and three
 * callbacks.
 */
#include "ConstantCommandReccurring.h"

#include "CommandReply.h"

namespace app {

using framework::JsonObject;

void ConstantCommandReccurring::GetConstantData(IServerConnection::OnRequest onRequest,
                                                IServerConnection::OnError onError) {
  // The caller is listed before the command goes out, because the connection may answer from its
  // cache before it returns.
  _callers.push_back({std::move(onRequest), std::move(onError)});
  if (_callers.size() > 1) return;
  const auto answer = [this](Callback callback) {
    return engine::IfAlive(this, [=, this](const JsonObject& reply) { Answer(callback, reply); });
  };
  try {
    _serverConnection.CallWithSession(_commandName, GetArgs(), answer(&Caller::onRequest),
                                      answer(&Caller::onError));
  } catch (...) {
    _callers.clear();  // the next one sends again
    throw;
  }
}

// Who asks again from a callback starts a new round.
void ConstantCommandReccurring::Answer(Callback callback, const JsonObject& reply) {
  for (const Caller& caller : std::exchange(_callers, {})) CommandReply::Deliver(caller.*callback, reply);
}

}  // namespace app
