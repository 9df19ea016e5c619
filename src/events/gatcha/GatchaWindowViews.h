#pragma once

#include "GatchaEvent.h"
#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventView.h"
#include "ui/widgets/WheelRotation.h"

namespace events::gatcha {

// A pack of coins.
class GatchaWindowBuyView : public engine::Component {
 public:
  void Show(const app::BankCard& card, bool isActive);

  engine::Ref<engine::ITextView> percentageLabel, moneyLabel, priceLabel;
  engine::Ref<engine::SceneObject> buyButton, buyButtonDisabled;
  void BuyItem();
  DESCRIBE(GatchaWindowBuyView, (Component), percentageLabel, moneyLabel, priceLabel, buyButton,
           buyButtonDisabled, BuyItem)

 private:
  std::string _productId;
};

// Shows one of its pictures: nothing, or a part of the first, second or third puzzle.
class GatchaWindowWheelSector : public engine::Component {
 public:
  void Show(size_t icon);

  std::vector<engine::Ref<engine::SceneObject>> icons;
  DESCRIBE(GatchaWindowWheelSector, (Component), icons)
};

// Turns over the window until it stands on what the server has drawn.
class GatchaWindowWheel : public engine::Component {
 public:
  // False when the wheel has no such sector, or the server means another wheel.
  bool ShowData(const GatchaConfig& now);
  engine::Task<> MakeSpin(WOFInfo wheel);
  void Hurry();  // the player has seen enough

  std::vector<engine::Ref<GatchaWindowWheelSector>> sectors;  // clockwise from the top
  engine::Ref<ui::WheelRotation> wheelRotator;
  engine::Ref<engine::SceneObject> winView, blankView;  // where it has stopped
  engine::Ref<engine::AudioClip> winSound;
  float winAnimLength = 1.2f;  // seconds
  DESCRIBE(GatchaWindowWheel, (Component), sectors, wheelRotator, winView, blankView, winSound, winAnimLength,
           Hurry)

 private:
  bool _isInHurry = false;
};

// A toy on the bench, which gets its parts.
class GatchaWindowPuzzleView : public engine::Component {
 public:
  void ShowData(const PuzzleInfo& puzzle);       // at once
  engine::Task<> UpdateData(PuzzleInfo puzzle);  // the player sees new parts come
  engine::Task<> WalkTo(engine::Ref<engine::SceneObject> goal);

  engine::Ref<engine::ITextView> titleLabel, moneyLabel, progressLabel;
  engine::Ref<engine::SceneObject> readyState, inProgressState;  // claimed, and before
  engine::Ref<engine::SceneObject> toy;
  std::vector<engine::Ref<engine::SceneObject>> parts;
  engine::Ref<engine::AudioClip> puzzleAnimSound, stepSound;
  float animLength = 0.5f;  // seconds, for each part
  DESCRIBE(GatchaWindowPuzzleView, (Component), titleLabel, moneyLabel, progressLabel, readyState,
           inProgressState, toy, parts, puzzleAnimSound, stepSound, animLength)

 private:
  size_t CountParts(const PuzzleInfo& puzzle) const;

  int _progress = 0;
};

// Hands over what a toy or the chest brings, over the window.
class GatchaWindowPuzzleCompleteView : public engine::Component {
 public:
  void ShowData(size_t picture, const std::string& title, int64_t coins);
  engine::Task<> WaitForCollect();

  std::vector<engine::Ref<engine::SceneObject>> pictures;  // of the chest, and of each toy
  engine::Ref<engine::ITextView> titleLabel, moneyLabel;
  engine::Ref<engine::SceneObject> collectButton;
  engine::Ref<engine::AudioClip> openSound;
  void Collect() { _isCollected = true; }
  DESCRIBE(GatchaWindowPuzzleCompleteView, (Component), pictures, titleLabel, moneyLabel, collectButton,
           openSound, Collect)

 private:
  bool _isCollected = false;
};

// The toy box, with a key for each puzzle.
class GatchaWindowChestView : public engine::Component {
 public:
  void ShowData(const GatchaConfig& now);

  engine::Ref<engine::ITextView> moneyLabel;
  std::vector<engine::Ref<engine::SceneObject>> keys;  // that were found
  engine::Ref<engine::SceneObject> closed, open;
  DESCRIBE(GatchaWindowChestView, (Component), moneyLabel, keys, closed, open)
};

// In the bank: what is in the chest.
class GatchaEventBankBanner : public EventViewOf<GatchaEvent> {
 public:
  engine::Ref<engine::ITextView> moneyLabel;
  DESCRIBE(GatchaEventBankBanner, (EventViewOf), moneyLabel)

 protected:
  void Update(const GatchaConfig& now) override;
};

}  // namespace events::gatcha
