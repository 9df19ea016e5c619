/*
 * Draws the fortune teller's state in the booth and plays the purchase of a prediction. OnState
 * sets tokens, cost and flags from the present state. BuyPrediction starts Ask, which buys through
 * DwFortuneTeller and, if a fortune comes back, runs ShowFortune: tokens fly, the ticket appears,
 * then coins and flag follow. The ticket holds up that sequence until HidePrediction clears its
 * mark.
 */
#include "DwPredictionsWindow.h"

#include "engine/Answer.h"
#include "engine/platform/Preferences.h"
#include "framework/texts/StringUtils.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"

namespace sibling::canal {

using namespace engine;
using ui::AudioPlayer;

REGISTER(BlockPredictionView)
REGISTER(PredictionTicketHint)
REGISTER_WINDOW(DwPredictionsWindow, DwPredictionsWindow::Show())

// --- A flag

void BlockPredictionView::Set(const FortuneTellerPrediction& prediction, Look look) {
  // Indexed by Look, so the order must be that of the enum: Lock is 2 and gives "Lock".
  static constexpr const char* triggers[] = {"Ready", "Collected", "Lock"};
  _look = look;
  rewardCoins->SetText(ui::Number(prediction.reward));
  hint->SetActive(false);
  animator->Rebind();
  animator->SetTrigger(triggers[size_t(look)]);
}

void BlockPredictionView::AnimateFlagToCollect() { animator->SetTrigger("Collect"); }

// A second press closes the hint again. On a flag that isn't locked, a press leaves it hidden.
void BlockPredictionView::OnPress() { hint->SetActive(_look == Look::Lock && !hint->IsActive()); }

// --- The ticket

Task<> PredictionTicketHint::ShowPrediction(FortuneTellerPrediction prediction) {
  predictionText->SetText(prediction.textOnCard);
  rewardCoins->SetText(ui::Number(prediction.reward));
  // Must be set before the wait below, which would otherwise end at once.
  _isShown = true;
  animator->Rebind();
  animator->SetTrigger("Show");
  co_await Until([this] { return !_isShown; });
  animator->SetTrigger("Hide");
}

// --- The booth

void DwPredictionsWindow::Fill(const ui::Nothing&) {
  DwFortuneTeller& teller = DwFortuneTeller::Current();
  // Besides asking the server, this starts the task that follows the periods.
  if (!teller.Running()) teller.RequestInitialConfig();
  Follow(teller);
}

// The server hasn't told yet, and is being asked.
void DwPredictionsWindow::OnEventOver() {
  content->SetActive(false);
  loading->SetActive(true);
}

void DwPredictionsWindow::OnState() {
  const FortuneTellerState& teller = DwFortuneTeller::Current().Now();
  const auto& predictions = teller.status.predictionStatuses;
  // The loop below indexes both lists by the number of flags, so the layout must have exactly one
  // for each prediction.
  if (predictions.size() != flagues.size()) throw framework::InvalidOperationError("Count mismatch");
  content->SetActive(true);
  loading->SetActive(false);
  inventory->Set(teller);
  const FortuneTellerPrediction* const next = teller.status.GetNextPrediction();
  predictionCostBlock->Owner().SetActive(next);
  allTold->SetActive(!next);
  if (next) {
    predictionCostBlock->Set(*next, teller.status.tellerTokens);
    predictionCostBlock->SetEnableToBuy(teller.status.CanMadeNextPrediction());
    TryShowNewPredictions(next == &predictions.front().prediction);
  }
  using enum BlockPredictionView::Look;
  for (size_t i = 0; i < flagues.size(); ++i) {
    const auto& [prediction, isReceived] = predictions[i];
    // Compares addresses, which works because next leads into this same list and the binding is a
    // reference; a copy would never match. With only the first received, three flags become
    // Collected, Ready, Lock.
    flagues[i]->Set(prediction, isReceived ? Collected : next == &prediction ? Ready : Lock);
  }
}

// The lamps greet each new set once.
void DwPredictionsWindow::TryShowNewPredictions(bool isFirst) {
  static constexpr auto alreadyShown = "NewPredictionsAlreadyShown";
  const bool wasShown = Preferences::GetInteger(alreadyShown) != 0;
  // For a new set isFirst is true and the mark 0, so the lamps greet and the mark becomes 1; later
  // redraws stop here. Once the first is bought, isFirst is false and the mark goes back to 0,
  // ready for the next set.
  if (isFirst == wasShown) return;
  if (isFirst) zoltan->SetTrigger("NewPredictions");
  Preferences::SetInteger(alreadyShown, isFirst);
}

void DwPredictionsWindow::OnUpdate() {
  const DwFortuneTeller& teller = DwFortuneTeller::Current();
  if (!teller.Running()) return;
  const int64_t left = std::max<int64_t>(0, teller.Now().status.validTill.WholeLeft());
  // Writes the text only when the whole second changes. The initial -1 can't equal a clamped
  // value, so the first update writes too.
  if (std::exchange(_lastSecondsOnTimer, left) != left)
    timer->SetText(framework::StringUtils::TimeToString(left));
}

// --- A fortune

void DwPredictionsWindow::BuyPrediction() {
  // MakePrediction throws while another is being told, so a second press is dropped here.
  if (!DwFortuneTeller::Current().IsTelling()) Play(Ask());
}

Task<> DwPredictionsWindow::Ask() {
  predictionCostBlock->buttonGet->SetUsable(false);
  for (const auto& flag : flagues) flag->hint->SetActive(false);
  zoltan->SetTrigger("Active");
  AudioPlayer::PlayOneShot(zoltanWorking);
  const Answer<std::shared_ptr<const ToldFortune>> answer;
  DwFortuneTeller::Current().MakePrediction(answer.Success());
  // Two things can be empty: the answer itself, and the pointer in it, which Tell leaves null when
  // nothing was told. In both cases the booth just goes back to idle.
  if (const auto fortune = co_await answer; fortune && *fortune) co_await ShowFortune(*fortune);
  zoltan->SetTrigger("Idle");
}

Task<> DwPredictionsWindow::ShowFortune(std::shared_ptr<const ToldFortune> fortune) {
  constexpr double secondsToFly = 0.9, secondsToWave = 0.8;
  predictionCostBlock->PlayAnimation();
  inventory->ShowTokensAfterBuy();
  AudioPlayer::PlayOneShot(tokensFly);
  co_await Seconds(secondsToFly);
  AudioPlayer::PlayOneShot(ticketAppear);
  HandOver();
  co_await predictionTicket->ShowPrediction(fortune->prediction);
  AudioPlayer::PlayOneShot(ticketDisappear);
  fortune->coins->Fly(predictionTicket->Owner());
  // Read anew, as the state may have been replaced while the ticket was up. The flag is found by
  // the prediction's id, and none waves if it is no longer there.
  const auto& predictions = DwFortuneTeller::Current().Now().status.predictionStatuses;
  for (size_t i = 0; i < flagues.size() && i < predictions.size(); ++i)
    if (predictions[i].prediction.id == fortune->prediction.id) flagues[i]->AnimateFlagToCollect();
  co_await Seconds(secondsToWave);
}

}  // namespace sibling::canal
