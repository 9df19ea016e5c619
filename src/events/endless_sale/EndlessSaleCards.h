#pragma once

#include "EndlessSale.h"
#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/sound/AudioClip.h"
#include "engine/touch/ProgressBar.h"
#include "framework/texts/ToolkitTextLocalizeView.h"
#include "ui/rewards/RewardsRow.h"

namespace events::endless_sale {

// A card of the chain. All but the first are dimmed, and only tell so.
class EndlessSaleWindowCard : public engine::Component {
 public:
  void ShowData(const EndlessSaleCardData& card, bool isActive, bool isLast);
  void ShowPrice();
  void Activate();           // it becomes the first one
  engine::Task<> Collect();  // the card goes
  engine::SceneObject& Button() const { return *(_isFree ? freeButton : paymentButton); }

  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<engine::SceneObject> freeButton, paymentButton;
  engine::Ref<engine::ITextView> paymentButtonLabel;
  engine::Ref<engine::SceneObject> goldRoot;
  engine::Ref<engine::ITextView> goldLabel;
  engine::Ref<engine::SceneObject> nextArrow;  // to the one behind it
  engine::Ref<engine::SceneObject> hint;
  engine::Ref<engine::Animator> animator;  // "Dim", "Open", "Switch" from one to the other, and "Collect"
  engine::Ref<engine::AudioClip> activateSound, collectSound;
  float collectAnimLength = 0.35f;  // seconds
  void ClickButton();
  void OnDisable() override;
  DESCRIBE(EndlessSaleWindowCard, (Component), rewards, freeButton, paymentButton, paymentButtonLabel,
           goldRoot, goldLabel, nextArrow, hint, animator, activateSound, collectSound, collectAnimLength,
           ClickButton)

 private:
  engine::Task<> ShowHint();

  std::string _productId;
  bool _isFree = false, _isActive = false;
};

// Tells what the gold has brought, until the player takes it. While there is no card pick, the game waits for
// them.
class EndlessSaleGoldRewardView : public engine::Component {
 public:
  engine::Task<> ProcessReward();
  void CollectReward() { _isCollected = true; }

  engine::Ref<engine::SceneObject> rewardIcon;
  engine::Ref<framework::ToolkitTextLocalizeView> text;
  engine::Ref<engine::SceneObject> flyPrefab;  // a model
  engine::Ref<engine::AudioClip> appearSound;
  DESCRIBE(EndlessSaleGoldRewardView, (Component), rewardIcon, text, flyPrefab, appearSound, CollectReward)

 private:
  bool _isCollected = false;
};

// How much gold there is, and how much a game takes.
class EndlessSaleWindowGoldProgress : public engine::Component {
 public:
  void Reset(int value, int maxValue);
  // Up to the new value. Where that is less than there should be, the bar has been full and brings a game.
  engine::Task<> UpdateValue(int gained, int value, int maxValue);

  engine::Ref<engine::ProgressBar> goldProgressBar;
  engine::Ref<engine::ITextView> label;
  engine::Ref<EndlessSaleGoldRewardView> goldReward;
  float length = 0.5f;  // seconds, of each run
  DESCRIBE(EndlessSaleWindowGoldProgress, (Component), goldProgressBar, label, goldReward, length)

 private:
  engine::Task<> RunTo(int value);
  void Show(float value);

  int _value = 0, _maxValue = 1;
};

}  // namespace events::endless_sale
