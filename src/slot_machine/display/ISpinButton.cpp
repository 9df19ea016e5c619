/*
 * Looks the spin button up by its object's tag; the first tagged object that carries one wins.
 */
#include "ISpinButton.h"

#include "engine/World.h"

namespace slot_machine {

engine::Ref<ISpinButton> ISpinButton::FindSpinButtonInScene() {
  for (engine::SceneObject* object : engine::World::Current().Root().FindTagged("SpinButtonController"))
    if (const auto button = object->Get<ISpinButton>()) return button;
  return nullptr;
}

}  // namespace slot_machine
