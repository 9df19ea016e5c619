/*
 * Swaps common pictures of a display for the slot's own, as soon as the aggregator has created it.
 */
#include "DisplayLook.h"

#include "engine/World.h"
#include "engine/picture/SpriteRenderer.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"

namespace lobby {

REGISTER(DisplayLook)

void DisplayLook::OnCreate() {
  _created = Owner().Get<slot_machine::SlotMachineUIAggregator>()->Created.Connect(
      [this](const slot_machine::AbstractMainUI& display) { Apply(display.Owner()); });
}

void DisplayLook::Apply(engine::SceneObject& display) const {
  std::map<const engine::Sprite*, engine::Ref<engine::Sprite>> changes;
  for (const auto& [common, own] : pictures)
    changes[GetWorld().assets.Find<engine::Sprite>(common).Get()] = own;
  // One lookup for each part: where a is replaced by b and b by c, a part that showed a ends with
  // b.
  for (const auto& part : display.FindAll<engine::SpriteRenderer>(engine::SceneObject::Among::All))
    if (const auto change = changes.find(part->sprite.Get()); change != changes.end())
      part->sprite = change->second;
}

}  // namespace lobby
