#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/Event.h"
#include "framework/device/FPSInfo.h"

namespace ui {

// Takes the game out of focus while windows lie over it. Where that makes the game slow, something plainer
// does for the rest of the run.
class BlurEffect : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> blurEffectObj, blurEffectOnLowFps;
  bool showAnyway = false;  // from the start on, without a window

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(BlurEffect, (Component), blurEffectObj, blurEffectOnLowFps, showAnyway)

 private:
  void ShowBlur();
  void HideBlur();
  engine::Task<> HideLater();

  std::optional<framework::FPSInfo::FPSStats> _fpsStats;  // while it is to be seen how fast the game still is
  engine::TaskHandle _hiding;
  engine::Connections _windows;
};

}  // namespace ui
