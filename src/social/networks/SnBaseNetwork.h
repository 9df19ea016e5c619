#pragma once

#include <set>

#include "CommandsExecutor.h"
#include "ISocialNetwork.h"
#include "ISocialSdk.h"
#include "SNBaseFriendsController.h"

namespace social {

// What the player must have allowed before the network does something for the game. Nothing needs no check.
struct SNCommandPermissions {
  using Names = std::optional<std::vector<std::string>>;
  Names init, login, friends, makePost;
};

// What all networks with an SDK have in common: one command at a time, and none before the player has allowed
// what it needs. A network tells how it is asked for each thing.
class SnBaseNetwork : public ISocialNetwork {
 public:
  SnBaseNetwork(ISocialSdk& sdk, SNCommandPermissions permissions);

  bool IsInitialized() const override { return _sdk->IsInitialized(); }
  bool IsSessionValid() const override { return _sdk->CurrentToken().has_value(); }
  std::optional<std::string> AccessToken() const override;
  bool IsLoadingInProgress() const override { return _executor.IsCommandsInProgress(); }

  engine::Task<bool> Init() override;
  engine::Task<std::optional<std::string>> Login() override;
  engine::Task<bool> Logout() override;
  engine::Task<std::optional<SNUserData>> LoadUserData() override;
  engine::Task<bool> MakePost(SNPostData post) override;
  void SendReminder(RemainderData reminder) override { _executor.Add(Remind(reminder)); }
  void DeleteSocialRequests() override { _executor.Add(DeleteRequests()); }
  SNBaseFriendsController* FriendsController() override { return &_friends; }
  engine::Task<std::vector<SNFriendData>> GetFriendsData();
  void Reset() override;

 protected:
  friend class SNBaseFriendsController;

  // The commands. One that fails gives what it has got so far.
  virtual engine::Task<> CheckSession() { co_return; }  // that an earlier run has left
  virtual engine::Task<std::set<std::string>> GetPermissions() = 0;
  virtual engine::Task<std::optional<SNUserData>> GetUserInfo() = 0;
  virtual engine::Task<std::vector<std::string>> GetInstalledFriends() = 0;
  virtual engine::Task<std::vector<SNFriendData>> LoadFriendsData() = 0;
  virtual engine::Task<std::vector<SNInviteFriend>> GetFriendsToInvite(int limit) = 0;  // 0: all of them
  virtual engine::Task<std::vector<std::string>> Invite(SNInviteParams invitation) = 0;
  virtual engine::Task<> Remind(RemainderData reminder) = 0;
  virtual engine::Task<> DeleteRequests() = 0;

  // The reply's data; null after an error, which is logged unless it is an everyday one.
  engine::Task<framework::Json> Ask(std::string path, std::map<std::string, std::string> parameters = {});
  virtual bool IsEverydayError(int /*code*/) const { return false; }
  std::string UserId() const;  // empty while nobody is logged in
  ISocialSdk& Sdk() const { return *_sdk; }
  CommandsExecutor& Executor() { return _executor; }

 private:
  engine::Task<bool> Initialize();
  engine::Task<std::optional<std::string>> LogIn();
  engine::Task<bool> LogOut();
  // The player is asked for what is missing. Whatever they answer, the command is tried.
  engine::Task<> Permit(SNCommandPermissions::Names names);
  engine::Task<bool> Post(SNPostData post);

  const engine::Ref<ISocialSdk> _sdk;
  const SNCommandPermissions _permissions;
  SNBaseFriendsController _friends{*this};
  CommandsExecutor _executor;
};

}  // namespace social
