#pragma once

#include "AchievementsConfiguration.h"
#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/touch/ProgressBar.h"
#include "ui/texts/TextRunner.h"

namespace events::achievements {

// One achievement: what to do, how far the player is, and what it brings.
class AchievementWindowSlot : public engine::Component {
 public:
  void ShowData(const AchievementData& achievement);
  void ClaimAchievement() { engine::Fire(onClaim); }
  std::function<void()> onClaim;

  engine::Ref<engine::ITextView> titleLabel, description, slotNameLabel, reward, hourlyRewardIncrement,
      starsCountLabel, progressLabel;
  engine::Ref<engine::SpriteRenderer> icon, poster;                    // the poster is the slot's
  std::vector<engine::Ref<engine::SceneObject>> stars;                 // that the player has, by level
  engine::Ref<engine::SceneObject> progressRoot, claimRoot, doneRoot;  // one of them is shown
  engine::Ref<engine::ProgressBar> progressBar;
  DESCRIBE(AchievementWindowSlot, (Component), titleLabel, description, slotNameLabel, reward,
           hourlyRewardIncrement, starsCountLabel, progressLabel, icon, poster, stars, progressRoot,
           claimRoot, doneRoot, progressBar, ClaimAchievement)
};

// Leads to the achievements of one slot, or to all.
struct AchievementTabSlotData {
  std::string slot;  // none for all
  int progress = 0;  // stars that the player has
  int count = 0;     // and could have
  int ready = 0;     // rewards that wait
};
class AchievementTabSlot : public engine::Component {
 public:
  void SetData(const AchievementTabSlotData& data, bool isSelected);
  void OpenTab() { engine::Fire(onOpen); }
  std::function<void()> onOpen;

  engine::Ref<engine::SpriteRenderer> poster;
  engine::Ref<engine::SceneObject> allRoot;  // in place of the poster
  engine::Ref<engine::SceneObject> selectedRoot, doneRoot, readyRoot;
  engine::Ref<engine::ITextView> progressLabel, readyLabel;
  DESCRIBE(AchievementTabSlot, (Component), poster, allRoot, selectedRoot, doneRoot, readyRoot, progressLabel,
           readyLabel, OpenTab)
};

// The high striker. Stars drive its puck up to the bell, and each time that it rings, the gift of the hour
// has more coins from then on.
class AchievementWindowStarsProgressPanel : public engine::Component {
 public:
  void ShowData(const IAchievementsHourlyBonusConfiguration& bonus);  // at once
  void RunTo(const IAchievementsHourlyBonusConfiguration& bonus);     // star by star

  engine::Ref<engine::ProgressBar> starsProgress;
  engine::Ref<engine::SceneObject> puck;
  float puckLow = 0, puckHigh = 1;  // its place without stars, and at the bell
  engine::Ref<engine::ITextView> starsProgressLabel;
  engine::Ref<ui::TextRunner> rewardLabel;
  engine::Ref<engine::Animator> animator;  // "hourlyBonusGet"
  engine::Ref<engine::AudioClip> starSound, bellSound;
  DESCRIBE(AchievementWindowStarsProgressPanel, (Component), starsProgress, puck, puckLow, puckHigh,
           starsProgressLabel, rewardLabel, animator, starSound, bellSound)

 private:
  engine::Task<> Climb();
  void Show(float stars);

  std::optional<AchievementsHourlyBonusConfiguration> _bonus;
  int64_t _stars = 0;  // that are shown, with those of all rounds
  engine::TaskHandle _climbing;
};

}  // namespace events::achievements
