#pragma once

#include <map>
#include <optional>
#include <string>

#include "app/player/StopWatchMimic.h"
#include "engine/Event.h"
#include "framework/backend/RequestStateListener.h"

namespace app {

// Keeps what the game's requests go through right now: how long they have stood still, and their errors.
class RequestStateListener : public engine::Object, public framework::IRequestStateListener {
 public:
  void OnBeginRequest(const std::string& tag, const std::string& debugInfo) override;
  void OnRequestProgress(const std::string& tag, float progress) override;
  void OnEndRequest(const std::string& tag, const std::string& error) override;
  void OnWaitForInternet() override;
  void OnWaitForInternetStop() override;
  void OnFatalError(const std::string& error) override;

  engine::Event<> OnStateChanged;
  engine::Event<> OnSuccessfulRequest;

  const std::string& CurrentErrors() const { return _currentErrors; }
  bool HasWorkingRequests() const { return _waitForInternet || !_whenRequestsStarted.empty(); }
  double LongestRequestTime() const;  // seconds without progress
  double WaitForInternetTime() const;
  void ClearErrors() { _currentErrors.clear(); }
  // Starts anew. Downloads that go on in the background stay known.
  void Clear();

  void DumpActiveRequests() const;
  void DumpTiming() const;

 private:
  struct ActiveRequest {
    std::string debugInfo;
    StopWatchMimic lastUpdate = StopWatchMimic::StartNew();
    float lastProgress = 0;
  };

  void AddError(const std::string& error);

  std::map<std::string, ActiveRequest> _whenRequestsStarted;  // by tag
  std::optional<StopWatchMimic> _waitForInternet;
  std::string _currentErrors;
};

}  // namespace app
