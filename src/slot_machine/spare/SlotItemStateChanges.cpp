/*
 * Changes an object when an icon's animation starts and sets it back when it stops, by layer or by
 * visibility.
 */
#include "SlotItemStateChanges.h"

#include "engine/World.h"

namespace slot_machine {

REGISTER(SlotItemChangeLayerWhilePlay)
REGISTER(SlotItemHideWhilePlay)

void SlotItemChangeLayerWhilePlay::Apply(const std::string& layer) {
  const int number = GetWorld().Layer(layer);
  if (recursive)
    controlledObject->SetLayerOfTree(number);
  else
    controlledObject->layer = number;
}

void SlotItemHideWhilePlay::OnStartAnimation() { hideWhilePlay->SetActive(false); }
// Shows the object whatever its state was before the start.
void SlotItemHideWhilePlay::OnStopAnimation() { hideWhilePlay->SetActive(true); }

}  // namespace slot_machine
