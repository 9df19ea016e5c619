/*
 * Shows the cards of the sale and the gold they bring. A press on the active card makes the window
 * above take the first card, while a dimmed card only shows its hint. When the gold reaches its
 * goal, the bar runs full, waits for the player to collect the game, and goes on from zero. The
 * longer animations are tasks, so a caller can wait for one before it starts the next.
 */
#include "EndlessSaleCards.h"

#include "EndlessSaleWindow.h"
#include "app/shop/IPurchases.h"
#include "engine/motion/Tween.h"
#include "events/card_pick/MiniGameEvent.h"
#include "ui/sound/AudioPlayer.h"

namespace events::endless_sale {

using namespace engine;
using ui::AudioPlayer;

REGISTER(EndlessSaleWindowCard)
REGISTER(EndlessSaleGoldRewardView)
REGISTER(EndlessSaleWindowGoldProgress)

// --- A card

void EndlessSaleWindowCard::ShowData(const EndlessSaleCardData& card, bool isActive, bool isLast) {
  // Kept for later calls: ShowPrice needs the id, Button the kind of card, and ClickButton whether
  // it is active.
  _productId = card.productId;
  _isFree = card.free;
  _isActive = isActive;
  rewards->Show(card.reward.All());
  freeButton->SetActive(card.free);
  paymentButton->SetActive(!card.free);
  ShowPrice();
  goldRoot->SetActive(card.reward.prizeGold > 0);
  goldLabel->SetText("+" + std::to_string(card.reward.prizeGold));
  nextArrow->SetActive(!isLast);
  animator->Play(isActive ? "Open" : "Dim");
}

void EndlessSaleWindowCard::ShowPrice() {
  paymentButtonLabel->SetText(app::IPurchases::Current().PriceOf(_productId));
}

void EndlessSaleWindowCard::ClickButton() {
  // A hint that is already up isn't started again, or the first run would hide it before the
  // second had its two seconds.
  if (_isActive)
    Owner().FindAbove<EndlessSaleWindow>()->TakeFirst();
  else if (!hint->IsActive())
    Run(ShowHint());
}

Task<> EndlessSaleWindowCard::ShowHint() {
  hint->SetActive(true);
  co_await Seconds(2);
  hint->SetActive(false);
}
// A card disabled during those two seconds must not come back with its hint still up.
void EndlessSaleWindowCard::OnDisable() { hint->SetActive(false); }

void EndlessSaleWindowCard::Activate() {
  AudioPlayer::PlayOneShot(activateSound);
  animator->SetTrigger("Switch");
}

Task<> EndlessSaleWindowCard::Collect() {
  AudioPlayer::PlayOneShot(collectSound);
  animator->SetTrigger("Collect");
  // Waits for a set time and not for the animator, so collectAnimLength has to match the
  // animation.
  co_await Seconds(collectAnimLength);
}

// --- The gold

void EndlessSaleWindowGoldProgress::Show(float value) {
  goldProgressBar->SetValue(value / float(_maxValue));
  label->SetText(std::to_string(int(value)) + "/" + std::to_string(_maxValue));
}

void EndlessSaleWindowGoldProgress::Reset(int value, int maxValue) {
  _value = value;
  // At least 1, because Show divides by it.
  _maxValue = std::max(maxValue, 1);
  Show(float(_value));
}

Task<> EndlessSaleWindowGoldProgress::RunTo(int value) {
  // Starts from the old value, which is replaced only after the run.
  co_await Tween::Run(*this, length, [this, from = float(_value), to = float(value)](float part) {
    Show(std::lerp(from, to, part));
  });
  _value = value;
}

Task<> EndlessSaleWindowGoldProgress::UpdateValue(int gained, int value, int maxValue) {
  // With 80 of 100 and 30 gained there should be 110; a new value of 10 is less, so the bar fills,
  // gives the game, and runs from 0 to 10. A new value of 110 or more would just be run to.
  if (value < _value + gained) {
    co_await RunTo(_maxValue);
    co_await goldReward->ProcessReward();
    Reset(0, maxValue);
  }
  co_await RunTo(value);
}

Task<> EndlessSaleGoldRewardView::ProcessReward() {
  // Cleared first, or the press for an earlier reward would end the wait below at once.
  _isCollected = false;
  AudioPlayer::PlayOneShot(appearSound);
  text->SetKey(card_pick::TheEvent().Running() ? "endless_game" : "endless_game_waits");
  Owner().SetActive(true);
  co_await Until([this] { return _isCollected; });
  ui::ResourcesAnimationManager::PlayAnimationWithCustomPrefab(
      *flyPrefab, ui::ESlotResources::PrizeTime, *rewardIcon, [] { card_pick::TheEvent().RequestConfig(); });
  Owner().SetActive(false);
}

}  // namespace events::endless_sale
