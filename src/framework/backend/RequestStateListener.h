#pragma once

#include <string>
#include <vector>

#include "engine/Ref.h"

namespace framework {

// Watches requests on their way, to tell the player when the network is slow or gone. A request is known by
// its tag.
class IRequestStateListener {
 public:
  virtual ~IRequestStateListener() = default;
  virtual void OnBeginRequest(const std::string& tag, const std::string& debugInfo) = 0;
  virtual void OnRequestProgress(const std::string& tag, float progress) = 0;
  virtual void OnEndRequest(const std::string& tag, const std::string& error) = 0;  // empty after a success
  virtual void OnWaitForInternet() = 0;
  virtual void OnWaitForInternetStop() = 0;
  virtual void OnFatalError(const std::string& error) = 0;
};

// Passes on what it hears to all its listeners, in the order in which they joined.
class RequestStateListenerContainer : public engine::Object, public IRequestStateListener {
 public:
  void AddListener(engine::Ref<IRequestStateListener> listener);
  void RemoveListener(const engine::Ref<IRequestStateListener>& listener);

  void OnBeginRequest(const std::string& tag, const std::string& debugInfo) override;
  void OnRequestProgress(const std::string& tag, float progress) override;
  void OnEndRequest(const std::string& tag, const std::string& error) override;
  void OnWaitForInternet() override;
  void OnWaitForInternetStop() override;
  void OnFatalError(const std::string& error) override;

 private:
  template <class... Parameters, class... Args>
  void Forward(void (IRequestStateListener::*call)(Parameters...), const Args&... args);

  std::vector<engine::Ref<IRequestStateListener>> _stateListeners;
};

}  // namespace framework
