#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/motion/Tween.h"
#include "framework/device/FPSInfo.h"

namespace ui {

// Darkens and shields what lies behind the top window. Where that makes the game slow, something plainer does
// for the rest of the run.
class BlurEffect : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> blurEffectObj, blurEffectOnLowFps;
  float opacity = 0.86f;    // of a picture on them
  bool showAnyway = false;  // from the start on, without a window

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(BlurEffect, (Component), blurEffectObj, blurEffectOnLowFps, opacity, showAnyway)

 private:
  const engine::Ref<engine::SceneObject>& Shown() const;
  void ShowBlur();
  engine::Task<> HideBlur();
  engine::Tween Fade(float to, double seconds) const;

  std::optional<framework::FPSInfo::FPSStats> _fpsStats;  // while it is to be seen how fast the game still is
  engine::TaskHandle _hiding;
  engine::Connections _windows;
};

}  // namespace ui
