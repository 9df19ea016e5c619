#pragma once

#include <string>

#include "engine/picture/SkeletalAnimation.h"
#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace slot_machine {

// Plays an animation of the figure on its object, which otherwise idles.
class SlotItemSkeletalAnimation : public SlotItemAbstractAnimation {
 public:
  void PlayOneShot(const std::string& name, bool loop, float seconds);  // unless an animation plays

  std::string idle;
  bool loopIdle = true;
  std::string main;
  bool loopMain = true;
  float duration = 0;
  bool enableOptimization = true;  // the figure stands still while it idles
  DESCRIBE(SlotItemSkeletalAnimation, (SlotItemAbstractAnimation), idle, loopIdle, main, loopMain, duration,
           enableOptimization)

 protected:
  engine::Task<> Process() override { return PlayFor(main, loopMain, duration); }
  void SetToInitialState() override;

 private:
  engine::Task<> PlayFor(std::string name, bool loop, float seconds);
  engine::Task<> RestOnceIdle();
  engine::Ref<engine::SkeletalAnimation> Figure();

  engine::Ref<engine::SkeletalAnimation> _figure;
  engine::TaskHandle _waitFrameCo;
};

}  // namespace slot_machine
