#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "ui/PressedLook.h"
#include "ui/rewards/CollectReward.h"

namespace events::coin_gift {

// The moon beside the reels, with a lantern full of coins. It winks at the tap, and tips the lantern once the
// server has given them. Its animator knows "Come", "Wait", "Wink", "Tip" and "Go".
class TutorialFirstBonusWindow : public engine::Component {
 public:
  // Waits until the player takes the coins. False when they don't come: then it may be tried again.
  engine::Task<bool> Offer(int64_t money, ui::Claim claim);
  void Leave() { animator->SetTrigger("Go"); }
  void Close() { _isTapped = true; }  // for the button

  engine::Ref<engine::ITextView> moneyLabel;
  engine::Ref<ui::PressedLook> collectButton;
  engine::Ref<engine::SceneObject> lantern;  // out of which the coins fly
  engine::Ref<engine::Animator> animator;
  DESCRIBE(TutorialFirstBonusWindow, (Component), moneyLabel, collectButton, lantern, animator, Close)

 private:
  bool _isTapped = false;
};

}  // namespace events::coin_gift
