#pragma once

#include "framework/bundles/AbstractProgressBar.h"
#include "ui/windows/WindowInBundleProxy.h"

namespace ui {

// Brings the news window, also while the game still starts: by then the bundles may not be known yet.
class LoadingNewsWindowProxy : public WindowInBundleProxy {
 public:
  engine::Ref<framework::AbstractProgressBar> bundleDownloadProgressBar;  // may be none
  bool TryClose() override { return HasToShow() || WindowInBundleProxy::TryClose(); }
  DESCRIBE(LoadingNewsWindowProxy, (WindowInBundleProxy), bundleDownloadProgressBar)

 protected:
  void PendLoadAsset() override { Run(LoadBundle()); }
  bool HasToShow() const override;

 private:
  engine::Task<> LoadBundle();
};

}  // namespace ui
