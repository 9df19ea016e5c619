#pragma once

#include <string>

#include "engine/TypeInfo.h"

namespace framework {

// Where the game's server is.
class NetworkServiceSettings : public engine::Object {
 public:
  const std::string& ServerUrl() const;  // testers may have chosen another address
  void SetServerUrl(const std::string& url) { _debugServerUrl = _releaseServerUrl = url; }

 private:
  std::string _debugServerUrl;
  std::string _releaseServerUrl;

 public:
  DESCRIBE(NetworkServiceSettings, (), _debugServerUrl, _releaseServerUrl)
};

}  // namespace framework
