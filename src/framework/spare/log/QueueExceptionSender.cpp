/*
 * Queues reports and sends the front one, which stays queued until OnSendComplete() removes it and
 * tries the next.
 */
#include "QueueExceptionSender.h"

#include "framework/frame/EventDispatcher.h"

namespace framework {

void QueueExceptionSender::AddSendData(const JsonObject& data) {
  _storage.push_back(data);
  if (const auto dispatcher = EventDispatcher::Instance())
    dispatcher->AddSingleCall({this, &QueueExceptionSender::TryToSendNextData});
}

void QueueExceptionSender::TryToSendNextData() {
  if (!IsReadyToSend() || _isSendingNow || _storage.empty()) return;
  _isSendingNow = true;
  // The copy outlives a Send that completes at once and so pops the front.
  Send(JsonObject(_storage.front()));
}

void QueueExceptionSender::OnSendComplete() {
  if (!_isSendingNow) return;
  _storage.pop_front();
  _isSendingNow = false;
  TryToSendNextData();
}

}  // namespace framework
