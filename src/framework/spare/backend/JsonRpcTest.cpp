/*
 * Tests JsonRpc with a fixture that plays the transport, the error handler and the notifications
 * handler at once. What these roles hear goes line by line into a shared log, and incoming texts
 * are imitated by firing the fixture's own OnMessage. The test is one sequence whose order
 * matters, because ids and waiting calls carry over from step to step.
 */
#include <gtest/gtest.h>

#include "JsonRpc.h"
#include "engine/TestWorld.h"
#include "framework/values/Errors.h"

namespace framework::jsonrpc {
namespace {

struct JsonRpcTest : testing::Test, IJsonRpcTransport, IJsonRpcErrorHandler, INotificationsHandler {
  void PostMessage(const std::string& text) override { log += text + "\n"; }
  bool IsConnected() const override { return true; }
  void OnException(const std::exception_ptr&) override { log += "exception\n"; }
  void OnErrorWithText(const std::string& text) override { log += text + "\n"; }
  void OnWrongMessage(const JsonObject&) override { log += "wrong\n"; }
  void OnErrorNotification(const JsonRpcResponce& response) override {
    log += response.error->message + "\n";
  }
  void OnRequestError(const JsonRpcResponce& response) override { log += response.error->message + "\n"; }
  void OnResponderNotFound(const JsonRpcResponce&) override { log += "nobody\n"; }
  bool HasErrors() const override { return false; }
  void OnNotification(const std::string& method, const ObjectOrArray& parameters, JsonRpc&) override {
    log += method + parameters.ToString() + "\n";
  }

  engine::TestWorld world;
  std::string log;
  MiniJsonFormatter formatter;
  // Members are built in the order written: this one refers to formatter and rpc refers to this
  // one, so the three must keep their places.
  JsonFormatterWithErrorCheck checked{formatter, *this};
  // The base classes are complete before any member is built, so rpc can already connect to the
  // fixture's events here.
  JsonRpc rpc{checked, *this, *this, *this};
};

TEST_F(JsonRpcTest, MatchesRepliesToCalls) {
  const auto show = [&](const JsonObject& result) { log += result ? result.ToString() + "\n" : "failed\n"; };
  rpc.Call("add", JsonObject{{"a", 1}}, show);
  rpc.Call("take", {}, show);
  // The exchange empties the log as it reads it, so each check sees only its own step.
  EXPECT_EQ(std::exchange(log, ""), R"({"jsonrpc":"2.0","method":"add","params":{"a":1},"id":1})"
                                    "\n"
                                    R"({"jsonrpc":"2.0","method":"take","params":{},"id":2})"
                                    "\n");
  // The order matters: the wrong version leaves call 1 waiting, the batch answers 2 and then 1,
  // and so the next reply to 1 finds nobody.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"jsonrpc":"1.0","id":1,"result":{}})", "wrong\n"},
      {R"([{"jsonrpc":"2.0","id":2,"error":{"message":"no"}},{"jsonrpc":"2.0","id":1,"result":{"b":2}}])",
       "no\nfailed\n{\"b\":2}\n"},
      {R"({"jsonrpc":"2.0","id":1,"result":{}})", "nobody\n"},
      {R"({"jsonrpc":"2.0","error":{"message":"late"}})", "late\n"},
      {R"({"jsonrpc":"2.0","method":"news","params":[1]})", "news[1]\n"}};
  for (const auto& [message, heard] : cases) {
    OnMessage.Fire(message);
    EXPECT_EQ(std::exchange(log, ""), heard) << message;
  }
  // The formatter's exception is logged by the checking wrapper and still comes out through Fire.
  EXPECT_THROW(OnMessage.Fire("{"), Error);
  EXPECT_EQ(std::exchange(log, ""), "exception\n");
  // Parameters must be an object, so the array fails while the request is written, before the
  // callback is stored.
  EXPECT_THROW(rpc.Call("add", JsonArray{1}, show), CastError);
  EXPECT_EQ(log, "exception\n");
  EXPECT_EQ(rpc.CallsInProgress(), 0) << "what was never sent has no answer";
  rpc.Dispose();
  EXPECT_THROW(rpc.Notify("news", {}), DisposedError);
}

}  // namespace
}  // namespace framework::jsonrpc
