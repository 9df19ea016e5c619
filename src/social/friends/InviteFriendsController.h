#pragma once

#include "FriendsPresenter.h"
#include "social/networks/SocialRecords.h"

namespace social {

// The lobby's button for friends. It leads through the log-in to the friends who play, and from there to
// those who could. A mark calls when they have brought coins. Facebook has no such list, so there it is only
// a way to log in.
class InviteFriendsController : public engine::Component {
 public:
  void OpenInviteWindow();

  engine::Ref<engine::SceneObject> signView;                            // the mark
  std::vector<engine::Ref<engine::SceneObject>> logInView, inviteView;  // for who isn't logged in, and who is
  void OnStart() override;
  DESCRIBE(InviteFriendsController, (Component), signView, logInView, inviteView, OpenInviteWindow)

 private:
  void UpdateView();
  engine::Task<> Open();
  void ShowFriendsToInvite();
  engine::Task<> LoadFriends(std::function<void(std::vector<SNInviteFriend>)> onFriends);
  engine::Task<> Invite(SNInviteFriend who);
  engine::Task<> FollowReward();

  std::vector<SNInviteFriend> _invited;  // while this lobby is open
  engine::TaskHandle _opening, _following;
  engine::Connection _changes;
};

}  // namespace social
