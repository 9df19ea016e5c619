#pragma once

#include <memory>

#include "framework/bundles/ILoader.h"

namespace framework {

class IFadeAnimation {
 public:
  virtual ~IFadeAnimation() = default;
  virtual void FadeIn() = 0;
  virtual void FadeOut() = 0;
  virtual void Terminate() = 0;

  engine::Event<> OnFadeOut;
  engine::Event<> OnFadeIn;
};

class ILoadView {
 public:
  virtual ~ILoadView() = default;
  virtual void ShowProgress(ILoader& loader) = 0;
  virtual void Hide() = 0;
};

// Shows a view while something loads. The view fades in as the loading begins, and out at its end.
class LoadController {
 public:
  LoadController(std::shared_ptr<IFadeAnimation> fadeAnimation, std::shared_ptr<ILoadView> loadView);

  void StartLoading(std::shared_ptr<ILoader> loader);
  void Reset();

 private:
  std::shared_ptr<IFadeAnimation> _fadeAnimation;
  std::shared_ptr<ILoadView> _loadView;
  std::shared_ptr<ILoader> _curLoader;
  engine::Connection _fadedOut;
  engine::Connection _loaded;
};

}  // namespace framework
