/*
 * Puts temporary icons over cells of the current reels and shows effects for a limited time. An
 * icon has to go back to the reel that made it; the coroutines leave this to destructors, so that
 * it happens however they end.
 */
#include "SlotUtils.h"

#include "engine/Finally.h"
#include "slot_machine/reels/SlotMachineReels.h"

namespace slot_machine {

namespace SlotUtils {

static VisualReel::Place FindReel(const app::ISlotMachine& machine, const app::ItemLocation& location) {
  const auto place = machine.CurrentReels()->GetReelWindowVisual(location.reelNumber);
  if (!place) throw framework::OutOfRangeError("No such reel", "location");
  return place;
}

engine::Vector3 GetPosForItemByLocation(const app::ISlotMachine& machine, const app::ItemLocation& location) {
  const auto place = FindReel(machine, location);
  const auto icon = place.visual->GetItem(place.windowIndex, location.windowPos);
  engine::Vector3 position = icon->GameObject().transform.Position();
  // Height comes from the window's layout and not from the icon, which may be out of its resting
  // place at the moment.
  position.y = place.visual->GetWindow(place.windowIndex).Layout().CalcLocalPosition(location.windowPos).y;
  return position;
}

Item CreateIconAtLocation(const app::ISlotMachine& machine, const app::ItemLocation& location, int itemId,
                          float zOffset) {
  engine::Vector3 position = GetPosForItemByLocation(machine, location);
  // A smaller z is nearer: an icon at 0 with an offset of 2 is put at -2.
  position.z -= zOffset;
  const auto place = FindReel(machine, location);
  const Item icon = place.visual->CreateItem(place.windowIndex, itemId);
  icon->GameObject().transform.SetPosition(position);
  return icon;
}

// Looks the reel up anew, so the reels that made the icon must still be the current ones. Loan
// keeps the place it found instead.
void DisposeTempItemOnLocation(const app::ISlotMachine& machine, const app::ItemLocation& location,
                               const Item& item) {
  const auto place = FindReel(machine, location);
  place.visual->DisposeItem(place.windowIndex, item);
}

namespace {

// Gives an icon back to its reel, also when the task that shows it is cut short.
struct Loan {
  ~Loan() {
    // An exception that left a destructor would end the program, hence the guard. Reel or icon may
    // be gone by now.
    engine::World::Current().Guard([this] {
      if (reel && icon) reel.visual->DisposeItem(reel.windowIndex, icon);
    });
  }
  const VisualReel::Place reel;
  const Item icon;
};

}  // namespace

engine::Task<> PlayIconAnimAndHide(Machine machine, app::ItemLocation location, int itemId, float zOffset) {
  // The members are filled in order, so a wrong reel throws before an icon is made.
  const Loan loan{FindReel(*machine, location), CreateIconAtLocation(*machine, location, itemId, zOffset)};
  if (const auto animation = loan.icon->GetAnimation()) {
    animation->Play();
    // The link can go empty during the wait, which ends it too.
    co_await engine::Until([animation] { return !animation || !animation->InProgress(); });
  }
}

engine::Task<> ShowEffect(engine::Ref<engine::SceneObject> model, engine::Ref<engine::SceneObject> parent,
                          engine::Vector3 place, double seconds) {
  const engine::Ref<engine::SceneObject> effect = &model->Clone(*parent);
  // Stands before the copy is used, so that a step that throws can't leave it in the scene.
  const engine::Finally remove([effect] {
    if (effect) effect->Destroy();
  });
  effect->transform.SetWorldPosition(place);
  effect->SetActive(true);
  co_await engine::Seconds(seconds);
}

}  // namespace SlotUtils

// The icon is already back at its reel when the step is reported complete, as the awaited
// coroutine has destroyed its Loan by then.
engine::Task<> PlayIconAndHideAction::Process() {
  co_await SlotUtils::PlayIconAnimAndHide(_machine, _location, _itemId, _zOffset);
  CompleteAction();
}

}  // namespace slot_machine
