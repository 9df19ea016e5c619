/*
 * Declares a client for one request at a time, whose outcome is read from its getters. A caller
 * connects to OnComplete, calls Run, and checks IsError before it uses ServerUrl.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/Event.h"
#include "engine/Ref.h"
#include "engine/platform/Http.h"

namespace framework {

// Asks where the server for this version of the game is.
class ServerURLInitializer : public engine::Object {
 public:
  explicit ServerURLInitializer(std::string settingsUrl) : _settingsUrl(std::move(settingsUrl)) {}

  void Run(std::string_view project, std::string_view readableVersion, bool isDebug);
  // Aborts the request and leaves IsCompleted as it was.
  void Terminate();

  const std::string& ServerUrl() const { return _serverUrl; }
  const std::string& Error() const { return _error; }
  bool IsError() const { return !_error.empty(); }
  // True after a failed request too: it tells that a reply was handled, not that an address was
  // found.
  bool IsCompleted() const { return _isCompleted; }
  bool InProgress() const { return _inProgress; }

  engine::Event<> OnComplete;

 private:
  void Read(const engine::HttpReply& reply);
  void ReadAnswer(const std::string& text);

  const std::string _settingsUrl;
  std::string _serverUrl;
  std::string _error;
  bool _isCompleted = false;
  bool _inProgress = false;
  engine::HttpCall _call;
};

}  // namespace framework
