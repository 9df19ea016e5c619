#pragma once

#include "WinEmotion.h"

namespace slot_machine {

// Counts up a jackpot, whose coins the player then takes with a button. Who isn't there gets them, too.
class JackpotEmotion : public WinEmotion {
 public:
  class JackpotShowEmotionAction;

  void Collect();
  void PlayCoinCountSound();  // when the animator says so

  engine::Ref<engine::SceneObject> collectButton;
  engine::Ref<engine::AudioClip> coinsCountSound;
  DESCRIBE(JackpotEmotion, (WinEmotion), collectButton, coinsCountSound, Collect, PlayCoinCountSound)

 protected:
  std::shared_ptr<ShowEmotionAction> CreateAction(int64_t reward) override;
};

class JackpotEmotion::JackpotShowEmotionAction : public WinEmotion::ShowEmotionAction {
 public:
  JackpotShowEmotionAction(Look look, int64_t reward, engine::Ref<engine::Component> containingObject,
                           engine::Ref<engine::SceneObject> collectButton,
                           engine::Ref<engine::AudioClip> coinsCountSound);
  void Collect() {
    _isCollected = true;
    Skip();
  }
  void PlayCoinCountSound() const;

 protected:
  void PlaySound() override;
  engine::Task<> AfterCount() override;
  virtual engine::Task<> TakeCoins();  // which the player has by now; they fly from the button
  const engine::Ref<engine::SceneObject>& CollectButton() const { return _collectButton; }

 private:
  engine::Ref<engine::SceneObject> _collectButton;
  engine::Ref<engine::AudioClip> _coinsCountSound;
  bool _isCollected = false;
};

}  // namespace slot_machine
