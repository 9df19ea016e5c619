/*
 * Declares the message record, the interfaces that JsonRpc works through, two formatters and
 * JsonRpc itself. The transport carries texts and fires events for what arrives, and the formatter
 * turns texts into JSON and back. The two handlers hear of errors and of notifications, while the
 * answer to a call goes to its own callback. JsonFormatterWithErrorCheck wraps another formatter,
 * so that its failures reach the error handler as well as the caller.
 */
#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Event.h"
#include "engine/Ref.h"
#include "framework/json/Json.h"

// Calls and notifications between two programs by JSON-RPC 2.0, over anything that carries texts.
namespace framework::jsonrpc {

// Holds an incoming message of whatever kind, notifications included, since only the fields tell
// the kinds apart. The constructor doesn't judge them; JsonRpc::Receive does.
struct JsonRpcResponce {
  struct JsonRpcResponceError {
    int64_t code = 0;
    std::string message;
    JsonObject data = nullptr;
  };

  explicit JsonRpcResponce(const JsonObject& message);

  std::string jsonrpc;
  JsonObject result = nullptr;
  std::optional<JsonRpcResponceError> error;
  // Unset for notifications and for errors that name no call.
  std::optional<int64_t> id;

  static constexpr int64_t PARSE_ERROR = -32700;
  static constexpr int64_t INVALID_REQUEST = -32600;
  static constexpr int64_t METHOD_NOT_FOUND = -32601;
  static constexpr int64_t INVALID_PARAMS = -32602;
  static constexpr int64_t INTERNAL_ERROR = -32603;
  // The reserved range runs downwards, so START is the larger number: -32050 lies in it, being at
  // most START and at least END.
  static constexpr int64_t SERVER_RESERVED_START = -32000;
  static constexpr int64_t SERVER_RESERVED_END = -32099;
};

class IJsonRpcTransport {
 public:
  virtual ~IJsonRpcTransport() = default;
  virtual void PostMessage(const std::string& text) = 0;
  // JsonRpc doesn't ask this before it posts.
  virtual bool IsConnected() const = 0;

  // Carries one whole text, either a single message or an array of them. JsonRpc connects to the
  // three events in its constructor.
  engine::Event<const std::string&> OnMessage;
  engine::Event<const std::string&> OnErrorWithText;
  engine::Event<const std::exception_ptr&> OnErrorWithException;
};

class IJsonRpcErrorHandler {
 public:
  virtual ~IJsonRpcErrorHandler() = default;
  virtual void OnException(const std::exception_ptr& error) = 0;
  virtual void OnErrorWithText(const std::string& text) = 0;
  // The version isn't "2.0". The message goes no further, so a call with its id keeps waiting.
  virtual void OnWrongMessage(const JsonObject& message) = 0;
  // The error came without an id, so there is no callback to tell.
  virtual void OnErrorNotification(const JsonRpcResponce& response) = 0;
  // Comes just before the failed call's callback gets its null result.
  virtual void OnRequestError(const JsonRpcResponce& response) = 0;
  // The id fits no waiting call: it was never given out or has been answered already.
  virtual void OnResponderNotFound(const JsonRpcResponce& response) = 0;
  virtual bool HasErrors() const = 0;
};

// Reads and writes the messages' texts.
class IJsonFormatter {
 public:
  virtual ~IJsonFormatter() = default;
  // JSON-RPC parameters pass through here. MiniJsonFormatter turns null into an empty object, and
  // an array makes it throw.
  virtual JsonObject ToJsonObject(const Json& value) const = 0;
  virtual ObjectOrArray Deserialize(std::string_view text) const = 0;
  virtual std::string Serialize(const JsonObject& object) const = 0;
};

class MiniJsonFormatter : public IJsonFormatter {
 public:
  JsonObject ToJsonObject(const Json& value) const override;
  ObjectOrArray Deserialize(std::string_view text) const override;
  std::string Serialize(const JsonObject& object) const override { return object.ToString(); }
};

// Tells a handler of the errors of another formatter before they go on.
class JsonFormatterWithErrorCheck : public IJsonFormatter {
 public:
  JsonFormatterWithErrorCheck(const IJsonFormatter& formatter, IJsonRpcErrorHandler& errorHandler)
      : _formatter(formatter), _errorHandler(errorHandler) {}

  JsonObject ToJsonObject(const Json& value) const override;
  ObjectOrArray Deserialize(std::string_view text) const override;
  std::string Serialize(const JsonObject& object) const override;

 private:
  auto Check(const auto& operation) const;

  // Both are referenced and not owned, so they must outlive this wrapper.
  const IJsonFormatter& _formatter;
  IJsonRpcErrorHandler& _errorHandler;
};

// Needed early, because the handler below takes a JsonRpc while JsonRpc takes the handler.
class JsonRpc;

class INotificationsHandler {
 public:
  virtual ~INotificationsHandler() = default;
  // Gets the receiving end itself, so that a handler can send calls or notifications back through
  // it.
  virtual void OnNotification(const std::string& method, const ObjectOrArray& parameters, JsonRpc& rpc) = 0;
};

// One end of the line. It must not outlive the four that it is given.
class JsonRpc : public engine::Object {
 public:
  using OnResult = std::function<void(const JsonObject& result)>;

  JsonRpc(const IJsonFormatter& formatter, IJsonRpcTransport& transport, IJsonRpcErrorHandler& errorHandler,
          INotificationsHandler& notificationsHandler);

  // The callback gets no object when the call failed.
  void Call(std::string_view methodName, const Json& parameters, OnResult onResult);
  // Sends no id, so no reply can be matched to it.
  void Notify(std::string_view methodName, const Json& parameters);
  void Dispose();  // from now on nothing is sent or received

  // An entry leaves when the answer with its id arrives, whether result or error.
  int CallsInProgress() const { return int(_resultActions.size()); }
  // Counts failed calls too, but not replies that found no callback.
  int CallsProcessed() const { return _callsProcessed; }
  int NotificationsSent() const { return _notificationsSent; }
  int NotificationsReceived() const { return _notificationsReceived; }

 private:
  std::string WriteRequest(std::string_view methodName, const Json& parameters,
                           std::optional<int64_t> id) const;
  void Receive(const std::string& text);
  void Receive(const JsonObject& message);
  void Answer(const JsonRpcResponce& response);
  void Notice(const JsonObject& message);

  const IJsonFormatter& _formatter;
  IJsonRpcTransport* _transport;  // none after Dispose
  IJsonRpcErrorHandler& _errorHandler;
  INotificationsHandler& _notificationsHandler;
  engine::Connections _connections;
  // Callbacks that wait for an answer, by request id.
  std::map<int64_t, OnResult> _resultActions;
  // The id given last; each JsonRpc counts for itself.
  int64_t _nextId = 0;
  int _callsProcessed = 0;
  int _notificationsSent = 0;
  int _notificationsReceived = 0;
};

}  // namespace framework::jsonrpc
