/*
 * Turns the commands of SnBaseNetwork into VK API methods and their JSON replies into the game's
 * records. Requests go through Ask, which gives null after an error, and the readers here turn
 * that null into 0, nothing or an empty list. The commands themselves don't use the executor, as
 * their callers in the base class do; the group calls are public, so they queue their own work.
 */
#include "VKNetwork.h"

#include <algorithm>

namespace social {

using namespace engine;
using framework::Json;
using framework::JsonObject;

// Filled at run time, so a VKNetwork mustn't be built by a static initialiser of another source
// file, which might run earlier.
static const std::vector<std::string> scopes{"FRIENDS", "EMAIL", "WALL"};

VKNetwork::VKNetwork()
    : SnBaseNetwork(ISocialSdk::Current(app::SocialNetworkNames::VK),
                    {.init = scopes, .login = scopes, .friends = {{"FRIENDS"}}, .makePost = {{"WALL"}}}) {}

// Many answers are a plain number.
static int64_t ToNumber(const Json& answer) { return answer.AsInteger().value_or(0); }

// What doesn't work for lack of a permission, or because the player has cancelled it.
bool VKNetwork::IsEverydayError(int code) const { return code == -101 || code == -102 || code == 15; }

Task<std::set<std::string>> VKNetwork::GetPermissions() {
  const Json answer = co_await Ask("account.getAppPermissions", {{"user_id", UserId()}});
  std::set<std::string> names;
  // The answer is a sum of bits: 9 is 8 + 1 and gives WALL and FRIENDS. A failed request counts as
  // 0 and gives an empty set, upon which Permit asks the player.
  for (const auto& permission : NamedValues(VKPermission()))
    if (ToNumber(answer) & int(permission.value)) names.emplace(permission.name);
  co_return names;
}

Task<std::optional<SNUserData>> VKNetwork::GetUserInfo() {
  constexpr int64_t male = 2;
  const Json answer = co_await Ask("users.get", {{"fields", "bdate,sex,photo_100"}});
  // A failed request gives null, which is no array, and leaves the session alone. Only an empty
  // array, a real answer without a user, leads to the log-out below.
  if (!answer.AsArray()) co_return std::nullopt;
  if (answer.AsArray().Count() == 0) {  // whoever it was, the network doesn't know them any more
    // Goes straight to the SDK. Logout() would queue another command and wait for it while this
    // one is still running.
    co_await Sdk().LogOut();
    co_return std::nullopt;
  }
  const JsonObject user = answer.AsArray().GetObject(0);
  // The email comes from the token, since the reply isn't asked for it. Any sex other than 2
  // leaves male false.
  co_return SNUserData{.id = user.GetString("id"),
                       .firstName = user.GetString("first_name"),
                       .lastName = user.GetString("last_name"),
                       .male = user.GetInt("sex") == male,
                       .email = Sdk().CurrentToken().value_or(ISocialSdk::Token()).email,
                       .photoURL = user.GetString("photo_100"),
                       .pageURL = {},
                       .birthday = user.GetString("bdate"),
                       .timezone = {},
                       .locale = {}};
}

Task<std::vector<std::string>> VKNetwork::GetInstalledFriends() {
  // Without "extended" the items are read as bare ids, not as the objects that FriendsList asks
  // for.
  const Json answer = co_await Ask("apps.getFriendsList", {{"type", "request"}, {"count", "101"}});
  std::vector<std::string> ids;
  if (answer.AsObject())
    for (const Json& id : answer.AsObject().GetArray("items", {})) ids.push_back(id.ToText());
  co_return ids;
}

constexpr int mostFriends = 500;

static std::map<std::string, std::string> FriendsList(const char* type, int count) {
  return {{"extended", "1"}, {"fields", "photo_100"}, {"type", type}, {"count", std::to_string(count)}};
}
// Takes a plain function pointer, so the lambdas passed in can't capture anything. Callers name
// Friend themselves because it can't be deduced from a lambda.
template <class Friend>
static std::vector<Friend> ReadFriends(const Json& answer, Friend (*read)(const JsonObject&)) {
  // After a failed request the list is empty, just as for a player without friends.
  if (!answer.AsObject()) return {};
  return answer.AsObject().GetArray("items", {}).ParseAsArray(read);
}

Task<std::vector<SNFriendData>> VKNetwork::LoadFriendsData() {
  const Json answer = co_await Ask("apps.getFriendsList", FriendsList("request", mostFriends));
  co_return ReadFriends<SNFriendData>(answer, [](const JsonObject& item) {
    return SNFriendData{.id = item.GetString("id"),
                        .firstName = item.GetString("first_name"),
                        .lastName = item.GetString("last_name"),
                        .photoURL = item.GetString("photo_100")};
  });
}

Task<std::vector<SNInviteFriend>> VKNetwork::GetFriendsToInvite(int limit) {
  // A limit of 20 asks for 20 friends; 0 or less asks for mostFriends, 500.
  const Json answer =
      co_await Ask("apps.getFriendsList", FriendsList("invite", limit > 0 ? limit : mostFriends));
  co_return ReadFriends<SNInviteFriend>(answer, [](const JsonObject& item) {
    return SNInviteFriend{.inviteToken = item.GetString("id"),
                          .name = item.GetString("first_name") + " " + item.GetString("last_name"),
                          .photoUrl = item.GetString("photo_100")};
  });
}

Task<bool> VKNetwork::IsTrue(std::string path, std::map<std::string, std::string> parameters) {
  // Only exactly 1 is a yes. An error is read as 0 and so as a no.
  co_return ToNumber(co_await Ask(path, parameters)) == 1;
}
Task<bool> VKNetwork::JoinGroup(std::string groupID) {
  co_return (co_await Executor().Execute(IsTrue("groups.join", {{"group_id", groupID}}))).value_or(false);
}
Task<bool> VKNetwork::IsGroupMember(std::string groupID) {
  // Built before the command is queued, so the question is about whoever is logged in at the time
  // of the call.
  const std::map<std::string, std::string> who{{"group_id", groupID}, {"user_id", UserId()}};
  co_return (co_await Executor().Execute(IsTrue("groups.isMember", who))).value_or(false);
}

Task<bool> VKNetwork::SendRequest(std::string receiver, std::string text, bool isInvite) {
  // The key tells the kind of request and its sender: for player 11 it is "invite_from_11" or
  // "vk_reminder_from_11".
  const std::string key = isInvite ? "invite_from_" : "vk_reminder_from_";
  const Json answer = co_await Ask("apps.sendRequest", {{"user_id", receiver},
                                                        {"text", text},
                                                        {"type", isInvite ? "invite" : "request"},
                                                        {"name", isInvite ? "invite" : "reminder"},
                                                        {"key", key + UserId()}});
  // Any number but 0 means that it was sent, unlike in IsTrue, where it has to be 1.
  co_return ToNumber(answer) != 0;
}

Task<std::vector<std::string>> VKNetwork::Invite(SNInviteParams invitation) {
  std::vector<std::string> invited;
  // Friends are asked one after another. One whose request fails is left out of the result, and
  // the rest still get theirs.
  for (const std::string& id : invitation.invitingFriends)
    if (co_await SendRequest(id, invitation.postingMessage, true)) invited.push_back(id);
  co_return invited;
}

Task<> VKNetwork::Remind(RemainderData reminder) {
  for (const std::string& id : reminder.receiverIds) co_await SendRequest(id, reminder.message, false);
}

Task<> VKNetwork::DeleteRequests() { co_await Ask("apps.deleteAppRequests"); }

}  // namespace social
