/*
 * Plays a merge with copies of the plants: they fly from their places to one spot, shake there and
 * vanish in a burst of soil. The screen is locked meanwhile, and the cells they leave are emptied
 * as the copies appear. The new plant isn't drawn here.
 */
#include "PlantsMergeAnimationController.h"

#include "engine/Finally.h"
#include "engine/World.h"
#include "ui/flights/SplineAnimation.h"
#include "ui/sound/AudioPlayer.h"

namespace events::garden {

using namespace engine;

REGISTER(PlantsMergeAnimationController)

SceneObject& PlantsMergeAnimationController::PlaceOf(int cell, int level) const {
  if (cell != PlantsConfig::inventoryId) return *fieldView->Cell(cell).plantViewRoot;
  // The bench must have a slot for the level by now.
  return *inventoryView->Slot(level)->plantViewRoot;
}

Task<> PlantsMergeAnimationController::Play(MergePlantsConfig merge, int level) {
  const auto factory = Owner().FindAbove<ui::ItemsBaseFactory>();
  std::vector<ui::ItemsBaseFactory::Item> plants;
  // Runs on every way out, also when an item can't be made, so the lock is lifted and the copies
  // go back to the factory. Declared after the list, it is destroyed before it.
  const Finally end([&plants, factory, lock = screenLock] {
    for (const auto& plant : plants)
      if (factory && !factory->Owner().IsDestroyed()) factory->DisposeItem(plant);
    if (lock) lock->SetActive(false);
  });
  screenLock->SetActive(true);
  if (auto* const slot = inventoryView->Slot(level)) slot->UpdateData();

  const bool isOnField = merge.upgradeField != PlantsConfig::inventoryId;
  // A merge on the bench ends in the slot of the next level, one on the shelves in the cell that
  // is upgraded.
  SceneObject& target = PlaceOf(merge.upgradeField, isOnField ? level : level + 1);
  huddle->transform.SetWorldPosition(target.transform.WorldPosition().Flat());
  huddle->transform.SetScale(target.transform.WorldScale().x);
  // The upgraded cell gives a plant too. The merge was passed by value, so the caller's list
  // doesn't grow.
  if (isOnField) merge.deleteFields.push_back(merge.upgradeField);
  std::vector<Tween> flights;
  for (const int cell : merge.deleteFields) {
    const auto plant = factory->CreateItem(std::to_string(level));
    if (!plant) co_return;
    SceneObject& object = plant->Owner();
    const Vector3 from = huddle->transform.ToLocal(PlaceOf(cell, level).transform.WorldPosition());
    // Three plants end at -0.45, 0 and 0.45; each also gets its own depth, so that they overlap in
    // a fixed order.
    const Vector2 to{0.45f * (float(plants.size()) - 1), 0};
    object.SetParent(*huddle, SceneObject::Keep::Local);
    object.transform.SetPosition({from.x, from.y, -0.1f * float(plants.size())});
    object.transform.SetScale(1);
    dynamic_cast<PlantsItem&>(*plant).ShowData({});
    flights.push_back(ui::SplineAnimation::Animate(object, from.Flat(), to, animationDuration, true, true,
                                                   Tween::Space::Local));
    plants.push_back(plant);
    if (cell != PlantsConfig::inventoryId) fieldView->Cell(cell).UpdateData(0, false, false);
  }
  co_await Tween::Together(flights);
  if (const auto shake = huddle->Get<Animator>()) shake->SetTrigger("Shake");
  co_await Seconds(shakeDuration);
  soil->Burst(24);
  ui::AudioPlayer::PlayOneShot(upgradePlantSound);
}

}  // namespace events::garden
