#pragma once

#include <map>
#include <mutex>
#include <utility>

#include "engine/platform/TestServer.h"
#include "framework/backend/BackendProviderEngine.h"

namespace app {

// A server for tests that keeps the commands it gets. Each succeeds, unless the test has another answer.
class TestServer {
 public:
  TestServer() {
    _http.Post(".*", [this](const httplib::Request& request, httplib::Response& response) {
      response.set_content(Answer(framework::JsonObject(request.body)), "application/json");
    });
    _http.Start();
  }
  const std::string& Url() const { return _http.address; }

  // The data that answers a command; a text that is no JSON object stands for the whole reply.
  void SetAnswer(const std::string& command, std::string data) {
    const std::lock_guard lock(_mutex);
    _answers[command] = std::move(data);
  }
  std::vector<framework::JsonObject> Take() {
    const std::lock_guard lock(_mutex);
    std::vector<framework::JsonObject> commands;
    for (const std::string& text : std::exchange(_commands, {})) commands.emplace_back(text);
    return commands;
  }

 private:
  std::string Answer(const framework::JsonObject& pack) {
    const std::lock_guard lock(_mutex);
    std::string results;
    for (const framework::JsonObject& command : pack.GetArray("commands").AsObjects()) {
      _commands.push_back(command.ToString());
      const auto answer = _answers.find(command.GetString("cmd"));
      const std::string data = answer == _answers.end() ? "{}" : answer->second;
      if (!data.starts_with('{')) return data;
      results += (results.empty() ? "" : ",") + (R"({"status":"ok","id":)" + command.GetString("id")) +
                 R"(,"data":)" + data + "}";
    }
    return R"({"commands":[)" + results + "]}";
  }

  std::mutex _mutex;
  std::map<std::string, std::string> _answers;
  std::vector<std::string> _commands;
  engine::TestServer _http;  // ends first
};

}  // namespace app
