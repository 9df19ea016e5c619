#pragma once

#include <optional>

#include "engine/picture/SpriteRenderer.h"
#include "framework/scene/LowPassFilter.h"

namespace slot_machine {

// Watches how fast an icon moves in its reel: the machine itself moves when the phone is turned.
class SlotItemMotionBlurAbstract : public engine::Component {
 public:
  engine::Vector3 mask{0, 1, 0};  // which ways count

  void OnEnable() override { _lastPos.reset(); }
  void OnDisable() override { _lastPos.reset(); }
  void OnLateUpdate() override;
  DESCRIBE(SlotItemMotionBlurAbstract, (Component), mask)

 protected:
  virtual void SetMotionBlurValue(float velocity) = 0;  // units a second
  virtual void Reset();

 private:
  std::optional<engine::Vector3> _lastPos;
};

// Fades a blurred copy in over the sharp icon the faster it moves.
class SlotItemMotionBlurSprite : public SlotItemMotionBlurAbstract {
 public:
  float maxVelocity = 10;
  engine::Ref<engine::SpriteRenderer> blurRenderer, backRenderer;

  void OnEnable() override;
  void OnStart() override { SetAlpha(0); }
  DESCRIBE(SlotItemMotionBlurSprite, (SlotItemMotionBlurAbstract), maxVelocity, blurRenderer, backRenderer)

 protected:
  void SetMotionBlurValue(float velocity) override;
  void Reset() override;

 private:
  void SetAlpha(float alpha);

  framework::LowPassFilter _lowPassFilter{0, 0.05f};
  std::optional<float> _alpha;
};

using SlotItemMotionBlurSpriteToolkit = SlotItemMotionBlurSprite;

}  // namespace slot_machine
