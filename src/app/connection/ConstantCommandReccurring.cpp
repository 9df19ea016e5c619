/*
 * Gathers callers into a round and sends one command for all of them; its reply or error then goes
 * to each. A round takes new callers only while the cache's moment is the one it began with.
 */
#include "ConstantCommandReccurring.h"

#include "CommandReply.h"

namespace app {

// A caller who asks again from a callback starts a new round.
template <class Reply>
auto ConstantCommandReccurring::Answer(std::function<void(const Reply&)> Caller::*callback) {
  return engine::IfAlive(this, [=, this, round = _round](const Reply& reply) {
    // An older answer may come when a newer round has begun, and must leave that one in place.
    if (_round == round) _round = nullptr;
    for (const Caller& caller : round->callers) CommandReply::Deliver(caller.*callback, reply);
  });
}

void ConstantCommandReccurring::GetConstantData(IServerConnection::OnRequest onRequest,
                                                IServerConnection::OnError onError) {
  const uint64_t moment = _serverConnection.Cache().Moment();
  const bool isAsked = _round && _round->moment == moment;
  if (!isAsked) _round = std::make_shared<Round>(moment);
  // Joins before Send, which may call back from the cache before it returns.
  _round->callers.push_back({std::move(onRequest), std::move(onError)});
  if (isAsked) return;
  CommandReply::Send(_serverConnection, _commandName, GetArgs(), Answer(&Caller::onRequest),
                     Answer(&Caller::onError));
}

}  // namespace app
