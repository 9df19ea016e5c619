#pragma once

#include <string>
#include <vector>

#include "SocialRecords.h"
#include "engine/Event.h"
#include "engine/Task.h"

namespace social {

class SnBaseNetwork;

// The player's friends in a network: those who play, and those who could be invited.
class SNBaseFriendsController : public engine::Object {
 public:
  explicit SNBaseFriendsController(SnBaseNetwork& network) : _network(network) {}

  // Anew. Without a limit the network gives all that can be invited.
  engine::Task<> LoadAllFriends(int friendsToInviteLimit = 0);
  const std::vector<std::string>& AllInstalledFriends() const { return _installedFriends; }  // their ids
  const std::vector<SNInviteFriend>& AllInviteFriends() const { return _friendsToInvite; }
  void ResetFriends();

  // Ends when the player has confirmed or declined. With the dialog it is the player who chooses.
  engine::Task<> InviteFriends(std::vector<std::string> friendsIds, std::string title, std::string message);
  engine::Task<> ShowInviteDialog(std::vector<std::string> excludeIds, std::string title,
                                  std::string message);
  engine::Event<const std::vector<std::string>& /*ids*/> OnFriendsInvited;

 private:
  engine::Task<> Invite(SNInviteParams invitation);

  SnBaseNetwork& _network;
  std::vector<std::string> _installedFriends;
  std::vector<SNInviteFriend> _friendsToInvite;
};

}  // namespace social
