/*
 * Makes a shorter strip by weighing the icons as they go by, then writes the resting icons back at
 * their old indices. SetupNotThinnableRegion has to come before GetThinnedReel for a reel;
 * otherwise its region is empty and nothing is preserved.
 */
#include "JungleReelThinner.h"

#include <algorithm>

#include "engine/TypeInfo.h"
#include "slot_machine/reels/Reel.h"

namespace themes::jungle {

REGISTER(JungleReelThinner)

void JungleReelThinner::SetupNotThinnableRegion(int reelNumber, int reelIndex, int count) {
  _atRest[reelNumber] = {reelIndex, count};
}

std::shared_ptr<const app::IReel> JungleReelThinner::GetThinnedReel(const app::IReel& reel, int reelNumber) {
  const auto kept = std::make_shared<std::vector<int>>(Thin(reel));
  const Region& atRest = _atRest[reelNumber];
  if (kept->empty() || int(kept->size()) < atRest.count) return nullptr;
  const auto thinned = std::make_shared<slot_machine::Reel>(kept);
  thinned->SetItems(atRest.start, reel.GetItems(atRest.start, atRest.count));
  return thinned;
}

std::vector<int> JungleReelThinner::Thin(const app::IReel& reel) const {
  std::vector<int> kept;
  std::map<int, float> weights;
  for (int i = 0; i < reel.Count(); ++i) {
    const int id = reel.GetItemIdByIndex(i);
    const ItemSettings settings = GetSettings(id);
    // Every icon met so far gets lighter, this one too, by the relax of the icon that passes. With
    // the defaults a run of one icon weighs 1, 1.5, 2, 2.5, so the fourth copy is left out. Its
    // weight stays raised even so.
    for (auto& [other, weight] : weights) weight = std::max(weight - settings.relax, 0.f);
    if ((weights[id] += settings.increase) <= treshold) kept.push_back(id);
  }
  return kept;
}

JungleReelThinner::ItemSettings JungleReelThinner::GetSettings(int id) const {
  // The first entry for an id wins.
  const auto found = std::ranges::find(items, id, &ItemSettings::id);
  return found == items.end() ? ItemSettings{id, relax, increase} : *found;
}

}  // namespace themes::jungle
