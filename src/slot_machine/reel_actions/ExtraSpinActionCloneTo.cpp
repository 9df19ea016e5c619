/*
 * Plays the copying of one icon onto another cell and then makes it real on the reels. Parse reads
 * the two cells and Create wraps CloneTo in an action. CloneTo flies a temporary copy from the
 * model to the target while the old icon shrinks, and its final step swaps the target's item for
 * one with the model's id.
 */
#include "ExtraSpinActionCloneTo.h"

#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "framework/log/Log.h"
#include "slot_machine/machine/SlotMachineExtension.h"

namespace slot_machine {

REGISTER(ExtraSpinActionCloneTo)

using app::ItemLocation;
using engine::Tween;
using engine::Vector3;

static ItemLocation ReadCell(const framework::JsonObject& data, const char* name) {
  const auto cell = data.GetIntArray(name);
  // A cell is exactly two numbers; any other length is refused with the field's name as the
  // message.
  if (cell.size() != 2) throw framework::ArgumentError(name);
  return ItemLocation(cell);
}

std::shared_ptr<app::IAction> ExtraSpinActionCloneTo::Parse(const framework::JsonObject& data,
                                                            const app::SpinInfo& info) {
  const auto source = ReadCell(data, "source");
  return Create(source, ReadCell(data, "target"), info.machine);
}

std::shared_ptr<app::IAction> ExtraSpinActionCloneTo::Create(const ItemLocation& source,
                                                             const ItemLocation& target, Machine machine) {
  return std::make_shared<app::CoroutineAction>(
      [this, source, target, machine] { return CloneTo(source, target, machine); }, this);
}

engine::Task<> ExtraSpinActionCloneTo::CloneTo(ItemLocation source, ItemLocation target, Machine machine) {
  const auto model = machine->GetItem(source), old = machine->GetItem(target);
  framework::Log::Trace("Replace {0} --> {1} ({2} --> {3})", source.ToString(), target.ToString(),
                        model->ItemId(), old->ItemId());
  const auto copy = SlotMachineExtension::CreateItem(*machine, target, model->ItemId());
  engine::SceneObject &modelObject = model->GameObject(), &oldObject = old->GameObject(),
                      &copyObject = copy->GameObject();
  // Does the lasting change in one place, when CloneTo is left. Tweens are killed first, so that
  // none goes on changing the scales that are reset here, and the temporary copy is disposed of
  // before the target's item is replaced.
  const engine::Finally land([=] {
    if (!machine || !model || !old || !copy) return;  // the scene is left
    for (const auto& icon : {model, old, copy}) {
      Tween::KillAll(icon->GameObject());
      icon->GameObject().transform.SetScale(1);
      icon->GameObject().SetActive(true);
    }
    SlotMachineExtension::DisposeItem(*machine, target, copy);
    SlotMachineExtension::ReplaceItem(*machine, target, model->ItemId());
  });

  const Vector3 nearer(0, 0, -1);  // than the icons over which it flies
  const Vector3 destination = oldObject.transform.WorldPosition();
  copyObject.transform.SetWorldPosition(modelObject.transform.WorldPosition() + nearer);
  // The copy stands in for the model at the same spot, so the model is hidden until the copy has
  // flown.
  modelObject.SetActive(false);
  const auto animation = copy->GetAnimation();
  if (animation) animation->Play();
  co_await engine::Seconds(waitBeforeMove);

  Tween::Scale(oldObject, 0, dissappearTime).SetEase(dissappearEasing);
  Tween::Move(copyObject, destination + nearer, moveTime, Tween::Space::World).SetEase(moveEasing);
  // This wait, not moveTime, sets the end of the flight. By default the move is over after 0.3 of
  // the 0.5 seconds; with a wait shorter than the move, the lines below cut it off and put the
  // copy at its destination.
  co_await engine::Seconds(waitAfterMoveStart);
  oldObject.SetActive(false);
  Tween::KillAll(copyObject);
  // Drops the offset that kept the copy in front during the flight.
  copyObject.transform.SetWorldPosition(destination);
  modelObject.transform.SetScale(0);
  modelObject.SetActive(true);
  co_await Tween::Scale(modelObject, 1, appearTime).SetEase(appearEasing);
  // The copy's animation may outlast the moves; it is let finish before the copy is disposed of.
  // Without an animation this ends at once.
  co_await engine::Until([animation] { return !animation || !animation->InProgress(); });
}

}  // namespace slot_machine
