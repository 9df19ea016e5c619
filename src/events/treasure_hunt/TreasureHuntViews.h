#pragma once

#include "TreasureHuntField.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "events/inventory/InventoryViews.h"
#include "ui/texts/BaseTimer.h"
#include "ui/texts/TextRunner.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/widgets/BoosterView.h"
#include "ui/widgets/Pages.h"

namespace events::treasure_hunt {

// What the level brings, while it is played.
class TreasureHuntWindowLevelRewardView : public engine::Component {
 public:
  void ShowData(const TreasureHuntEventLevel& level);
  void AddCoins(int64_t coins);  // they run up

  engine::Ref<engine::ITextView> levelLabel;
  engine::Ref<ui::TextRunner> coinsLabel;
  engine::Ref<ui::BoosterView> boosterView;
  DESCRIBE(TreasureHuntWindowLevelRewardView, (Component), levelLabel, coinsLabel, boosterView)

 private:
  int64_t _coins = 0;
};

// A level is won, and its reward waits for a tap.
class TreasureHuntWindowLevelCompleteView : public engine::Component {
 public:
  void Open(const TreasureHuntEventLevel& level);
  void Collect() { _isCollected = true; }
  bool IsCollected() const { return _isCollected; }  // the player has tapped

  engine::Ref<engine::ITextView> levelLabel, rewardLabel, fastFortuneLabel;
  engine::Ref<ui::BoosterView> boosterView;
  engine::Ref<engine::SceneObject> fastFortuneView;  // only for who was in time
  engine::Ref<engine::SceneObject> collectButton;
  engine::Ref<ui::AlignObjects> alignObjects;
  DESCRIBE(TreasureHuntWindowLevelCompleteView, (Component), levelLabel, rewardLabel, fastFortuneLabel,
           boosterView, fastFortuneView, collectButton, alignObjects, Collect)

 private:
  bool _isCollected = false;
};

// Nothing is left to dig with. Spins bring more, and so does an offer, if there is one.
class TreasureHuntWindowNotEnoughStepsWindow : public engine::Component {
 public:
  void Show(bool hasPromo, std::function<void()> buy, std::function<void()> cancel);
  void Buy();
  void Cancel();

  engine::Ref<engine::SceneObject> openPromoButton;
  DESCRIBE(TreasureHuntWindowNotEnoughStepsWindow, (Component), openPromoButton, Buy, Cancel)

 private:
  std::function<void()> _buy, _cancel;
};

// The coins of a figure that is whole.
class TreasureHuntFigureRewardView : public engine::Component {
 public:
  engine::Task<> Show(int64_t reward, engine::Vector3 place);

  engine::Ref<engine::ITextView> rewardLabel;
  float animationDuration = 0.9f;  // seconds
  DESCRIBE(TreasureHuntFigureRewardView, (Component), rewardLabel, animationDuration)
};

// Opens several cells at once. Something flies from it to each.
class TreasureHuntChestView : public engine::Component {
 public:
  void ShowData(const std::optional<TreasureHuntChest>& chest, std::function<void()> tryOpen);
  void OpenChest() { engine::Fire(_tryOpen); }
  engine::Task<> Launch(std::vector<engine::Vector3> places);

  engine::Ref<inventory::InventoryItemView> price;
  engine::Ref<engine::ITextView> stepsLabel;
  engine::Ref<engine::SceneObject> closed, opened;
  engine::Ref<engine::SceneObject> flyItem;  // a model
  float flyDuration = 0.5f;                  // seconds
  void OnDisable() override { ShowOpen(false); }
  DESCRIBE(TreasureHuntChestView, (Component), price, stepsLabel, closed, opened, flyItem, flyDuration,
           OpenChest)

 private:
  void ShowOpen(bool isOpen);

  std::function<void()> _tryOpen;
};

// Counts down while the level can still be won in time, and climbs meanwhile.
class TreasureHuntFastFortune : public engine::Component {
 public:
  void TryShow(const TreasureHuntEventConfig& now);
  engine::Task<> HideOnWin();
  void ShowHint();  // what it is about

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::ITextView> coinsLabel, hintLabel;
  engine::Ref<engine::SceneObject> badge, hint;
  engine::Ref<engine::AudioClip> openSound;
  float climb = 1;  // how high, in all the time
  void OnUpdate() override;
  void OnDisable() override;
  DESCRIBE(TreasureHuntFastFortune, (Component), timer, coinsLabel, hintLabel, badge, hint, openSound, climb,
           ShowHint)

 private:
  engine::Task<> ExplainForAWhile();

  TreasureHuntFastFortuneData _fortune;
};

// The rules, page by page.
class TreasureHuntInfoWindow : public engine::Component {
 public:
  void Open(const TreasureHuntEventConfig& now);

  engine::Ref<ui::Pages> pages;
  engine::Ref<engine::ITextView> chestDescription;
  DESCRIBE(TreasureHuntInfoWindow, (Component), pages, chestDescription)
};

}  // namespace events::treasure_hunt
