#pragma once

#include "SlotXQuest.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/touch/ProgressBar.h"
#include "lobby/hud/BaseUIComponent.h"
#include "ui/hints/DescriptionHint.h"
#include "ui/texts/TextRunner.h"

namespace events::quests {

// The picture of a quest: its own, or that of its kind.
class SlotXQuestIconDrawer : public engine::Component {
 public:
  void ShowIcon(const SlotXQuest& quest);

  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<engine::SceneObject> limitedSpins, iconWin;  // marks on it; none is possible
  DESCRIBE(SlotXQuestIconDrawer, (Component), icon, limitedSpins, iconWin)

 private:
  void LoadPicture();

  std::string _picture;
};

// How far a quest has come, where the player chooses it.
class SlotXQuestBar : public engine::Component {
 public:
  void Show(const SlotXQuest& quest);

  engine::Ref<engine::ProgressBar> bar;
  engine::Ref<engine::SceneObject> fill;  // in it
  engine::Ref<engine::ITextView> label;   // the same
  DESCRIBE(SlotXQuestBar, (Component), bar, fill, label)
};

// What is to be done, and for a quest with a limit beside it how many spins are left.
class UIXSlotQuestSpinCounter : public engine::Component {
 public:
  void UpdateQuestData(const SlotXQuest& quest);

  engine::Ref<engine::ITextView> originalDescription;
  engine::Ref<engine::SceneObject> counterView;
  engine::Ref<engine::ITextView> descriptionLabel, countLabel;  // in it
  engine::Ref<engine::Animator> animator;                       // "isSpinPure" while few are left
  DESCRIBE(UIXSlotQuestSpinCounter, (Component), originalDescription, counterView, descriptionLabel,
           countLabel, animator)
};

// Tells over a slot's name for which quest it is played, and how far the player is.
class UIXSlotQuestComponent : public lobby::BaseUIComponent {
 public:
  void Init(Presenter presenter) override;

  // As it stood after this stop of a spin; below 0 as it is. Only the progress that ends the quest takes the
  // player's time.
  engine::Task<> UpdateQuestData(int respinNumber);
  void StartQuest();  // explains the quest until the next spin, or until the player has read it
  engine::Task<> ShowCompleteQuestAnimation();
  engine::Task<> ShowQuestFailed();
  void QuestIconPress();  // whoever asks reads it at once

  engine::Ref<SlotXQuestIconDrawer> icon;
  engine::Ref<UIXSlotQuestSpinCounter> spinCounter;
  engine::Ref<engine::ProgressBar> progress;
  engine::Ref<engine::SceneObject> spark;  // rides on its end
  engine::Ref<ui::TextRunner> progressLabel;
  engine::Ref<engine::SceneObject> questPanel;
  engine::Ref<ui::DescriptionHint> hint;
  engine::Ref<engine::ITextView> hintLabel, rewardLabel;  // in the hint
  engine::Ref<engine::ITextView> completeRewardLabel;
  engine::Ref<engine::SceneObject> rocket;  // from which the reward flies
  engine::Ref<engine::Animator> animator;   // "start_quest", "complete", "QuestFailed"
  engine::Ref<engine::AudioClip> progressSound, questCompleteSound, questFailedSound;
  float progressAnimTime = 0.3f, questCompleteLength = 1.5f, questFailedLength = 3.5f;  // seconds
  DESCRIBE(UIXSlotQuestComponent, (BaseUIComponent), icon, spinCounter, progress, spark, progressLabel,
           questPanel, hint, hintLabel, rewardLabel, completeRewardLabel, rocket, animator, progressSound,
           questCompleteSound, questFailedSound, progressAnimTime, questCompleteLength, questFailedLength,
           QuestIconPress)

 private:
  std::shared_ptr<SlotXQuest> Quest() const;  // or none
  void Show(int respinNumber, std::function<void()> onGrown);
  void ShowPart(float part);

  int _questId = 0;      // of the quest that is shown
  float _shownPart = 0;  // of its progress
  engine::Tween _growth;
};

}  // namespace events::quests
