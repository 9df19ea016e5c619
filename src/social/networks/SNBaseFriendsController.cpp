/*
 * Loads the player's friends and sends invitations, passing its requests through the network's
 * executor so that they take turns with its other commands. Both ways of inviting end in Invite,
 * which tells listeners who was invited.
 */
#include "SNBaseFriendsController.h"

#include <algorithm>

#include "SnBaseNetwork.h"
#include "engine/World.h"

namespace social {

using namespace engine;

Task<> SNBaseFriendsController::LoadAllFriends(int friendsToInviteLimit) {
  CommandsExecutor& executor = _network._executor;
  ResetFriends();
  // Not waited for, but queued first, so the permission is settled before either list is asked
  // for.
  executor.Add(_network.Permit(_network._permissions.friends));
  const auto installed = co_await executor.Execute(_network.GetInstalledFriends());
  const auto toInvite = co_await executor.Execute(_network.GetFriendsToInvite(friendsToInviteLimit));
  // Cleared once more, because another loading may have filled the lists during the waits above.
  ResetFriends();
  _installedFriends = installed.value_or(std::vector<std::string>());
  // Of several entries with the same token the first one stays. A failed or dropped request leaves
  // its list empty.
  for (const SNInviteFriend& friendToInvite : toInvite.value_or(std::vector<SNInviteFriend>()))
    if (std::ranges::count(_friendsToInvite, friendToInvite.inviteToken, &SNInviteFriend::inviteToken) == 0)
      _friendsToInvite.push_back(friendToInvite);
}

void SNBaseFriendsController::ResetFriends() {
  _installedFriends.clear();
  _friendsToInvite.clear();
}

Task<> SNBaseFriendsController::InviteFriends(std::vector<std::string> friendsIds, std::string title,
                                              std::string message) {
  co_await Invite({.postingTitle = title, .postingMessage = message, .invitingFriends = friendsIds});
}
Task<> SNBaseFriendsController::ShowInviteDialog(std::vector<std::string> excludeIds, std::string title,
                                                 std::string message) {
  co_await Invite({.postingTitle = title, .postingMessage = message, .excludeFriends = excludeIds});
}

Task<> SNBaseFriendsController::Invite(SNInviteParams invitation) {
  const auto invited = co_await _network._executor.Execute(_network.Invite(invitation));
  // No event is raised when the command failed, was dropped or invited nobody.
  if (invited && !invited->empty()) World::Current().Raise(OnFriendsInvited, *invited);
}

}  // namespace social
