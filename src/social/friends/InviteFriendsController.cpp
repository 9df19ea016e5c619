/*
 * Runs the lobby's way from log-in to invitation and keeps the reward mark up to date. Network
 * changes go to UpdateView, which switches the views and starts FollowReward, a loop that asks for
 * the config when it is missing or old. A press starts Open, which logs the player in if needed
 * and shows FriendsWindow; from there ShowFriendsToInvite opens the list, with LoadFriends as its
 * source and Invite as its end. Friends whose invitation was confirmed are kept in _invited, so
 * LoadFriends can leave them out.
 */
#include "InviteFriendsController.h"

#include <algorithm>

#include "FriendsWindow.h"
#include "InviteFriendsWindow.h"
#include "engine/Answer.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "social/SocialNetworkManager.h"
#include "social/networks/SNBaseFriendsController.h"
#include "ui/FeaturePlace.h"
#include "ui/dialogs/ConnectSocNetworkWindow.h"
#include "ui/windows/MessageBox.h"

namespace social {

REGISTER(InviteFriendsController)
static const ui::PartOfPlace friendsButton("LobbyFeatures", "lobby/friends");

using namespace engine;
using app::ServiceProvider::friendsPresenter;
using framework::Locale;

static bool IsLoggedIn() {
  const auto* networks = SocialNetworkManager::Find();
  return networks && networks->IsLoggedInTo(networks->DefaultNetworkName());
}

// Uses the manager without a null check. Both callers evaluate IsLoggedIn() first, which is false
// when there is no manager.
static bool HasFriends() {
  return SocialNetworkManager::Find()->DefaultNetworkName() != app::SocialNetworkNames::FB;
}

void InviteFriendsController::OnStart() {
  auto* networks = SocialNetworkManager::Find();
  if (!networks) return Owner().SetActive(false);
  _changes = networks->OnStateChange.Connect([this] { UpdateView(); });
  UpdateView();
}

void InviteFriendsController::UpdateView() {
  const bool isLoggedIn = IsLoggedIn();
  for (const auto& object : logInView) object->SetActive(!isLoggedIn);
  for (const auto& object : inviteView) object->SetActive(isLoggedIn);
  Owner().SetActive(!isLoggedIn || HasFriends());
  // FollowReward has no end of its own and UpdateView runs at each network change, so a second
  // loop must not start beside the first.
  if (IsActiveAndEnabled() && !_following.IsRunning()) _following = Run(FollowReward());
}

// A question that fails is asked again after a while, also for the window: nobody else does.
Task<> InviteFriendsController::FollowReward() {
  constexpr double patience = 10;
  while (true) {
    if (IsLoggedIn() && (!friendsPresenter->GetState() || friendsPresenter->IsOld())) {
      const Answer answer;
      friendsPresenter->RequestConfig([done = answer.Success()](const auto&) { done(); }, answer.Failure());
      // After a failure the next question comes 10.5 seconds later: this wait and the half second
      // at the end of the loop.
      if (!co_await answer) co_await Seconds(patience);
    }
    signView->SetActive(IsLoggedIn() && friendsPresenter->GetState() && !friendsPresenter->IsOld() &&
                        friendsPresenter->GetState()->CanClaim());
    co_await Seconds(0.5);
  }
}

void InviteFriendsController::OpenInviteWindow() {
  // Pressing again while the log-in is still open doesn't start a second way through.
  if (!_opening.IsRunning()) _opening = Run(Open());
}

Task<> InviteFriendsController::Open() {
  auto* networks = SocialNetworkManager::Find();
  if (!networks || !networks->DefaultNetwork().IsInitialized()) {
    framework::Log::Error("snManager is not initialized");
    co_return ui::MessageBox::Tell(Locale::GetText("connect_title"), Locale::GetText("connect_failed"));
  }
  if (!IsLoggedIn()) co_await ui::ConnectSocNetworkWindow::ShowAsync();
  // Asked again because the log-in window can end without a log-in.
  if (IsLoggedIn() && HasFriends()) FriendsWindow::Show({IfAlive(this, [this] { ShowFriendsToInvite(); })});
}

void InviteFriendsController::ShowFriendsToInvite() {
  InviteFriendsWindow::Show({IfAlive(this, [this](const auto& onFriends) { Run(LoadFriends(onFriends)); }),
                             IfAlive(this, [this](const SNInviteFriend& who) { Run(Invite(who)); })});
}

// Without those who have an invitation already. A network that doesn't answer has nobody to invite.
Task<> InviteFriendsController::LoadFriends(std::function<void(std::vector<SNInviteFriend>)> onFriends) {
  std::vector<SNInviteFriend> friends;
  ISocialNetwork& network = SocialNetworkManager::Find()->DefaultNetwork();
  if (auto* controller = network.FriendsController()) {
    constexpr double patience = 15;
    const TaskHandle loading = Run(controller->LoadAllFriends());
    const double end = GetWorld().Now().real + patience;
    // Waits for the end of loading or for 15 seconds of real time, whichever comes first. A load
    // that is still running is then stopped and the network reset, and the list is made of what
    // the controller has by then.
    co_await Until([&] { return !loading.IsRunning() || GetWorld().Now().real >= end; });
    if (loading.IsRunning()) {
      loading.Stop();
      network.Reset();
    }
    friends = controller->AllInviteFriends();
  }
  std::erase_if(friends, [this](const SNInviteFriend& one) { return std::ranges::count(_invited, one) > 0; });
  onFriends(friends);
}

// The friend is taken by value, since the coroutine goes on after the caller's reference may be
// gone.
Task<> InviteFriendsController::Invite(SNInviteFriend who) {
  auto* controller = SocialNetworkManager::Find()->DefaultNetwork().FriendsController();
  if (!controller) co_return;
  // Connected before the invitation goes out and held by this local, so it listens exactly as long
  // as the coroutine lives. Only a friend whose token is among the reported ids counts as invited.
  const Connection invited = controller->OnFriendsInvited.Connect([this, who](const auto& ids) {
    if (std::ranges::count(ids, who.inviteToken) > 0) _invited.push_back(who);
  });
  co_await controller->InviteFriends({who.inviteToken}, Locale::GetText("sn_invite_name"),
                                     Locale::GetText("sn_invite_message"));
  friendsPresenter->RequestConfig();
}

}  // namespace social
