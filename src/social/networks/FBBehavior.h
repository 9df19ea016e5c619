#pragma once

#include "SnBaseNetwork.h"

namespace social {

// The player's money, as Facebook counts it.
struct FBUserCurrency {
  int currencyOffset = 100;  // the smallest coins in one
  double usdExchange = 1, usdExchangeInverse = 1;
  std::string userCurrency = "USD";
  DESCRIBE(FBUserCurrency, (), (currencyOffset, currency_offset), (usdExchange, usd_exchange),
           (usdExchangeInverse, usd_exchange_inverse), (userCurrency, user_currency))
};

// Facebook. It doesn't tell which friends could be invited: its own dialog lets the player choose.
class FBBehavior : public SnBaseNetwork {
 public:
  FBBehavior();
  std::string Name() const override { return "fb"; }
  engine::Task<FBUserCurrency> GetUserCurrency();

 protected:
  engine::Task<> CheckSession() override;
  engine::Task<std::set<std::string>> GetPermissions() override;
  engine::Task<std::optional<SNUserData>> GetUserInfo() override;
  engine::Task<std::vector<std::string>> GetInstalledFriends() override;
  engine::Task<std::vector<SNFriendData>> LoadFriendsData() override;
  engine::Task<std::vector<SNInviteFriend>> GetFriendsToInvite(int limit) override;
  engine::Task<std::vector<std::string>> Invite(SNInviteParams invitation) override;
  engine::Task<> Remind(RemainderData reminder) override;
  engine::Task<> DeleteRequests() override;

 private:
  engine::Task<FBUserCurrency> LoadUserCurrency();
};

}  // namespace social
