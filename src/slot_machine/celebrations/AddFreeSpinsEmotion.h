#pragma once

#include "TriggerEmotions.h"
#include "engine/picture/ITextView.h"

namespace slot_machine {

// Greets free spins that come on top of those that are left. Their number flies to the counter at the end.
class AddFreeSpinsEmotion : public NoDataEmotion {
 public:
  // There may be no counter on the screen.
  std::shared_ptr<app::IAction> TryShowEmotion(int added, engine::Ref<engine::SceneObject> counter);
  void OnAnimationEnd() override;

  engine::Ref<engine::ITextView> number;
  engine::Ref<engine::ITextView> title;        // what they are called
  engine::Ref<engine::SceneObject> flyObject;  // shows the number
  float numberFlyAnimDelay = 0;                // seconds
  float numberFlyAnimLength = 0.5f;
  void OnCreate() override;
  DESCRIBE(AddFreeSpinsEmotion, (NoDataEmotion), number, title, flyObject, numberFlyAnimDelay,
           numberFlyAnimLength)

 protected:
  std::string StartTrigger() const override { return "AddFreeSpins"; }
  void PlaySound() override {
    if (_audioController) _audioController->PlayFreeSpins();
  }

 private:
  engine::Task<> Fly();

  engine::Ref<engine::SceneObject> _counter;
  engine::Vector3 _startPosition;
};

}  // namespace slot_machine
