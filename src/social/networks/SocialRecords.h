#pragma once

#include <string>
#include <vector>

namespace social {

// The player, as their network knows them. Any text may be empty.
struct SNUserData {
  std::string id, firstName, lastName;
  bool male = false;
  std::string email, photoURL, pageURL, birthday, timezone, locale;

  bool IsInvalid() const { return firstName.empty(); }
};

// A friend who plays.
struct SNFriendData {
  std::string id, firstName, lastName, photoURL;
  bool operator==(const SNFriendData&) const = default;
};

// A friend who could be invited.
struct SNInviteFriend {
  std::string inviteToken;  // by which the network knows whom to invite
  std::string name, photoUrl;
  bool operator==(const SNInviteFriend&) const = default;
};

struct SNInviteParams {
  std::string postingTitle = {}, postingMessage = {};
  std::vector<std::string> invitingFriends = {};  // none: the network lets the player choose
  std::vector<std::string> excludeFriends = {};
};

struct SNPostData {
  std::string userID;  // on whose wall; empty is the player's own
  std::string caption, description, link, linkCaption, picture;
};

// Calls friends back who haven't played for long.
struct RemainderData {
  std::vector<std::string> receiverIds;
  std::string message;
};

}  // namespace social
