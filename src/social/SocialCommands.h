#pragma once

#include <optional>
#include <string>

#include "app/player/SlotUserProfile.h"
#include "engine/Task.h"
#include "networks/SocialRecords.h"

namespace social {

// Proves to the server who the player is in a network.
struct UserSocialCredentials {
  app::SocialNetworkNames socialNetwork = app::SocialNetworkNames::FB;
  std::string userId;
  std::string accessToken;  // never to be logged or stored
};

// What a network's account means for the player.
struct SocialStatus {
  // The player already has another account of the same network.
  bool hasOtherSocialAccount = false;
  // The game account that belongs to it, where that is another one. It has the token that lets the player in.
  std::optional<app::SlotUserProfile> boundToOtherUser = {};

  static SocialStatus Read(const framework::JsonObject& reply);
};

// The server's side of log-ins. Each task ends with an error when the server refuses or can't be asked.
namespace SocialCommands {

engine::Task<SocialStatus> GetStatus(UserSocialCredentials credentials);
// Gives the coins for it, which the server has booked.
engine::Task<int64_t> Login(UserSocialCredentials credentials, SNUserData user);
engine::Task<bool> Logout(app::SocialNetworkNames network);
engine::Task<bool> UpdateFriends(std::string network, std::vector<std::string> ids);  // who play
// Whether now is the time to remind the player of a network.
engine::Task<bool> Remind();

}  // namespace SocialCommands

}  // namespace social
