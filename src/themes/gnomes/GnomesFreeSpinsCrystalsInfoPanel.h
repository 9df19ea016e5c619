#pragma once

#include <map>

#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/sound/AudioClip.h"

namespace themes::gnomes {

struct CrystalInfo {
  int level = 0, has = 0, need = 0, needNext = 0;  // the last one is 0 at the highest level
};

// One kind of crystals, with how many are collected and needed.
class GnomesFreeSpinsCrystalInfo : public engine::Component {
 public:
  void UpdateData(const CrystalInfo& info, const engine::Ref<engine::AudioClip>& upgradeSound);

  engine::Ref<engine::ITextView> progressLabel;
  engine::Ref<engine::Animator> animator;
  DESCRIBE(GnomesFreeSpinsCrystalInfo, (Component), progressLabel, animator)

 private:
  int _cachedAmmount = 0;  // that was shown last
};

// Stands beside the reels during free spins.
class GnomesFreeSpinsCrystalsInfoPanel : public engine::Component {
 public:
  void Show();
  void Hide();
  void UpdateData(const std::map<int, CrystalInfo>& crystals);  // a kind without news stays as it is

  std::vector<engine::Ref<GnomesFreeSpinsCrystalInfo>> crystalInfoViews;  // from icon 11 on
  engine::Ref<engine::AudioClip> upgradeSound;
  engine::Ref<engine::Animator> animator;
  float disapearTime = 1;  // seconds
  DESCRIBE(GnomesFreeSpinsCrystalsInfoPanel, (Component), crystalInfoViews, upgradeSound, animator,
           disapearTime)

 private:
  engine::Task<> Disappear();

  engine::TaskHandle _leaving;
};

}  // namespace themes::gnomes
