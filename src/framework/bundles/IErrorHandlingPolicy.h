#pragma once

#include <exception>
#include <string>

namespace framework {

// Hears of every request for the manifest or a bundle, and decides what follows a failure: true tries again
// after a while, false gives up.
class IErrorHandlingPolicy {
 public:
  virtual ~IErrorHandlingPolicy() = default;
  virtual void OnBeginRequest(const std::string& url) = 0;
  virtual void OnEndRequest(const std::string& url, const std::string& error) = 0;  // empty after a success
  virtual void OnRequestProgress(const std::string& url, float progress) = 0;
  virtual float GetSecondsToWaitBeforeNextTry() = 0;

  virtual bool OnBundleDownloadError(const std::string& url, const std::string& error) = 0;
  virtual bool OnManifestDownloadError(const std::string& url, const std::string& error) = 0;
  virtual bool OnManifestFileEmpty(const std::string& url) = 0;
  virtual bool OnManifestParseError(const std::string& url, const std::string& jsonText,
                                    const std::exception_ptr& parseError) = 0;
  virtual bool OnManifestDeserializationError(const std::string& url, const std::string& jsonText,
                                              const std::exception_ptr& deserializeError) = 0;

  virtual void OnInitSuccess() = 0;
  virtual void OnWaitInternetStart() = 0;
  virtual void OnWaitInternetEnd() = 0;
};

}  // namespace framework
