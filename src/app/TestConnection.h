#pragma once

#include <map>
#include <vector>

#include "IServerConnection.h"

namespace app {

// Keeps the commands it gets until the test answers them.
class TestConnection : public IServerConnection, public IServerConnectionCache {
 public:
  struct Call {
    std::string command;
    framework::JsonObject args;
    OnRequest onRequest;
    OnError onError;
  };
  std::vector<Call> calls;

  void CallWithSession(std::string_view command, const framework::Json& args, OnRequest onRequest,
                       OnError onError) override {
    calls.push_back({std::string(command), args.AsObject(), std::move(onRequest), std::move(onError)});
  }
  // Answers the last one. A text that is no JSON object stands for a failure.
  void Answer(std::string_view reply) {
    const auto call = calls.back();
    const auto data = framework::Json::Parse(reply);
    if (data && data->AsObject())
      call.onRequest(data->AsObject());
    else
      call.onError(framework::JsonObject{{"message", reply}});
  }

  IServerConnectionCache& Cache() override { return *this; }
  IServerConnectionCacheEntry& GetOrCreateEntryForCommand(std::string_view command) override {
    return _entries[std::string(command)];
  }

 private:
  std::map<std::string, IServerConnectionCacheEntry> _entries;
};

}  // namespace app
