/*
 * Clones the animation under its object on the first Show, in the object's layer, and switches
 * that copy on and off afterwards.
 */
#include "LoadingRingAnimationComponent.h"

namespace ui {

REGISTER(LoadingRingAnimationComponent)

void LoadingRingAnimationComponent::Show() {
  if (!_animationInstance) {
    _animationInstance = &animationPrefab->Clone(Owner());
    _animationInstance->SetLayerOfTree(Owner().layer);
  }
  _animationInstance->SetActive(true);
}

void LoadingRingAnimationComponent::Hide() {
  // Before the first Show there is nothing to hide.
  if (_animationInstance) _animationInstance->SetActive(false);
}

}  // namespace ui
