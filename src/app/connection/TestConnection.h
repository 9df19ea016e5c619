/*
 * Stands in for the server connection in tests: a command goes no further than the calls list, and
 * nothing comes back until the test calls Answer. Answer runs one callback of the newest entry and
 * leaves the entry in the list, so its command can still be looked at afterwards. The session
 * starts out non-empty, so a test of the state without one has to reset it first.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "IServerConnection.h"
#include "framework/values/Errors.h"

namespace app {

// Keeps the commands it gets until the test answers them.
class TestConnection : public engine::Object, public IServerConnection {
 public:
  struct Sent {
    std::string command;
    framework::JsonObject args;
    OnRequest onRequest;
    OnError onError;
  };
  std::vector<Sent> calls;
  std::string session = "s1";
  std::string user;
  bool isChanging = false;

  void SetupSessionIdentifier(std::string_view sid) override { session = sid; }
  void SetupUserIdentifier(std::string_view uid) override { user = uid; }
  void ResetSessionIdentifier() override { session.clear(); }
  bool IsSessionInitialized() const override { return !session.empty(); }

  void Call(std::string_view command, const framework::Json& args, OnRequest onRequest,
            OnError onError) override {
    calls.push_back({std::string(command), args.AsObject(), std::move(onRequest), std::move(onError)});
  }
  void CallWithSession(CommandName command, const framework::Json& args, OnRequest onRequest,
                       OnError onError) override {
    // Throws before anything is recorded, so calls doesn't grow and neither callback runs.
    if (session.empty()) throw framework::InvalidOperationError("Session not initialized yet");
    Call(command, args, std::move(onRequest), std::move(onError));
  }
  // Answers the last command. A text that is no JSON object stands for a failure.
  void Answer(std::string_view reply) {
    // There must have been a call, for back() of an empty vector is undefined. The copy is needed
    // because a callback may send another command, and the push_back could move the entries while
    // this one is in use.
    const auto call = calls.back();
    const auto data = framework::Json::Parse(reply);
    if (data && data->AsObject())
      engine::Fire(call.onRequest, data->AsObject());
    else
      engine::Fire(call.onError, framework::BackEndResult(framework::JsonObject{{"message", reply}}));
  }

  bool IsChanging() const override { return isChanging; }
  ServerConnectionCache& Cache() override { return _cache; }
  void SuspendCommandsWithSession() override {}
  void ResumeCommandsWithSession() override {}

 private:
  ServerConnectionCache _cache;
};

}  // namespace app
