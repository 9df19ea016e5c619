/*
 * Keeps the lobby's button for the timed e-mail offer in step with the presenter's state, and
 * opens the reward window once a confirmed address has a reward waiting. OnStart runs one handler
 * for the present state and for each later change. OnConfig shows or hides the button and starts
 * Offer, which waits for its turn before it tries the timed window.
 */
#include "EmailLobbyController.h"

#include "EmailOffers.h"
#include "EmailWindows.h"
#include "app/features/FeatureManagersContainer.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "lobby/StartTurns.h"
#include "ui/FeaturePlace.h"

namespace social {

using engine::IfAlive, engine::Task;

REGISTER(EmailWithTImerButton)
REGISTER(EmailLobbyController)
static const ui::PartOfPlace emailOffer("LobbyOffers", "lobby/mail");

void EmailWithTImerButton::UpdateData(const EmailPromo& promo, std::function<void()> onTimerEnd) {
  timer->StartTimer(promo.endIn, std::move(onTimerEnd));
  coinsLabel->SetText(framework::LocaleExtension::GetNumberToTextWithLetters(
      framework::Locale::CurrentLocale(), promo.reward.money));
}

void EmailWithTImerButton::OpenEventWindow() { EmailSubscribeTimedWindow::Show(); }

void EmailLobbyController::OnStart() {
  auto* presenter = &app::PresenterOf<EmailPresenter>();
  const auto update = [this, presenter](const EmailPresenter::State& config) {
    // A state marked as old doesn't count: after a failed request its reward may have been paid
    // already.
    const bool hasReward = config && config->isConfirmed && config->reward && !presenter->IsOld();
    // The flag is touched only when there is a reward, so earlier states without one don't use up
    // the single opening.
    if (hasReward && !std::exchange(_isHandedOver, true)) EmailRewardWindow::Show();
    OnConfig(config);
  };
  _stateChange = presenter->OnStateChanged.Connect(update);
  update(presenter->GetState());
}

void EmailLobbyController::OnConfig(const EmailPresenter::State& config) {
  constexpr auto eventId = "EmailWithTimer";
  auto& offers = *Owner().FindAbove<lobby::LobbyEventButtonsViewController>();
  if (!config || !config->promo || !EmailOffers::IsTimedOfferOn()) return offers.HideEventBtn(eventId);
  if (!_button) _button = offers.ShowEventBtn(eventId, *buttonPrefab).Get<EmailWithTImerButton>();
  // When the clock ends, the null config leads to the branch above that hides the button.
  _button->UpdateData(*config->promo, IfAlive(this, [this] { OnConfig(nullptr); }));
  // States that come while Offer still waits start no second one.
  if (!_offer.IsRunning()) _offer = Run(Offer());
}

Task<> EmailLobbyController::Offer() {
  if (co_await lobby::TakeTurnAtStart(lobby::StartGuest::Letter))
    EmailOffers::TryShowTimed(EmailOffers::Source::Lobby);
}

}  // namespace social
