/*
 * Builds the action that plays an interstitial after a win, if the spin's notifications ask for
 * one. CreateShowAdAction matches the reason and the notifications against a table, and the action
 * then keeps InProgress true until the controller reports the end.
 */
#include "Interstitials.h"

#include "SlotsVideoAdController.h"
#include "app/player/User.h"
#include "app/slot/NotificationsActionsAbstractParser.h"

namespace commerce {

using Reason = slot_machine::ISpinWinOffers::Reason;

namespace {

// Holds the slot until the ad is over.
class ShowInterstitialAdAction : public app::IAction {
 public:
  explicit ShowInterstitialAdAction(std::string source) : _source(std::move(source)) {}
  void Play() override {
    *_inProgress = true;
    // The callback shares the flag instead of holding the action, which may be gone when the ad
    // ends. The flag is raised before the call, since the controller can answer at once when it
    // has nothing to show.
    const auto end = [inProgress = _inProgress](bool) { *inProgress = false; };
    app::ServiceProvider::slotVideoAdController->ShowInterstitial(end, _source);
  }
  bool InProgress() override { return *_inProgress; }

 private:
  const std::string _source;
  const std::shared_ptr<bool> _inProgress = std::make_shared<bool>(false);
};

// One row links a reason and a notification that must both be present to the source that is
// reported.
struct Cause {
  Reason reason;
  const char* notification;
  const char* source;
};
// Of several that fit, the first one counts.
constexpr Cause causes[] = {{Reason::BigWin, "adBigWin", "bigwin"},
                            {Reason::BonusGame, "adBonusGame", "BonusGame"},
                            {Reason::BonusGame, "adChooseBG", "adChooseBG"},
                            {Reason::FreeSpins, "adFreeSpins", "FreeSpins"},
                            {Reason::FreeSpins, "adChooseFS", "adChooseFS"}};

}  // namespace

std::shared_ptr<app::IAction> Interstitials::CreateShowAdAction(
    Reason reason, const app::INotificationsContainer& notifications) {
  const SlotsVideoAdController* ads = app::ServiceProvider::slotVideoAdController.Find();
  const app::SlotUserProfile* player = app::User::UserData();
  // Checked when the action is made, not when it plays.
  if (!ads || !ads->IsInterstitialAdAvailable() || !player || player->donate > 0) return nullptr;
  // BonusGame with just "adChooseBG" present gives "adChooseBG_interstitial". With "adBonusGame"
  // there too, the earlier row wins and gives "BonusGame_interstitial".
  for (const Cause& cause : causes)
    if (cause.reason == reason &&
        !app::NotificationsContainerExtensions::GetNotifications(&notifications, cause.notification).empty())
      return std::make_shared<ShowInterstitialAdAction>(cause.source + std::string("_interstitial"));
  return nullptr;
}

}  // namespace commerce
