/*
 * Passes each offer for a player who has run out of coins on to the feature that owns it. Four of
 * the offers take a continuation, which goes along to the feature or is called at once when there
 * is nothing to offer. The two questions answer through a callback, with 0 or false when the
 * request fails. The e-mail and game id offers share a flag, so the e-mail one has to come first
 * for the other to give way.
 */
#include "NoMoneyOffers.h"

#include "commerce/ads/SlotsVideoAdController.h"
#include "commerce/pig/PigBonusPresenter.h"
#include "events/achievements/UserAchievements.h"
#include "sibling/kit/wheel/WOFXPresenter.h"
#include "social/email/EmailOffers.h"
#include "social/game_id/GameIdService.h"
#include "ui/windows/WindowManager.h"
#include "ui/windows/WindowService.h"

namespace game {

void NoMoneyOffers::TryOpenPiggyBank(Next next) {
  commerce::PigBonusPresenter::Current().TryOpenNoMoneyWindow(std::move(next));
}

void NoMoneyOffers::ShowBank(const std::string& source, Next next) {
  ui::WindowService::ShowBank(source, std::move(next));
}

void NoMoneyOffers::PromoteEmail(Next next) {
  // Set anew at each call, so that a later round without an e-mail offer lets the game id have its
  // turn.
  _isAskedForEmail = social::EmailOffers::CanOfferWithoutMoney();
  social::EmailOffers::OfferWithoutMoney(std::move(next));
}

void NoMoneyOffers::PromoteGameId(Next next) {
  auto* gameId = social::GameIdService::Find();
  // Without the service, or right after an e-mail offer, next is called here: the caller would
  // otherwise wait for a continuation that nobody calls.
  if (gameId && !_isAskedForEmail)
    gameId->Encourage("no_coins", std::move(next));
  else
    next();
}

// Only videos that were watched already are worth the way.
bool NoMoneyOffers::TryShowVideoAd(const std::string& source) {
  auto* ads = app::ServiceProvider::slotVideoAdController.Find();
  if (!ads || !ads->Config() || ads->Config()->unusedShow <= 0) return false;
  ads->ShowWindow(source, false);
  return true;
}

bool NoMoneyOffers::IsVideoAdOpen() const {
  return ui::WindowManager::Current().IsWindowOpened(ui::WindowType::VideoAdWindow);
}

void NoMoneyOffers::AskForAchievements(std::function<void(int count)> onAnswer) {
  auto& achievements = events::achievements::UserAchievements::Current();
  // The reference is captured by name, since [=] alone would copy the whole object.
  achievements.RequestConfig([=, &achievements](const auto&) { onAnswer(achievements.CountToClaim()); },
                             [=](const std::string&) { onAnswer(0); });
}

// Who is led to it finds it open.
void NoMoneyOffers::AskForSiblingWheel(std::function<void(bool hasSpin)> onAnswer) {
  auto& wheel = app::PresenterOf<sibling::WOFXPresenter>();
  const auto answer = [=, &wheel](const auto& now) {
    // A missing config counts as no spin. The reason is set before the answer, so the presenter
    // has it by the time the caller acts.
    const bool hasSpin = now && now->SpinCount() > 0;
    if (hasSpin) wheel.SetNoMoneyReason();
    onAnswer(hasSpin);
  };
  wheel.RequestConfig(answer, [=](const std::string&) { onAnswer(false); });
}

}  // namespace game
