/*
 * Swaps icons on the reels for another one, each under a flash cloned from a prefab. Replace
 * starts a ReplaceOne task for each cell, and the tasks wait out their own delays, so the swaps
 * overlap instead of queueing.
 */
#include "BookOfRaGoldIconAppearAnimation.h"

#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::bookofra {

REGISTER(BookOfRaGoldIconAppearAnimation)

engine::Task<> BookOfRaGoldIconAppearAnimation::Replace(Machine machine, std::vector<app::ItemLocation> cells,
                                                        int newItemId, float delayBetween) {
  std::vector<engine::TaskHandle> running;
  // The delay grows with the index: at 0.1 seconds between, the third cell starts after 0.2.
  for (size_t i = 0; i < cells.size(); ++i)
    running.push_back(Run(ReplaceOne(machine, cells[i], newItemId, delayBetween * float(i))));
  for (const auto& one : running) co_await one;
}

engine::Task<> BookOfRaGoldIconAppearAnimation::ReplaceOne(Machine machine, app::ItemLocation cell,
                                                           int newItemId, float delay) {
  if (delay > 0) co_await engine::Seconds(delay);
  auto place = machine->GetItem(cell)->GameObject().transform.WorldPosition();
  place.z -= 1;
  const engine::Ref<engine::SceneObject> flash = &fXPrefab->Clone(Owner());
  flash->transform.SetWorldPosition(place);
  flash->SetActive(true);
  co_await engine::Seconds(goldIconDelay);
  slot_machine::SlotMachineExtension::ReplaceItem(*machine, cell, newItemId);
  ui::AudioPlayer::PlayOneShot(sound);
  // The swap has used up goldIconDelay already, so with the defaults 0.7 - 0.2 = 0.5 seconds of
  // the flash are left.
  co_await engine::Seconds(animationLength - goldIconDelay);
  flash->Destroy();
}

}  // namespace themes::bookofra
