/*
 * Lists the friends that can be invited, narrows the list by name and hands the chosen one to
 * whoever opened the window. Fill clears the old list and asks getFriends; the answer goes to
 * ShowFriends, which copies a row for each friend and ends in ApplyFilter. Typing runs ApplyFilter
 * again, which only hides or shows the existing rows. Pressing a row goes through its stored
 * callback to OnSelect.
 */
#include "InviteFriendsWindow.h"

#include <algorithm>

#include "framework/texts/Locale.h"

namespace social {

using namespace engine;

REGISTER(InviteFriendSlot)
REGISTER_WINDOW(
    InviteFriendsWindow,
    InviteFriendsWindow::Show({[](const auto& onFriends) {
                                 onFriends({{"1", "Maxim Volkov", ""}, {"2", "Irina Lebedeva", ""}});
                               },
                               nullptr}))

void InviteFriendSlot::InitView(SNInviteFriend who, std::function<void(SNInviteFriend)> onSelect) {
  _friend = std::move(who);
  _onSelect = std::move(onSelect);
  Owner().name = _friend.name;
  nameLabel->SetText(_friend.name);
  avatar->SetAddress(_friend.photoUrl);
}

void InviteFriendsWindow::Fill(const InviteFriendsWindowInfo& info) {
  searchText->SetPlaceholder(framework::Locale::GetText("friends_search"));
  searchText->SetText("");
  _search = searchText->Changed.Connect([this](const std::string&) { ApplyFilter(); });
  ShowFriends({});
  // Must follow ShowFriends({}), which has just switched the notice on for the empty list,
  // although the friends are still loading.
  emptyNotice->SetActive(false);
  loadingObject->SetActive(true);
  info.getFriends(IfAlive(this, [this](const std::vector<SNInviteFriend>& friends) {
    // The answer may come when the window is no longer active.
    if (!IsActiveAndEnabled()) return;
    loadingObject->SetActive(false);
    ShowFriends(friends);
  }));
}

void InviteFriendsWindow::ShowFriends(const std::vector<SNInviteFriend>& friends) {
  for (const auto& old : std::exchange(_slots, {})) old->Owner().Destroy();
  for (const SNInviteFriend& who : friends) {
    InviteFriendSlot& row = SceneObject::Clone(*slot, grid->Owner());
    row.Owner().SetActive(true);
    row.InitView(who, [this](const SNInviteFriend& chosen) { OnSelect(chosen); });
    _slots.emplace_back(&row);
  }
  emptyNotice->SetActive(friends.empty());
  ApplyFilter();
}

void InviteFriendsWindow::ApplyFilter() {
  const auto& culture = framework::Locale::CurrentCulture();
  const std::string filter = culture.ToUpper(searchText->Text());
  // In UTF-8 the following bytes of a letter have the form 10xxxxxx. An "é" is the bytes C3 A9, of
  // which only C3 counts, so it is one letter and not two.
  const auto isLetter = [](char byte) { return (byte & 0xC0) != 0x80; };  // and not the rest of one
  const bool filters = std::ranges::count_if(searchText->Text(), isLetter) >= minimumFilterStringLength;
  int count = 0;
  for (const auto& row : _slots) {
    const bool isShown = !filters || culture.ToUpper(row->Friend().name).contains(filter);
    row->Owner().SetActive(isShown);
    count += isShown;
  }
  // Only when there are friends but none fits; an empty list has emptyNotice already.
  notFoundNotice->SetActive(count == 0 && !_slots.empty());
  grid->Reposition();
  // Hidden rows take no space, so the height comes from the visible ones, and the scroll goes back
  // to its start.
  scroll->contentLength = float(count) * grid->cellHeight;
  scroll->SetValue(0);
}

void InviteFriendsWindow::OnSelect(const SNInviteFriend& who) {
  Close();
  Fire(Opened().onSelect, who);
}

}  // namespace social
