/*
 * Sends the push token and remembers it, so that the same one doesn't go out twice. Callers who
 * bring it while it is on its way share one list and one answer. A new token starts a new list,
 * and a late answer to the old one reaches its own callers without touching the new state.
 */
#include "SetDevicePushTokenCommand.h"

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"
#include "framework/device/DeviceId.h"

namespace notifications {

using namespace app;

static const SharedCommands<ISetDevicePushToken> setDevicePushToken(MakeCommands<SetDevicePushTokenCommand>);

void SetDevicePushTokenCommand::SetDevicePushToken(const std::string& token, std::function<void()> onSuccess,
                                                   std::function<void(const std::string& error)> onError) {
  const bool isNew = token != _lastToken;
  if (!isNew && !_waiting) return CommandReply::Deliver(onSuccess);
  if (isNew) _waiting = std::make_shared<std::vector<Caller>>();
  _waiting->push_back({std::move(onSuccess), std::move(onError)});
  _lastToken = token;
  if (isNew) Send(_waiting);
}

void SetDevicePushTokenCommand::Send(const Callers& callers) {
  const std::function<void()> onSuccess = engine::IfAlive(this, [=, this] {
    // Done before the callers are told, so that one who asks again at once isn't added to the list
    // being walked.
    if (_waiting == callers) _waiting.reset();
    for (const Caller& caller : *callers) CommandReply::Deliver(caller.onSuccess);
  });
  const std::function<void(const std::string&)> onError =
      engine::IfAlive(this, [=, this](const std::string& error) {
        Forget(callers);
        for (const Caller& caller : *callers) CommandReply::Deliver(caller.onError, error);
      });
  CommandReply::Tell(_serverConnection, "user.setDevicePush",
                     {{"device_id", framework::DeviceId::GetDeviceId()}, {"device_notify", _lastToken}},
                     onSuccess, onError);
}

// The next call sends it again, unless another one is on its way by now.
void SetDevicePushTokenCommand::Forget(const Callers& callers) {
  // ForgetPlayer hands in _waiting itself, even when it is empty, so it gets past this line and
  // clears a delivered token too.
  if (_waiting != callers) return;
  _waiting.reset();
  _lastToken.clear();
}

}  // namespace notifications
