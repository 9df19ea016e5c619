/*
 * Flies an offer across the slot and, if it is touched, plays a video and hands over the reward. A
 * notification leads to LaunchObject, which starts Fly. PlayAds stops that flight and puts
 * WatchAndCollect in its place, under the same _flight handle. _canBeTaken guards the touch, and
 * _isTaken keeps new offers away until the reward is collected.
 */
#include "SlotXAdsFly.h"

#include "app/connection/CommandReply.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/slot/Actions.h"
#include "engine/Answer.h"
#include "engine/During.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "framework/log/Log.h"
#include "framework/texts/StringUtils.h"
#include "ui/FeaturePlace.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/Number.h"
#include "ui/windows/WindowManager.h"

namespace commerce {

using namespace engine;
using ui::ResourcesAnimationManager::PlayAnimation;

REGISTER(SlotXAdsFly)
static const ui::PartOfPlace inSlot("Slot", "ads/flyer");

void SlotXAdsFly::OnStart() {
  flyObject->SetActive(false);
  _machine = slot_machine::SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  // Registers this as a parser, so that the machine's replies reach TryParse.
  if (_machine) _machine->notificationsParsers.emplace_back(this);
}

// The slot doesn't wait for the flight.
std::shared_ptr<app::IAction> SlotXAdsFly::TryParse(const app::INotificationsContainer& notifications,
                                                    Ref<app::ISlotMachine>) {
  return app::NotificationsContainerExtensions::BuildSequentialHandler(
      &notifications, "ad", [this](const framework::JsonObject& offer) {
        const auto config = offer.ToObject<SlotXAdsFlyConfig>();
        // The action may be played after the flyer is gone, and does nothing then.
        return std::make_shared<app::AnonymousAction>(IfAlive(this, [=, this] { LaunchObject(config); }));
      });
}

void SlotXAdsFly::LaunchObject(SlotXAdsFlyConfig config) {
  const SlotsVideoAdController* ads = app::ServiceProvider::slotVideoAdController.Find();
  // An offer without coins or booster is dropped here. Collect relies on that, for it waits until
  // one of the two has landed.
  if (_isTaken || !ads || !ads->IsVideoAvailable() || (config.money <= 0 && config.x2 <= 0)) return;
  _config = config;
  _flight.Stop();
  _flight = Run(Fly());
}

void SlotXAdsFly::Show(const SlotXAdsFlyConfig& config) {
  using namespace framework;
  // The booster decides the picture: an offer with both shows the booster, though Collect hands
  // over both.
  coinsView->SetActive(config.x2 <= 0);
  x2View->SetActive(config.x2 > 0);
  coinsLabel->SetText(ui::Number(config.money));
  x2Label->SetText(StringUtils::TimeToString(config.x2, false));
  playAdsButton->SetActive(true);
  collected->SetActive(false);
}

Task<> SlotXAdsFly::Fly() {
  // _config is the new offer's already, while the object may still show the old one. A touch must
  // not take it until Show has run.
  _canBeTaken = false;
  // Still active means that the earlier flight was stopped on its way.
  if (flyObject->IsActive()) co_await Leave();  // an earlier offer
  co_await Until([this] { return !IsCovered(); });
  Show(_config);
  flyObject->SetActive(true);
  _canBeTaken = true;
  app::CommandReply::Tell(*app::ServiceProvider::serverConnection, "ad.flight", {}, nullptr,
                          [](const std::string& error) { framework::Log::Error(error); });
  // Time stands still while the flyer is covered. With a flyDuration of 10, 2.5 seconds flown put
  // it a quarter of the way from "from" to "to".
  for (double flown = 0; flown < flyDuration; flown += IsCovered() ? 0 : GetWorld().Now().delta) {
    const Vector2 place = from + (to - from) * float(flown / flyDuration);
    flyObject->transform.SetPosition({place.x, place.y, flyObject->transform.Position().z});
    co_await NextFrame();
  }
  _canBeTaken = false;
  flyObject->SetActive(false);
}

// It waits, for the player couldn't touch it.
bool SlotXAdsFly::IsCovered() const {
  const SlotsVideoAdController* ads = app::ServiceProvider::slotVideoAdController.Find();
  return ui::WindowManager::Current().IsAnyWindowOpened() || (ads && ads->IsShowing());
}

Task<> SlotXAdsFly::Leave() {
  co_await Tween::Move(*flyObject, to, fastFlyDuration).SetEase(Ease::Linear);
  flyObject->SetActive(false);
}

void SlotXAdsFly::PlayAds() {
  // Clears the flag as it reads it, so a second touch does nothing.
  if (!std::exchange(_canBeTaken, false)) return;
  // Fly would otherwise go on moving the object and hide it at the end.
  _flight.Stop();
  _flight = Run(WatchAndCollect());
  const auto hold = [this] { return UntilCollected(); };
  // The machine's queue is held until the whole of WatchAndCollect is over, with the video and the
  // flight of the coins.
  _machine->Enqueue(std::make_shared<app::CoroutineAction>(hold, this));
}

Task<> SlotXAdsFly::UntilCollected() { co_await _flight; }

Task<> SlotXAdsFly::WatchAndCollect() {
  // While this is set LaunchObject refuses offers, so neither _config nor _flight changes
  // underneath.
  const During taken(_isTaken);
  const Answer<bool> watched;
  // The server may pay only after the player has left the slot.
  const auto end = [end = watched.Success(), flyer = Ref<SlotXAdsFly>(this)](bool isWatched) {
    // Collect can't run without the flyer, so the balance has to come from the server. The Ref
    // tells whether it still exists.
    if (!flyer) app::ServiceProvider::userServices->RefreshUserData();
    end(isWatched);
  };
  app::ServiceProvider::slotVideoAdController->ShowVideo(end, "airplane");
  // No answer counts as not watched. Either way the flyer leaves.
  if ((co_await watched).value_or(false)) co_await Collect();
  co_await Leave();
}

// The server has booked it.
Task<> SlotXAdsFly::Collect() {
  const Answer landed;
  const Ref<app::UserServices> player = &*app::ServiceProvider::userServices;
  // Made before the animation, so that the coins are booked from the start and Land is called when
  // they arrive.
  const BookedCoins coins(_config.money, player->ExpectMoney(_config.money));
  // The booster is shown then, also when the player leaves the slot meanwhile.
  const Finally refresh([player, isBooster = _config.x2 > 0] {
    if (!player || !isBooster) return;
    player->RefreshUserData();
    app::IRewardsUI::Current().Refresh(app::ResourceType::X2Exp);
  });
  playAdsButton->SetActive(false);
  collected->SetActive(true);
  co_await Seconds(0.5);
  // Both animations may run, as an offer can hold coins and a booster.
  if (_config.money > 0)
    PlayAnimation(ui::ESlotResources::Money, *flyObject, [coins, land = landed.Success()] {
      coins.Land();
      land();
    });
  if (_config.x2 > 0) PlayAnimation(ui::ESlotResources::X2, *flyObject, landed.Success());
  // LaunchObject let through no offer without a reward, so at least one animation has been started
  // to answer this.
  co_await landed;
}

}  // namespace commerce
