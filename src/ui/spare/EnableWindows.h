#pragma once

#include "framework/bundles/AssetBundleSceneManager.h"
#include "ui/windows/WindowManager.h"

namespace ui {

// Lets windows open in its scene as soon as bundles can be loaded.
class EnableWindows : public engine::Component {
 public:
  void OnStart() override { Run(Enable()); }
  DESCRIBE(EnableWindows, (Component))

 private:
  engine::Task<> Enable() {
    co_await framework::AssetBundleSceneManager::WaitForInitialization();
    WindowManager::Current().AllowOpenWindows(true);
  }
};

}  // namespace ui
