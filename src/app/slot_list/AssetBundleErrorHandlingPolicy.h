#pragma once

#include <optional>

#include "app/connection/NetworkStateProvider.h"
#include "framework/bundles/IErrorHandlingPolicy.h"

namespace app {

// What the game does when bundles or their manifest can't be had: the game tries again, unless the network
// seems to work and yet nothing comes. The listener hears of every request.
class AssetBundleErrorHandlingPolicy : public engine::Object,
                                       public framework::IErrorHandlingPolicy,
                                       public IAssetBundleManagerInitializationStatus {
 public:
  explicit AssetBundleErrorHandlingPolicy(engine::Ref<framework::IRequestStateListener> listener)
      : _listener(std::move(listener)) {}

  bool HasErrors() const override { return _hasErrors; }  // the manifest can't be had

  float GetSecondsToWaitBeforeNextTry() override;
  bool OnBundleDownloadError(const std::string& url, const std::string& error) override;
  bool OnManifestDownloadError(const std::string& url, const std::string& error) override;
  bool OnManifestFileEmpty(const std::string& url) override;
  bool OnManifestParseError(const std::string& url, const std::string& jsonText,
                            const std::exception_ptr& parseError) override;
  bool OnManifestDeserializationError(const std::string& url, const std::string& jsonText,
                                      const std::exception_ptr& deserializeError) override;
  void OnInitSuccess() override { _hasErrors = false; }

  void OnBeginRequest(const std::string& url) override;
  void OnEndRequest(const std::string& url, const std::string& error) override;
  void OnRequestProgress(const std::string& url, float progress) override;
  void OnWaitInternetStart() override;
  void OnWaitInternetEnd() override;

 private:
  bool CanTryAgain(const std::string& error);
  bool TryManifestLater();

  engine::Ref<framework::IRequestStateListener> _listener;
  std::optional<float> _delay;  // before the next try alone
  bool _hasErrors = false;
};

}  // namespace app
