/*
 * Turns calls into JSON-RPC request texts and sorts incoming texts into replies, errors and
 * notifications. Call stores its callback under a new id; the transport's OnMessage leads to
 * Receive, which parses the text and splits batches. A message with an id goes to Answer, which
 * finds the callback, and one without goes to the error handler or to Notice. After Dispose, Call
 * and Notify throw.
 */
#include "JsonRpc.h"

#include "framework/values/Errors.h"

namespace framework::jsonrpc {

JsonRpcResponce::JsonRpcResponce(const JsonObject& message)
    : jsonrpc(message.GetString("jsonrpc")),
      result(message.GetObject("result")),
      id(message.GetInt64OrNull("id")) {
  // The error stays unset unless the message holds an error object, and Receive and Answer branch
  // on that.
  if (const JsonObject details = message.GetObject("error"))
    error = {details.GetInt64("code"), details.GetString("message"), details.GetObject("data")};
}

JsonObject MiniJsonFormatter::ToJsonObject(const Json& value) const {
  // Null parameters become an empty object, so such a call is sent with "params":{} and not with a
  // null.
  return value.IsNull() ? JsonObject() : JsonObject::FromObject(value);
}
ObjectOrArray MiniJsonFormatter::Deserialize(std::string_view text) const {
  const auto message = Json::Parse(text);
  if (!message) throw FormatError("Message is not JSON");
  return ObjectOrArray::GetObjectOrArray(*message);
}

// Reports whatever the operation throws, then rethrows the same exception, so the caller still
// fails. The return type is deduced, so this body must stand above the methods that use it.
auto JsonFormatterWithErrorCheck::Check(const auto& operation) const {
  try {
    return operation();
  } catch (...) {
    _errorHandler.OnException(std::current_exception());
    throw;
  }
}
JsonObject JsonFormatterWithErrorCheck::ToJsonObject(const Json& value) const {
  return Check([&] { return _formatter.ToJsonObject(value); });
}
ObjectOrArray JsonFormatterWithErrorCheck::Deserialize(std::string_view text) const {
  return Check([&] { return _formatter.Deserialize(text); });
}
std::string JsonFormatterWithErrorCheck::Serialize(const JsonObject& object) const {
  return Check([&] { return _formatter.Serialize(object); });
}

JsonRpc::JsonRpc(const IJsonFormatter& formatter, IJsonRpcTransport& transport,
                 IJsonRpcErrorHandler& errorHandler, INotificationsHandler& notificationsHandler)
    : _formatter(formatter),
      _transport(&transport),
      _errorHandler(errorHandler),
      _notificationsHandler(notificationsHandler) {
  // The lambdas hold a bare this, so the connections are kept for Dispose to drop.
  _connections += transport.OnMessage.Connect([this](const std::string& text) { Receive(text); });
  _connections += transport.OnErrorWithText.Connect(
      [this](const std::string& text) { _errorHandler.OnErrorWithText(text); });
  _connections += transport.OnErrorWithException.Connect(
      [this](const std::exception_ptr& error) { _errorHandler.OnException(error); });
}

void JsonRpc::Dispose() {
  _connections.Clear();
  // The null pointer is also the mark of disposal that Call and Notify test.
  _transport = nullptr;
}

void JsonRpc::Call(std::string_view methodName, const Json& parameters, OnResult onResult) {
  if (!_transport) throw DisposedError("Already disposed.");
  if (!onResult) throw ArgumentNullError("onResult");
  if (methodName.empty()) throw ArgumentError("Value cannot be null or empty.", "methodName");
  // Ids start at 1, and one spent on a request that can't be written isn't used again.
  const int64_t id = ++_nextId;
  // Written before the callback is stored, so that a throwing formatter leaves no entry that waits
  // for ever. The callback is stored before the post, because a transport may deliver the reply
  // from within PostMessage.
  const std::string request = WriteRequest(methodName, parameters, id);
  _resultActions[id] = std::move(onResult);
  _transport->PostMessage(request);
}

void JsonRpc::Notify(std::string_view methodName, const Json& parameters) {
  if (!_transport) throw DisposedError("Already disposed.");
  // The empty optional leaves out the id, which marks a notification.
  _transport->PostMessage(WriteRequest(methodName, parameters, {}));
  ++_notificationsSent;
}

std::string JsonRpc::WriteRequest(std::string_view methodName, const Json& parameters,
                                  std::optional<int64_t> id) const {
  JsonObject request{
      {"jsonrpc", "2.0"}, {"method", methodName}, {"params", _formatter.ToJsonObject(parameters)}};
  if (id) request.SetInt64("id", *id);
  return _formatter.Serialize(request);
}

void JsonRpc::Receive(const std::string& text) {
  const ObjectOrArray message = _formatter.Deserialize(text);
  if (!message.valueAsArray) return Receive(message.valueAsObject);
  // Replies in a batch are matched by id, not by place: one for call 2 may stand before one for
  // call 1.
  for (const JsonObject& part : message.valueAsArray.AsObjects()) Receive(part);
}

void JsonRpc::Receive(const JsonObject& message) {
  if (!message) throw FormatError("Message is no JSON object");
  const JsonRpcResponce response(message);
  // The order of the tests matters. An id leads to Answer even when there is an error, so the
  // third branch gets just the errors that belong to no call.
  if (response.jsonrpc != "2.0")
    _errorHandler.OnWrongMessage(message);
  else if (response.id)
    Answer(response);
  else if (response.error)
    _errorHandler.OnErrorNotification(response);
  else
    Notice(message);
}

void JsonRpc::Answer(const JsonRpcResponce& response) {
  // Taken out before the callback runs, so a second reply with this id finds nobody and the
  // callback may freely make new calls.
  const auto call = _resultActions.extract(*response.id);
  if (!call) return _errorHandler.OnResponderNotFound(response);
  ++_callsProcessed;
  if (response.error) _errorHandler.OnRequestError(response);
  call.mapped()(response.error ? nullptr : response.result);
}

void JsonRpc::Notice(const JsonObject& message) {
  const std::string method = message.GetString("method");
  if (method.empty()) throw ArgumentError("Method not set", "obj");
  const ObjectOrArray parameters = message.GetObjectOrArray("params");
  if (!parameters) throw ArgumentError("Parameters not set", "obj");
  _notificationsHandler.OnNotification(method, parameters, *this);
  // Reached only if the handler didn't throw.
  ++_notificationsReceived;
}

}  // namespace framework::jsonrpc
