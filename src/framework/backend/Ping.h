#pragma once

#include <functional>
#include <string>

#include "engine/Task.h"
#include "engine/platform/Http.h"

namespace framework {

struct PingResult {
  bool success = true;
  std::string error = {};
  double roundtripTime = 0;  // seconds
  bool wasAnswered = true;   // be it by an error: the way there is open
};

// Finds out whether the internet answers:
//
//   const PingResult ping = co_await service->Ping();
class IPingService {
 public:
  virtual ~IPingService() = default;
  virtual engine::Task<PingResult> Ping() = 0;
};

// Takes the internet for granted.
class NullPingService : public IPingService {
 public:
  engine::Task<PingResult> Ping() override;
};

// Asks a server for a file. No cache can answer in its place.
class PingViaEngineWebRequest : public IPingService {
 public:
  using RequestBuilder = std::function<engine::HttpRequest(const std::string& uri)>;

  explicit PingViaEngineWebRequest(std::string uri, RequestBuilder builder = BuildEngineWebRequestForPing);
  engine::Task<PingResult> Ping() override;

  static engine::HttpRequest BuildEngineWebRequestForPing(const std::string& uri);

 private:
  std::string _uri;
  RequestBuilder _builder;
};

}  // namespace framework
