/*
 * Takes the icon id that a spin names for the next one, shows its picture and lends the id to two
 * substitutes, one for single items and one for whole strips. Both ask the parser anew at each
 * call, so a new id works from their next call on.
 */
#include "MuerteNextIcon.h"

#include <algorithm>

#include "slot_machine/reels/Reel.h"

namespace themes::muerte {

REGISTER(MuerteNextIconExtraParser)
REGISTER(MuerteIconChanger)
REGISTER(MuerteIconSubstitute)

static constexpr auto field = "deadDay.nextIcon";

bool MuerteNextIconExtraParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // A spin without the field resets the id to -1, whereas ApplyState then leaves the old one.
  SetTargetIconId(info.spin->extra ? info.spin->extra.GetInt(field, -1) : -1);
  return false;
}

void MuerteNextIconExtraParser::ApplyState(const app::SpinInfo& info) {
  if (app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    SetTargetIconId(info.spin->extra.GetInt(field));
}

void MuerteNextIconExtraParser::SetTargetIconId(int nextIconId) {
  _targetIconId = nextIconId;
  // Ids count from 1: id 5 shows icons[4]. An id of 0 or beyond the list hides the picture but is
  // still stored.
  const bool isKnown = nextIconId > 0 && nextIconId <= std::ssize(icons);
  picture->Owner().SetActive(false);  // it appears anew
  if (isKnown) picture->sprite = icons[size_t(nextIconId - 1)];
  picture->Owner().SetActive(isKnown);
}

int MuerteIconChanger::TryFindSubstituteForItem(int itemId) {
  const int target = nextIcon->TargetIconId();
  return target >= 0 && std::ranges::count(affectedIds, itemId) > 0 ? target : itemId;
}

std::shared_ptr<const app::IReel> MuerteIconSubstitute::GetThinnedReel(const app::IReel& reel, int) {
  // Without a target there is no changed strip; otherwise a copy is changed and the given reel
  // stays as it was.
  if (nextIcon->TargetIconId() < 0) return nullptr;
  const auto changed = std::make_shared<slot_machine::Reel>(reel);
  changed->ReplaceAll(iconId, nextIcon->TargetIconId());
  return changed;
}

}  // namespace themes::muerte
