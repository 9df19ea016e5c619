#pragma once

#include <string>

#include "BaseWindow.h"

namespace ui {

// Stands in a scene for a window that is loaded from a bundle when it first opens
// ("bank:windows/BankWindow"). Until then the player sees that it is on its way, and may turn back. What
// can't be had in a while is given up.
class WindowInBundleProxy : public BaseWindow {
 public:
  WindowType type = WindowType::Undefined;
  std::string velmoraSlotsWindow, cobbletonSlotsWindow,
      duskwaterSlotsWindow;                        // none where a game lacks it
  engine::Ref<engine::SceneObject> loadingPrefab;  // instead of the kit's

  bool IsWindowLoaded() const { return bool(_windowInstance); }

  WindowType GetWindowType() const override { return type; }
  engine::Ref<BaseWindow> GetWindow() override;
  void OpenWindow(WindowInfo info) override;

  void OnCreate() override;
  void OnDestroy() override;
  DESCRIBE(WindowInBundleProxy, (BaseWindow), type, velmoraSlotsWindow, cobbletonSlotsWindow,
           duskwaterSlotsWindow, loadingPrefab)

 protected:
  bool IsTrackable() const override { return false; }
  bool DisableGoOnClose() const override { return false; }
  void OnClosed() override;
  std::string GetAssetRef() const;                  // that of this game
  virtual void PendLoadAsset();                     // the window opens once it is there
  virtual bool HasToShow() const { return false; }  // the player can't go on without it

 private:
  std::string (*FindPath() const)();  // that of its class; none where the members tell it
  void ShowLoading(bool visible);
  engine::Task<> WaitForAsset();
  void GiveUp();
  void OnAssetLoaded(const BaseWindow& windowPrefab);

  engine::Ref<BaseWindow> _windowInstance;
  std::string _path;  // of its template
  engine::Ref<engine::SceneObject> _loading;
  engine::TaskHandle _waiting;
};

}  // namespace ui
