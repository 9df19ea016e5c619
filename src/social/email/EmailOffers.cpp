/*
 * Decides when the e-mail windows open by themselves, and makes the slot game actions that open
 * them. The timed offer needs a player without an address, a promo with time left and a record
 * that the plain window was seen. What has been offered is kept per world: the timed offer once
 * for each place, the one without money once in all, and after the latter the timed one no longer
 * opens by itself.
 */
#include "EmailOffers.h"

#include <set>

#include "EmailPresenter.h"
#include "EmailWindows.h"
#include "app/player/ServerKeyValuePreferences.h"
#include "app/services/ServiceProvider.h"
#include "app/slot/Actions.h"
#include "engine/Answer.h"
#include "framework/frame/CoroutineHelper.h"
#include "slot_machine/machine/PlayedSlot.h"

namespace social {

using namespace engine;
using app::ServiceProvider::serverKeyValueStorage;

namespace {

// Of this run.
struct Offered {
  std::set<EmailOffers::Source> timed;
  bool withoutMoney = false;
};

}  // namespace

static const PerWorld<Offered> offered;

// The plain offer comes first: only who knows it sees what the timed one is worth.
static bool KnowsPlainOffer() {
  const auto& values = serverKeyValueStorage->AllValues();
  // EmailSubscribeWindow::Fill writes this key; a missing one means the window hasn't been seen.
  const auto value = values.find(EmailSubscribeWindow::WAS_WINDOW_OPTION);
  return value != values.end() && value->second == "true";
}

bool EmailOffers::IsTimedOfferOn() {
  const auto* presenter = EmailPresenter::FindRunning();
  const auto config = presenter ? presenter->GetState() : nullptr;
  // The state may still hold a promo whose clock has run out, so the time left is checked too.
  return config && !config->HasAddress() && config->promo && config->promo->endIn.WholeLeft() > 0 &&
         KnowsPlainOffer();
}

bool EmailOffers::TryShowTimed(Source source, std::function<void()> onClose) {
  if (offered->withoutMoney) return false;  // asked once a run is enough
  auto* presenter = EmailPresenter::FindRunning();
  const bool isOver =
      presenter && presenter->GetState()->promo && presenter->GetState()->promo->endIn.WholeLeft() <= 0;
  if (isOver) presenter->RequestConfig();  // there may be a new one
  // The insert comes last, so a place is used up only when the offer is really on. A second try
  // from the same place finds its entry and gives false.
  if (!IsTimedOfferOn() || !offered->timed.insert(source).second) return false;
  EmailSubscribeTimedWindow::Show({}, std::move(onClose));
  return true;
}

bool EmailOffers::CanOfferWithoutMoney() {
  const auto* presenter = EmailPresenter::FindRunning();
  // GetState can be followed without a check, as FindRunning only gives a presenter that has a
  // state.
  return presenter && !presenter->GetState()->isConfirmed && !presenter->GetState()->wasUnsubscribed &&
         !offered->withoutMoney;
}

void EmailOffers::OfferWithoutMoney(std::function<void()> next) {
  // Here next is called directly, so it must hold a function.
  if (!CanOfferWithoutMoney()) return next();
  offered->withoutMoney = true;
  // Who is subscribed but not confirmed is reminded of the letter; the others are asked for an
  // address.
  if (EmailPresenter::FindRunning()->GetState()->isSubscribed)
    EmailActivationReminderWindow::Show({}, std::move(next));
  else
    EmailSubscribeWindow::Show({}, std::move(next));
}

static Task<> ShowOffer(bool isPlainOneEnough) {
  const Answer closed;
  // Waits only after true: on false nobody calls back, and the wait would never end.
  if (EmailOffers::TryShowTimed(EmailOffers::Source::BigWin, closed.Success()))
    co_await closed;
  else if (isPlainOneEnough && EmailPresenter::FindRunning())
    co_await EmailSubscribeWindow::ShowAsync();
}
static std::shared_ptr<app::IAction> MakeOffer(bool isPlainOneEnough) {
  // The choice between the windows is made when the action runs, by the state of that moment.
  return std::make_shared<app::CoroutineAction>([=] { return ShowOffer(isPlainOneEnough); },
                                                &framework::CoroutineHelper::Instance());
}

std::shared_ptr<app::IAction> EmailOffers::OfferAfterBigWin() {
  const bool isInDuel = slot_machine::IsInDuel(slot_machine::FindPlayedSlot());
  // After a big win only the timed offer will do, and in a duel there is none. A spin reply with
  // "emailWindow" passes true instead and can fall back to the plain window.
  return EmailPresenter::FindRunning() && !isInDuel ? MakeOffer(false) : nullptr;
}

std::shared_ptr<app::IAction> EmailSpinParser::TryParse(const app::INotificationsContainer& notifications,
                                                        Ref<app::ISlotMachine>) {
  return app::NotificationsContainerExtensions::BuildSequentialHandler(
      &notifications, "emailWindow", [](const framework::JsonObject&) { return MakeOffer(true); });
}

}  // namespace social
