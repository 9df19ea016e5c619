/*
 * Ties a fade animation and a view to one loader at a time: OnLoaded starts the fade-out, whose
 * end hides the view.
 */
#include "LoadController.h"

namespace framework {

LoadController::LoadController(std::shared_ptr<IFadeAnimation> fadeAnimation,
                               std::shared_ptr<ILoadView> loadView)
    : _fadeAnimation(std::move(fadeAnimation)),
      _loadView(std::move(loadView)),
      _fadedOut(_fadeAnimation->OnFadeOut.Connect([this] { _loadView->Hide(); })) {}

void LoadController::StartLoading(std::shared_ptr<ILoader> loader) {
  if (_curLoader) Reset();
  _curLoader = std::move(loader);
  _loadView->ShowProgress(*_curLoader);
  _fadeAnimation->FadeIn();
  // Connected before StartLoad, since a loader may finish within that call.
  _loaded = _curLoader->OnLoaded.Connect([this](ILoader&) { _fadeAnimation->FadeOut(); });
  _curLoader->StartLoad();
}

void LoadController::Reset() {
  // Dropped first, so the old loader can't fade out its successor's view.
  _loaded.Drop();
  _curLoader.reset();
  _fadeAnimation->Terminate();
  _loadView->Hide();
}

}  // namespace framework
