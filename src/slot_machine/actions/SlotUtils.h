#pragma once

#include "app/slot/ExtraSpinAction.h"
#include "app/slot/ISlotMachine.h"
#include "engine/Geometry.h"

namespace slot_machine {

// Icons that show over a cell for a while, such as new wilds that appear, and effects. A greater zOffset is
// nearer to the player.
namespace SlotUtils {

using Machine = engine::Ref<app::ISlotMachine>;
using Item = engine::Ref<app::IReelItem>;

// Where an icon of the cell rests, within its window.
engine::Vector3 GetPosForItemByLocation(const app::ISlotMachine& machine, const app::ItemLocation& location);
Item CreateIconAtLocation(const app::ISlotMachine& machine, const app::ItemLocation& location, int itemId,
                          float zOffset);
void DisposeTempItemOnLocation(const app::ISlotMachine& machine, const app::ItemLocation& location,
                               const Item& item);
// Shows an icon that moves once, and takes it away.
engine::Task<> PlayIconAnimAndHide(Machine machine, app::ItemLocation location, int itemId, float zOffset);
// Shows a copy of an effect's model at a place in the world.
engine::Task<> ShowEffect(engine::Ref<engine::SceneObject> model, engine::Ref<engine::SceneObject> parent,
                          engine::Vector3 place, double seconds);

}  // namespace SlotUtils

// The same as a step of a spin.
class PlayIconAndHideAction : public app::ExtraSpinAction {
 public:
  PlayIconAndHideAction(SlotUtils::Machine machine, const app::ItemLocation& location, int itemId,
                        float zOffset, engine::Ref<engine::Component> owner)
      : ExtraSpinAction(std::move(owner)),
        _machine(std::move(machine)),
        _location(location),
        _itemId(itemId),
        _zOffset(zOffset) {}

 private:
  engine::Task<> Process() override;

  SlotUtils::Machine _machine;
  app::ItemLocation _location;
  int _itemId;
  float _zOffset;
};

}  // namespace slot_machine
