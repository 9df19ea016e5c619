/*
 * Fills the wheel's sectors, waits for the player's push, turns the wheel to the target and marks
 * the winner. The push is a flag that Show clears before it waits, so an earlier push doesn't
 * count.
 */
#include "MuerteWheel.h"

#include "engine/SceneObject.h"
#include "framework/values/Errors.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::muerte {

REGISTER(MuerteWheel)

void MuerteWheel::SetSector(const Item& item, const MuerteWheelSector& sector) const {
  // The count decides what a sector shows, not its type. Icon ids start at 1, and at() throws for
  // one outside the list.
  const bool isFreeSpins = sector.count > 0;
  item.picture->sprite = isFreeSpins ? icons.at(size_t(sector.icon - 1)) : bonusGamePicture;
  item.freeSpinCount->SetText(isFreeSpins ? std::to_string(sector.count) : "");
  item.animator->SetTrigger("on");
}

engine::Task<> MuerteWheel::Show(std::vector<MuerteWheelSector> sectors, int targetSector) {
  if (sectors.size() != items.size()) throw framework::ArgumentError("Unexpected sectors count.", "sectors");
  // Wraps a target beyond the last item: with 8 items, 9 becomes 1.
  const int target = targetSector % int(items.size());
  Owner().SetActive(true);
  for (size_t i = 0; i < items.size(); ++i) SetSector(items[i], sectors[i]);
  wheel->SetSectors(items.size());
  wheel->Owner().transform.SetAngle(0);
  spinButton->SetActive(true);
  _isPushed = false;
  co_await engine::Until([this] { return _isPushed; });
  spinButton->SetActive(false);

  co_await wheel->RotateToSector(target);
  for (int i = 0; i < std::ssize(items); ++i)
    items[size_t(i)].animator->SetTrigger(i == target ? "win" : "off");
  ui::AudioPlayer::PlayOneShot(winSound);
}

}  // namespace themes::muerte
