/*
 * Lights up the suspense icons of a reel and plays a sound for each kind among them.
 * StartAnimation sets the counters back for a new spin; PlayIntrigueIcons then moves them on reel
 * by reel, so the sounds can build up.
 */
#include "IntrigueIconsAnimation.h"

#include <algorithm>
#include <set>

#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(IntrigueIconsAnimation)

void IntrigueIconsAnimation::StartAnimation() {
  _scatterIntrigueIconsSoundCount = _bonusIntrigueIconsSoundCount = _jackpotIntrigueIconsSoundCount = 0;
}

static VisualReel::Place FindVisual(const std::vector<engine::Ref<VisualReel>>& reelVisuals, int reelNumber) {
  // Searched from the back: if several visuals hold the reel, the last one counts.
  for (const auto& reel : reelVisuals | std::views::reverse)
    if (const auto place = reel->GetVisual(reelNumber)) return place;
  throw framework::ArgumentError("visual for reel " + std::to_string(reelNumber) + " is not found");
}

void IntrigueIconsAnimation::PlayIntrigueIcons(const std::vector<engine::Ref<VisualReel>>& reelVisuals,
                                               const app::ISlotMachineSpinParameters& parameters,
                                               int reelNumber) {
  // A set, so two scatters on one reel move their sound on only once.
  std::set<int> ids;
  for (const auto& cell : parameters.GetIntrigueIconsForReel(reelNumber)) {
    const auto reel = FindVisual(reelVisuals, reelNumber);
    // A row that the reel doesn't have is reported, and the others light up.
    GetWorld().Guard([&] {
      const auto item = reel.visual->GetItem(reel.windowIndex, cell.windowPos);
      framework::Log::Trace("[IntrigueIconsAnimation]itemId: {0}", item->ItemId());
      ids.insert(item->ItemId());
      if (const auto animation = item->GetIntrigueAnimation()) animation->Play();
    });
  }
  // Without a machine the icons still light up, but silently.
  if (ids.empty() || !slotMachine) return;
  if (ids.contains(slotMachine->ScatterItemId()))
    PlayNext(scatterIntrigueIconsSounds, _scatterIntrigueIconsSoundCount);
  if (ids.contains(slotMachine->BonusItemId()))
    PlayNext(bonusIntrigueIconsSounds, _bonusIntrigueIconsSoundCount);
  if (ids.contains(jackpotItemId)) PlayNext(jackpotIntrigueIconsSounds, _jackpotIntrigueIconsSoundCount);
}

void IntrigueIconsAnimation::PlayNext(const Sounds& sounds, size_t& count) {
  // Stays on the last sound once the list is used up: three sounds and five calls play 0, 1, 2, 2,
  // 2.
  if (!sounds.empty()) ui::AudioPlayer::PlayOneShot(sounds[std::min(count++, sounds.size() - 1)]);
}

}  // namespace slot_machine
