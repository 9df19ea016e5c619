#pragma once

#include "SnBaseNetwork.h"

namespace social {

// Facebook. It doesn't tell which friends could be invited: its own dialog lets the player choose.
class FBBehavior : public SnBaseNetwork {
 public:
  FBBehavior();
  std::string Name() const override { return "fb"; }

 protected:
  engine::Task<> CheckSession() override;
  engine::Task<std::set<std::string>> GetPermissions() override;
  engine::Task<std::optional<SNUserData>> GetUserInfo() override;
  engine::Task<std::vector<std::string>> GetInstalledFriends() override;
  engine::Task<std::vector<SNInviteFriend>> GetFriendsToInvite(int limit) override;
  engine::Task<std::vector<std::string>> Invite(SNInviteParams invitation) override;
  engine::Task<> Remind(RemainderData reminder) override;
  engine::Task<> DeleteRequests() override;
};

}  // namespace social
