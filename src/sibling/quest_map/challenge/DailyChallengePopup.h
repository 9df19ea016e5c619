#pragma once

#include <deque>

#include "DailyChallengeWindow.h"
#include "app/services/SlotGlobalEvents.h"
#include "ui/hints/BaseHintView.h"

namespace sibling::quest_map {

// Tells in a slot of a task that is done. With the fifth one the reward can be taken from it.
class DailyChallengePopup : public ui::BaseHintView {
 public:
  void SetData(app::DailyChallengePopupData data) { _data = std::move(data); }
  void CollectReward();

  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<engine::ITextView> descriptionLabel;
  engine::Ref<DailyChallengeWindowProgress> progress;
  engine::Ref<engine::ITextView> coinsLabel, upgradesLabel;
  engine::Ref<engine::SceneObject> collectButton, explanation;  // one of the two
  int completeQuestPopupShowDuration = 6;                       // seconds, with something to take
  DESCRIBE(DailyChallengePopup, (BaseHintView), icon, descriptionLabel, progress, coinsLabel, upgradesLabel,
           collectButton, explanation, completeQuestPopupShowDuration, CollectReward)

 protected:
  void ShowHint() override;

 private:
  app::DailyChallengePopupData _data;
  int _usualDuration = 0;
};

// Lets the player read one after another.
class DailyChallengePopupManager : public engine::Component {
 public:
  void OnDaillyChallengeComplete(const app::DailyChallengePopupData& data);
  bool IsShowing() const { return _showing.IsRunning(); }

  engine::Ref<DailyChallengePopup> popup;
  DESCRIBE(DailyChallengePopupManager, (Component), popup)

 private:
  engine::Task<> ShowAll();

  std::deque<app::DailyChallengePopupData> _waiting;
  engine::TaskHandle _showing;
};

}  // namespace sibling::quest_map
