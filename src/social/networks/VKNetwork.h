/*
 * Declares VK as a network on top of SnBaseNetwork, which calls the protected overrides as its
 * commands. Permissions travel as bits from VK and as names within the game, and the described
 * enum links the two.
 */
#pragma once

#include "SnBaseNetwork.h"

namespace social {

// The network tells what a player allows as a sum of these.
enum class VKPermission { FRIENDS = 1, EMAIL = 2, PHOTOS = 4, WALL = 8 };
// GetPermissions walks through the values described here, so a new one has to be added to this
// list too. The names must be spelt like those the constructor asks for, or Permit would find them
// missing each time.
DESCRIBE_ENUM(VKPermission, FRIENDS, EMAIL, PHOTOS, WALL)

class VKNetwork : public SnBaseNetwork {
 public:
  VKNetwork();
  std::string Name() const override { return "vk"; }

  // Whether the player is in a group by now.
  engine::Task<bool> JoinGroup(std::string groupID);
  engine::Task<bool> IsGroupMember(std::string groupID);

 protected:
  engine::Task<std::set<std::string>> GetPermissions() override;
  engine::Task<std::optional<SNUserData>> GetUserInfo() override;
  engine::Task<std::vector<std::string>> GetInstalledFriends() override;
  engine::Task<std::vector<SNFriendData>> LoadFriendsData() override;
  engine::Task<std::vector<SNInviteFriend>> GetFriendsToInvite(int limit) override;
  engine::Task<std::vector<std::string>> Invite(SNInviteParams invitation) override;
  engine::Task<> Remind(RemainderData reminder) override;
  engine::Task<> DeleteRequests() override;
  bool IsEverydayError(int code) const override;

 private:
  engine::Task<bool> IsTrue(std::string path, std::map<std::string, std::string> parameters);
  engine::Task<bool> SendRequest(std::string receiver, std::string text, bool isInvite);
};

}  // namespace social
