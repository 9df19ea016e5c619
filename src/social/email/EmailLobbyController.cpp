#include "EmailLobbyController.h"

#include "EmailOffers.h"
#include "EmailWindows.h"
#include "app/features/FeatureManagersContainer.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/FeaturePlace.h"

namespace social {

REGISTER(EmailLobbyController)
static const ui::PartOfPlace emailButton("LobbyFeatures", "lobby/mail");

void EmailLobbyController::OnStart() {
  auto* presenter = app::ServiceProvider::featureManagersContainer->Get<EmailPresenter>();
  _stateChange = presenter->OnStateChanged.Connect([this](const auto& config) { OnConfig(config); });
  const EmailPresenter::State& config = presenter->GetState();
  if (config && config->isConfirmed && config->reward) EmailRewardWindow::Show();
  OnConfig(config);
}

void EmailLobbyController::OnConfig(const EmailPresenter::State& config) {
  const bool isOffered = config && config->promo && EmailOffers::IsTimedOfferOn();
  Owner().SetActive(isOffered);
  if (!isOffered) return;
  timer->StartTimer(config->promo->endIn, [this] { OnConfig(nullptr); });
  coinsLabel->SetText(framework::LocaleExtension::GetNumberToTextWithLetters(
      framework::Locale::CurrentLocale(), config->promo->reward.money));
  EmailOffers::TryShowTimed(EmailOffers::Source::Lobby);
}

void EmailLobbyController::OpenEventWindow() { EmailSubscribeTimedWindow::Show(); }

}  // namespace social
