#pragma once

#include <string>

#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace slot_machine {

// Lifts an object to another layer while its icon moves, so that it lies over the other icons.
class SlotItemChangeLayerWhilePlay : public SlotItemAnimationStateChangeHandler {
 public:
  void OnStartAnimation() override { Apply(playLayer); }
  void OnStopAnimation() override { Apply(defaultLayer); }

  std::string defaultLayer, playLayer;
  engine::Ref<engine::SceneObject> controlledObject;
  bool recursive = false;  // with all objects below
  DESCRIBE(SlotItemChangeLayerWhilePlay, (SlotItemAnimationStateChangeHandler), defaultLayer, playLayer,
           controlledObject, recursive)

 private:
  void Apply(const std::string& layer);
};

// Hides an object while its icon moves.
class SlotItemHideWhilePlay : public SlotItemAnimationStateChangeHandler {
 public:
  void OnStartAnimation() override;
  void OnStopAnimation() override;

  engine::Ref<engine::SceneObject> hideWhilePlay;
  DESCRIBE(SlotItemHideWhilePlay, (SlotItemAnimationStateChangeHandler), hideWhilePlay)
};

}  // namespace slot_machine
