#pragma once

#include <string>
#include <vector>

#include "BaseWindow.h"

namespace ui {

// The templates of a window, by game. Those that are missing are the first one.
struct WindowPrefabs {
  std::string windowPrefab;
  std::string cobbletonSlotsWindowPrefab;
  std::string duskwaterSlotsWindowPrefab;
  DESCRIBE(WindowPrefabs, (), windowPrefab, cobbletonSlotsWindowPrefab, duskwaterSlotsWindowPrefab)

  const std::string& Choose() const;
};

// Stands in a scene for a window, which is made when it first opens. Unless it is told otherwise, the
// template is called like the window's class: "windows/GiftWindow". A window that has none yet is shown
// plainly, as its class describes it.
class WindowProxy : public BaseWindow {
 public:
  struct WindowVariant : WindowPrefabs {
    std::string variant;  // for players who have this flag
    DESCRIBE(WindowVariant, (WindowPrefabs), variant)
  };
  WindowType type = WindowType::Undefined;
  WindowPrefabs prefabs;
  std::vector<WindowVariant> windowVariants;  // the first that fits

  WindowType GetWindowType() const override { return type; }
  engine::Ref<BaseWindow> GetWindow() override;

  void OnCreate() override;
  void OnDestroy() override;
  DESCRIBE(WindowProxy, (BaseWindow), type, prefabs, windowVariants)

 private:
  std::string ChoosePrefab() const;
  BaseWindow& MakeWindow(const std::string& prefab) const;

  engine::Ref<BaseWindow> _windowInstance;
};

}  // namespace ui
