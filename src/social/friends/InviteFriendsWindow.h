#pragma once

#include "engine/picture/TextMesh.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"
#include "engine/touch/TextInput.h"
#include "social/networks/SocialRecords.h"
#include "ui/WebPicture.h"
#include "ui/windows/WindowOf.h"

namespace social {

// Where the list comes from. It always answers, with an empty list when there is nobody to invite.
struct InviteFriendsWindowInfo {
  std::function<void(std::function<void(std::vector<SNInviteFriend>)> onFriends)> getFriends;
  std::function<void(SNInviteFriend)> onSelect;
};

// One friend in the list.
class InviteFriendSlot : public engine::Component {
 public:
  void InitView(SNInviteFriend who, std::function<void(SNInviteFriend)> onSelect);
  void Select() { engine::Fire(_onSelect, _friend); }
  const SNInviteFriend& Friend() const { return _friend; }

  engine::Ref<ui::WebPicture> avatar;
  engine::Ref<engine::TextMesh> nameLabel;
  DESCRIBE(InviteFriendSlot, (Component), avatar, nameLabel, Select)

 private:
  SNInviteFriend _friend;
  std::function<void(SNInviteFriend)> _onSelect;
};

// Lets the player choose one of their friends to invite. A few letters of a name make the list shorter.
class InviteFriendsWindow
    : public ui::WindowOf<ui::WindowType::InviteFriendsWindow, InviteFriendsWindowInfo> {
 public:
  engine::Ref<InviteFriendSlot> slot;  // to copy, into the grid
  engine::Ref<engine::Grid> grid;
  engine::Ref<engine::ScrollArea> scroll;
  engine::Ref<engine::SceneObject> loadingObject, emptyNotice, notFoundNotice;
  engine::Ref<engine::TextInput> searchText;
  int minimumFilterStringLength = 2;
  DESCRIBE(InviteFriendsWindow, (WindowOf), slot, grid, scroll, loadingObject, emptyNotice, notFoundNotice,
           searchText, minimumFilterStringLength)

 protected:
  void Fill(const InviteFriendsWindowInfo& info) override;

 private:
  void ShowFriends(const std::vector<SNInviteFriend>& friends);
  void ApplyFilter();
  void OnSelect(const SNInviteFriend& who);

  std::vector<engine::Ref<InviteFriendSlot>> _slots;
  engine::Connection _search;
};

}  // namespace social
