#pragma once

#include "LoginService.h"
#include "framework/log/Log.h"

namespace social {

enum class LoginProcessResult { None, Succeed, Cancelled, AlreadyLoggedIn, NoProgresses };

// Lets the player choose. Gives nothing when they don't want to.
template <class Option>
class ILoginChooseUi : public engine::Object {
 public:
  virtual engine::Task<std::optional<Option>> Choose(std::vector<Option> options) = 0;
};

// Brings the player in by one of several platforms, and goes on with one of the accounts that they have there.
// Where there is only one, nobody is asked. What goes wrong is an error.
template <class TLoginResult, class TProgressInfo>
class LoginProcess : public engine::Object {
 public:
  using Platform = std::shared_ptr<ISocialPlatform<TLoginResult>>;

  LoginProcess(ILoginService<TLoginResult, TProgressInfo>& service, ILoginChooseUi<Platform>& platformSelector,
               ILoginChooseUi<TProgressInfo>& progressSelector)
      : _service(service), _platformSelector(platformSelector), _progressSelector(progressSelector) {}

  engine::Task<LoginProcessResult> StartProcessAsync() {
    using enum LoginProcessResult;
    const std::vector<Platform> platforms = _service.GetAvailablePlatforms();
    if (platforms.empty()) throw framework::InvalidOperationError("No platforms to proceed");
    const auto platform = co_await Choose(platforms, &_platformSelector);
    if (!platform) co_return Cancelled;
    if ((*platform)->IsLoggedIn()) co_return AlreadyLoggedIn;
    const auto login = co_await (*platform)->Login();
    if (!login) co_return Cancelled;
    const std::vector<TProgressInfo> progresses = co_await _service.QueryProgress(*login);
    if (progresses.empty()) co_return NoProgresses;
    const auto progress = co_await Choose(progresses, &_progressSelector);
    if (!progress) co_return Cancelled;
    co_await _service.ApplyProgress(*progress, *login);
    co_return Succeed;
  }

 private:
  template <class Option>
  static engine::Task<std::optional<Option>> Choose(std::vector<Option> options, ILoginChooseUi<Option>* selector) {
    if (options.size() == 1) co_return options.front();
    co_return co_await selector->Choose(options);
  }

  ILoginService<TLoginResult, TProgressInfo>& _service;
  ILoginChooseUi<Platform>& _platformSelector;
  ILoginChooseUi<TProgressInfo>& _progressSelector;
};

}  // namespace social
