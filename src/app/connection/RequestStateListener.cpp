/*
 * Records the running requests by tag, the wait for internet and the collected error texts. Each
 * change is stored first and raised as OnStateChanged afterwards, so whoever listens reads the new
 * values through the getters. Times are not pushed: they are worked out from the stopwatches when
 * asked for.
 */
#include "RequestStateListener.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/World.h"
#include "framework/log/Log.h"

namespace app {

using framework::Log::Trace;

void RequestStateListener::OnBeginRequest(const std::string& tag, const std::string& debugInfo) {
  // A tag that is already known gets a fresh entry, with a new stopwatch and progress 0.
  _whenRequestsStarted[tag] = {.debugInfo = debugInfo.empty() ? tag : debugInfo};
  engine::World::Current().Raise(OnStateChanged);
}

void RequestStateListener::OnRequestProgress(const std::string& tag, float progress) {
  const auto found = _whenRequestsStarted.find(tag);
  if (found == _whenRequestsStarted.end() || found->second.lastProgress == progress) return;
  ActiveRequest& request = found->second;
  // Only growth restarts the stopwatch. A fall from 0.5 to 0.2 is stored without a restart, so
  // that a later 0.3 counts as progress again.
  if (progress > request.lastProgress) request.lastUpdate.Start();
  request.lastProgress = progress;
  engine::World::Current().Raise(OnStateChanged);
}

void RequestStateListener::OnEndRequest(const std::string& tag, const std::string& error) {
  AddError(error);
  const bool wasKnown = _whenRequestsStarted.erase(tag) > 0;
  engine::World::Current().Raise(OnStateChanged);
  // A request that Clear has dropped may still end. Its error is kept, but it doesn't count as a
  // success.
  if (wasKnown && error.empty()) engine::World::Current().Raise(OnSuccessfulRequest);
}

void RequestStateListener::OnWaitForInternet() {
  // A repeated call keeps the first stopwatch, so the wait is measured from its beginning.
  if (_waitForInternet) return;
  _waitForInternet = StopWatchMimic::StartNew();
  engine::World::Current().Raise(OnStateChanged);
}

void RequestStateListener::OnWaitForInternetStop() {
  _waitForInternet.reset();
  engine::World::Current().Raise(OnStateChanged);
}

void RequestStateListener::OnFatalError(const std::string& error) {
  AddError(error);
  engine::World::Current().Raise(OnStateChanged);
}

void RequestStateListener::AddError(const std::string& error) {
  constexpr size_t enough = 100'000;  // characters: a server that is down for a day fills no memory
  // The size is checked before the text is added, so the last text goes in whole: 99,990
  // characters plus 50 make 100,040, and after that nothing more is added.
  if (_currentErrors.size() < enough) _currentErrors += error;
}

double RequestStateListener::LongestRequestTime() const {
  double longest = 0;
  for (const auto& [tag, request] : _whenRequestsStarted)
    longest = std::max(longest, request.lastUpdate.Elapsed());
  return longest;
}

double RequestStateListener::WaitForInternetTime() const {
  return _waitForInternet ? _waitForInternet->Elapsed() : 0;
}

void RequestStateListener::Clear() {
  constexpr auto backgroundTag = "bundlePreloadTask:";
  _currentErrors.clear();
  _waitForInternet.reset();
  std::erase_if(_whenRequestsStarted,
                [&](const auto& entry) { return !entry.first.starts_with(backgroundTag); });
  // Downloads that stay known are timed from now on, or their old standstill would count at once
  // in the new start.
  for (auto& [tag, request] : _whenRequestsStarted) {
    request.lastUpdate.Start();
    request.lastProgress = 0;
  }
}

void RequestStateListener::DumpActiveRequests() const {
  std::string lines;
  for (const auto& [tag, request] : _whenRequestsStarted)
    lines += fmt::format("{:.2f} {}\n", request.lastUpdate.Elapsed(), tag);
  Trace("[NSP] Dump Active Requests\n{0}", lines);
}

void RequestStateListener::DumpTiming() const {
  if (_whenRequestsStarted.empty()) return;
  const auto elapsed = [](const auto& entry) { return entry.second.lastUpdate.Elapsed(); };
  // The shortest time since an update belongs to the request that moved last. The check above
  // matters, as an empty map has no element to refer to.
  const ActiveRequest& latest = std::ranges::min_element(_whenRequestsStarted, {}, elapsed)->second;
  Trace("[NSP] Last progress: {0:.2f} {1}, waiting for internet: {2:.2f}", latest.lastUpdate.Elapsed(),
        latest.debugInfo, WaitForInternetTime());
}

}  // namespace app
