/*
 * Shows the friends config that friendsPresenter holds and sends the player's wishes back to it.
 * Fill listens first and then asks for the config; an answer or an error leads to ShowData, which
 * sets the whole window anew from the presenter's state. Collect and WakeUpFriends only lock their
 * button and pass the wish on, and the next ShowData decides whether it can be used again.
 */
#include "FriendsWindow.h"

#include "app/player/UserServices.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/rewards/CollectReward.h"
#include "ui/texts/Number.h"

namespace social {

using namespace engine;
using app::ServiceProvider::friendsPresenter;
using framework::Locale;

REGISTER_WINDOW(FriendsWindow, FriendsWindow::Show({[] {}}))

void FriendsWindow::Fill(const FriendsWindowInfo&) {
  windowBody->SetActive(false);
  loadingAnimation->SetActive(true);
  _connections += friendsPresenter->OnStateChanged.Connect([this](const auto&) { ShowData(); });
  // When the server can't be asked, the window shows what was known before.
  _connections += friendsPresenter->OnError.Connect([this] { ShowData(); });
  friendsPresenter->RequestConfig();
}

void FriendsWindow::ShowData() {
  // The presenter can report while the window isn't active, and then nothing is drawn.
  if (!IsActiveAndEnabled()) return;
  loadingAnimation->SetActive(false);
  windowBody->SetActive(true);
  static const FriendsConfig nothing;
  // Without any state an empty config stands in, so an error on the first question leads to the
  // view for no friends instead of a null access.
  const FriendsConfig& config = friendsPresenter->GetState() ? *friendsPresenter->GetState() : nothing;
  const auto& locale = Locale::CurrentLocale();
  const int64_t active = config.activeFriends, inactive = int64_t(config.inactiveFriends.size());
  progress->ShowData(config);
  noFriendsView->SetActive(active + inactive == 0);
  rewardView->SetActive(active + inactive > 0);
  wakeupView->SetActive(inactive > 0);
  activeFriendsLabel->SetText(framework::LocaleExtension::GetText(locale, "friends_active", active));
  const bool areCalled = config.timeToWakeUp.Left() > 0;
  inactiveFriendsLabel->SetText(framework::LocaleExtension::GetText(
      locale, areCalled ? "friends_called" : "friends_inactive", inactive));
  rewardLabel->SetText(ui::Number(config.reward));

  // The timer needs a reward that can't be claimed yet. When it runs out, the config is asked for
  // again, which brings the window back here.
  const bool mustWait = config.reward > 0 && !config.CanClaim();
  collectButton->Owner().SetActive(config.CanClaim() && !friendsPresenter->IsOld());
  collectButton->SetUsable(true);
  timer->Owner().SetActive(mustWait);
  if (mustWait) timer->StartTimer(config.timeToReward, [] { friendsPresenter->RequestConfig(); });
  wakeUpButton->SetUsable(!areCalled);
  // Comes last, since the parts were switched on and off above.
  parts->Reposition();
}

void FriendsWindow::Collect() {
  collectButton->SetUsable(false);
  ui::CollectReward(collectButton->Owner(), [](const auto& onSuccess, const auto& onError) {
    const auto onClaim = [onSuccess](int64_t coins) { onSuccess({{app::ResourceType::Coins, coins}}); };
    friendsPresenter->ClaimReward(onClaim, onError);
  });
}

void FriendsWindow::WakeUpFriends() {
  wakeUpButton->SetUsable(false);
  friendsPresenter->WakeUpFriends();
}

void FriendsWindow::OpenInviteWindow() { Opened().openInviteWindow(); }

}  // namespace social
