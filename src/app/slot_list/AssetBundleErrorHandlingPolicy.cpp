/*
 * Decides after each failed download whether to try again and how long to wait, and passes the
 * course of requests on to the listener, if there is one. Bundle, manifest and request errors go
 * through CanTryAgain, which alone reports a fatal error. An empty or unreadable manifest skips
 * that check and asks for a longer wait instead. Manifest trouble is remembered until
 * OnInitSuccess.
 */
#include "AssetBundleErrorHandlingPolicy.h"

#include "app/connection/NetworkTransportSwitcher.h"
#include "framework/backend/WWWErrorByResponce.h"
#include "framework/log/Log.h"

namespace app {

using framework::WWWErrorByResponce;
namespace Log = framework::Log;

float AssetBundleErrorHandlingPolicy::GetSecondsToWaitBeforeNextTry() {
  constexpr float usual = 3;
  // Reading the delay also drops it: after an unusable manifest the first call gives 10, the next
  // one 3.
  return std::exchange(_delay, std::nullopt).value_or(usual);
}

// More than a question: when the answer is no, the error is logged and the listener hears of it.
bool AssetBundleErrorHandlingPolicy::CanTryAgain(const std::string& error) {
  // An SSL error returns at once, so the switcher isn't told of it. For others, true from the
  // switcher means giving up.
  if (error.contains("SSL") || !NetworkTransportSwitcher::OnError(error)) return true;
  Log::Error("[POLICY.FATAL] {0}", error);
  if (_listener) _listener->OnFatalError(error);
  return false;
}

bool AssetBundleErrorHandlingPolicy::OnBundleDownloadError(const std::string& url, const std::string& error) {
  Log::Trace("[POLICY.BUNDLE] {0}\n{1}", url, error);
  Log::Error("[unimportant][POLICY.BUNDLE] {0}", WWWErrorByResponce::GetWWWErrorCommonText(error));
  return CanTryAgain(error + " " + url);
}

bool AssetBundleErrorHandlingPolicy::OnManifestDownloadError(const std::string& url,
                                                             const std::string& error) {
  _hasErrors = true;
  Log::Trace("[POLICY.MANIFEST] {0}\n{1}", url, error);
  Log::Error("[POLICY.MANIFEST] {0}", WWWErrorByResponce::GetWWWErrorCommonText(error));
  // Called for its effects on the switcher and the listener; the answer doesn't count here.
  CanTryAgain(error + " " + url);
  return true;  // without it there is no game
}

// The server is in trouble: it gets more time.
bool AssetBundleErrorHandlingPolicy::TryManifestLater() {
  _hasErrors = true;
  _delay = 10;
  return true;
}
bool AssetBundleErrorHandlingPolicy::OnManifestFileEmpty(const std::string& url) {
  Log::Trace("[POLICY.MANIFEST.EMPTY] {0}", url);
  Log::Error("[POLICY.MANIFEST.EMPTY]");
  return TryManifestLater();
}
bool AssetBundleErrorHandlingPolicy::OnManifestParseError(const std::string& url, const std::string& jsonText,
                                                          const std::exception_ptr&) {
  Log::Trace("[POLICY.MANIFEST.PARSE] {0}\n{1}", url, jsonText);
  Log::Error("[POLICY.MANIFEST.PARSE]");
  return TryManifestLater();
}
bool AssetBundleErrorHandlingPolicy::OnManifestDeserializationError(const std::string& url,
                                                                    const std::string& jsonText,
                                                                    const std::exception_ptr&) {
  Log::Trace("[POLICY.MANIFEST.DESERIALIZE] {0}\n{1}", url, jsonText);
  Log::Error("[POLICY.MANIFEST.DESERIALIZE]");
  return TryManifestLater();
}

void AssetBundleErrorHandlingPolicy::OnBeginRequest(const std::string& url) {
  if (_listener) _listener->OnBeginRequest(url, "");
}
// An error after which one tries again isn't worth a warning to the player.
void AssetBundleErrorHandlingPolicy::OnEndRequest(const std::string& url, const std::string& error) {
  // An empty error must not reach CanTryAgain, which would pass it to the switcher. After a fatal
  // one the listener gets OnFatalError first, then the end of the request with the error text.
  const bool isHidden = error.empty() || CanTryAgain(error + " " + url);
  if (_listener) _listener->OnEndRequest(url, isHidden ? "" : error);
}
void AssetBundleErrorHandlingPolicy::OnRequestProgress(const std::string& url, float progress) {
  if (_listener) _listener->OnRequestProgress(url, progress);
}
void AssetBundleErrorHandlingPolicy::OnWaitInternetStart() {
  if (_listener) _listener->OnWaitForInternet();
}
void AssetBundleErrorHandlingPolicy::OnWaitInternetEnd() {
  if (_listener) _listener->OnWaitForInternetStop();
}

}  // namespace app
