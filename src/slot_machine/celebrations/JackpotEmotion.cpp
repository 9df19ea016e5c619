/*
 * Adds a collect button and a coin sound to the win celebration. CreateAction hands both to an
 * action, which shows the button after the count and then lets the coins fly. The component's own
 * Collect and PlayCoinCountSound only forward to the current action, and do nothing if it is of
 * another kind or there is none.
 */
#include "JackpotEmotion.h"

#include "engine/SceneObject.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace slot_machine {

REGISTER(JackpotEmotion)

std::shared_ptr<WinEmotion::ShowEmotionAction> JackpotEmotion::CreateAction(int64_t reward) {
  return std::make_shared<JackpotShowEmotionAction>(GetLook(), reward, this, collectButton, coinsCountSound);
}

void JackpotEmotion::Collect() {
  if (auto* action = dynamic_cast<JackpotShowEmotionAction*>(_action.Get())) action->Collect();
}

void JackpotEmotion::PlayCoinCountSound() {
  if (const auto* action = dynamic_cast<JackpotShowEmotionAction*>(_action.Get()))
    action->PlayCoinCountSound();
}

using Action = JackpotEmotion::JackpotShowEmotionAction;

Action::JackpotShowEmotionAction(Look look, int64_t reward, engine::Ref<engine::Component> containingObject,
                                 engine::Ref<engine::SceneObject> collectButton,
                                 engine::Ref<engine::AudioClip> coinsCountSound)
    : ShowEmotionAction(std::move(look), reward, std::move(containingObject)),
      _collectButton(std::move(collectButton)),
      _coinsCountSound(std::move(coinsCountSound)) {
  _collectButton->SetActive(false);
}

void Action::PlaySound() {
  if (Sounds()) Sounds()->PlayJackpotSound();
}

void Action::PlayCoinCountSound() const {
  ui::AudioPlayer::PlayOneShot(_coinsCountSound, ui::Channels::Emotion2);
}

engine::Task<> Action::AfterCount() {
  constexpr double patience = 7;
  _collectButton->SetActive(true);
  // Goes on at once when the button is pressed, or after seven seconds without it; the coins fly
  // in both cases.
  co_await UntilTold(_isCollected, patience);
  co_await TakeCoins();
  _collectButton->SetActive(false);
}

// Nothing is awaited here, so the button is hidden as soon as the flight has been started. An
// override may take longer, as AfterCount waits for it.
engine::Task<> Action::TakeCoins() {
  ui::ResourcesAnimationManager::PlayMoneyAnimation(*_collectButton, Reward());
  co_return;
}

}  // namespace slot_machine
