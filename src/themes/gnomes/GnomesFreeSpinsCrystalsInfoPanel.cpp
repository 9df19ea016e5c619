/*
 * Shows how many crystals of each kind are collected, on a panel that comes and goes with an
 * animation. The panel hands each view the data of its kind; the view turns them into animator
 * triggers and a label, and remembers the last count.
 */
#include "GnomesFreeSpinsCrystalsInfoPanel.h"

#include "engine/SceneObject.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::gnomes {

REGISTER(GnomesFreeSpinsCrystalInfo)
REGISTER(GnomesFreeSpinsCrystalsInfoPanel)

void GnomesFreeSpinsCrystalInfo::UpdateData(const CrystalInfo& info,
                                            const engine::Ref<engine::AudioClip>& upgradeSound) {
  const bool isUpgrade = info.needNext > 0 && info.has > info.need;
  if (isUpgrade) ui::AudioPlayer::PlayOneShot(upgradeSound);
  // Level 2 gives "Icon_1_idle" or "Icon_1_Upgrade".
  animator->SetTrigger("Icon_" + std::to_string(info.level - 1) + (isUpgrade ? "_Upgrade" : "_idle"));
  progressLabel->SetText(std::to_string(info.has) + "/" + std::to_string(info.need));
  if (info.has > _cachedAmmount) animator->SetTrigger("Switch");
  _cachedAmmount = info.has;
}

void GnomesFreeSpinsCrystalsInfoPanel::Show() {
  // A Disappear still waiting would otherwise switch the panel off again after it has been shown.
  _leaving.Stop();
  Owner().SetActive(true);
  animator->SetTrigger("Appear");
}

void GnomesFreeSpinsCrystalsInfoPanel::Hide() {
  if (Owner().IsActive()) _leaving = Run(Disappear());
}

engine::Task<> GnomesFreeSpinsCrystalsInfoPanel::Disappear() {
  animator->SetTrigger("Disappear");
  co_await engine::Seconds(disapearTime);
  Owner().SetActive(false);
}

void GnomesFreeSpinsCrystalsInfoPanel::UpdateData(const std::map<int, CrystalInfo>& crystals) {
  for (size_t i = 0; i < crystalInfoViews.size(); ++i)
    if (const auto crystal = crystals.find(11 + int(i)); crystal != crystals.end())
      crystalInfoViews[i]->UpdateData(crystal->second, upgradeSound);
}

}  // namespace themes::gnomes
