#pragma once

#include <deque>

#include "framework/log/ExceptionLogger.h"

namespace framework {

// Sends reports one after the other. One that failed goes again with the next report, or when the subclass
// tries.
class QueueExceptionSender : public engine::Object, public IExceptionSender {
 public:
  void SendException(const JsonObject& data) override { AddSendData(data); }

 protected:
  void AddSendData(const JsonObject& data);
  void TryToSendNextData();
  void ResetState() { _isSendingNow = false; }  // after a failure
  void OnSendComplete();

  virtual bool IsReadyToSend() = 0;
  virtual void Send(const JsonObject& data) = 0;

 private:
  std::deque<JsonObject> _storage;
  bool _isSendingNow = false;
};

}  // namespace framework
