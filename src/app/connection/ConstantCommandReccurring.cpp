#include "ConstantCommandReccurring.h"

#include "CommandReply.h"

namespace app {

// A caller who asks again from a callback starts a new round.
template <class Reply>
auto ConstantCommandReccurring::Answer(std::function<void(const Reply&)> Caller::*callback) {
  return engine::IfAlive(this, [=, this](const Reply& reply) {
    for (const Caller& caller : std::exchange(_callers, {})) CommandReply::Deliver(caller.*callback, reply);
  });
}

void ConstantCommandReccurring::GetConstantData(IServerConnection::OnRequest onRequest,
                                                IServerConnection::OnError onError) {
  _callers.push_back({std::move(onRequest), std::move(onError)});
  if (_callers.size() > 1) return;
  CommandReply::Send(_serverConnection, _commandName, GetArgs(), Answer(&Caller::onRequest),
                     Answer(&Caller::onError));
}

}  // namespace app
