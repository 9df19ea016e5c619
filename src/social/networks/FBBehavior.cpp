/*
 * Answers the questions of SnBaseNetwork with requests to Facebook's Graph API, turning the JSON
 * replies into the game's own records. Most replies carry a list under "data", which ItemsOf
 * unpacks; a reply that is no object counts as empty, so failures end as empty results.
 * GetUserCurrency queues its request in the executor itself, while the overrides here ask
 * directly.
 */
#include "FBBehavior.h"

#include "framework/log/Log.h"

namespace social {

using namespace engine;
using framework::Json;
using framework::JsonObject;

// The SDK is looked up during construction, so SetCurrent has to be called before for another one
// to be used.
FBBehavior::FBBehavior()
    : SnBaseNetwork(ISocialSdk::Current(app::SocialNetworkNames::FB), {.init = {},
                                                                       .login = {{"public_profile", "email"}},
                                                                       .friends = {{}},  // whatever they are
                                                                       .makePost = {}}) {}

static std::vector<JsonObject> ItemsOf(const Json& answer) {
  std::vector<JsonObject> items;
  if (answer.AsObject())
    for (const JsonObject& item : answer.AsObject().GetArray("data", {}).AsObjects()) items.push_back(item);
  return items;
}

// A log-in that the network has forgotten is dropped before the game sees it.
Task<> FBBehavior::CheckSession() {
  // Ask gives a null answer when the request fails, and that is taken as the sign of a forgotten
  // log-in.
  if ((co_await Ask("me")).IsNull()) co_await Sdk().LogOut();
}

Task<std::set<std::string>> FBBehavior::GetPermissions() {
  std::set<std::string> names;
  // The list also names permissions that the player has declined, so the status decides.
  for (const JsonObject& permission : ItemsOf(co_await Ask("me/permissions")))
    if (permission.GetString("status") == "granted") names.insert(permission.GetString("permission"));
  co_return names;
}

Task<std::optional<SNUserData>> FBBehavior::GetUserInfo() {
  const Json answer = co_await Ask(
      "me", {{"fields", "first_name,last_name,picture,gender,link,timezone,locale,email,birthday"}});
  const JsonObject user = answer.AsObject();
  // Both a failed request and an empty object mean that there is no user; otherwise a record with
  // an empty id would come out.
  if (!user || user.Count() == 0) co_return std::nullopt;
  const std::string id = user.GetString("id");
  co_return SNUserData{.id = id,
                       .firstName = user.GetString("first_name"),
                       .lastName = user.GetString("last_name"),
                       .male = user.GetString("gender", "male") == "male",
                       .email = user.GetString("email"),
                       .photoURL = Sdk().PictureOf(id),
                       .pageURL = user.GetString("link"),
                       .birthday = user.GetString("birthday"),
                       .timezone = user.GetString("timezone"),
                       .locale = user.GetString("locale")};
}

Task<std::vector<std::string>> FBBehavior::GetInstalledFriends() {
  // Asked twice: first for the total alone, then with that total as the limit, so that one page
  // can hold the whole list. With a total_count of 2 the second request has limit=2.
  const Json answer = co_await Ask("me/friends");
  const JsonObject summary = answer.AsObject() ? answer.AsObject().GetObject("summary") : nullptr;
  const int count = summary ? summary.GetInt("total_count") : 0;
  // Also the way out when the first request failed, since the count is 0 then.
  if (count < 1) co_return {};
  std::vector<std::string> ids;
  for (const JsonObject& friendOfPlayer :
       ItemsOf(co_await Ask("me/friends", {{"fields", "installed"}, {"limit", std::to_string(count)}})))
    if (friendOfPlayer.GetBoolean("installed")) ids.push_back(friendOfPlayer.GetString("id"));
  co_return ids;
}

// The place in the list where the next page begins; none behind the last one.
static std::string FindNextPage(const Json& answer) {
  const JsonObject paging = answer.AsObject() ? answer.AsObject().GetObject("paging") : nullptr;
  // The "next" entry decides, not the cursor: the last page has an "after" cursor as well, and
  // following it would ask for one page too many.
  const JsonObject cursors = paging && paging.Contains("next") ? paging.GetObject("cursors") : nullptr;
  return cursors ? cursors.GetString("after") : "";
}

Task<std::vector<SNFriendData>> FBBehavior::LoadFriendsData() {
  std::vector<SNFriendData> friends;
  // Kept across the rounds: the fields stay the same, and only "after" changes. The first request
  // goes without it.
  std::map<std::string, std::string> page{{"fields", "first_name,last_name,picture"}};
  do {
    const Json answer = co_await Ask("me/friends", page);
    for (const JsonObject& item : ItemsOf(answer)) {
      const std::string id = item.GetString("id");
      friends.push_back({id, item.GetString("first_name"), item.GetString("last_name"), Sdk().PictureOf(id)});
    }
    // A failed request gives an empty place too, so the loop ends with the friends read so far.
    page["after"] = FindNextPage(answer);
  } while (!page["after"].empty());
  co_return friends;
}

Task<FBUserCurrency> FBBehavior::GetUserCurrency() {
  // Waits for its turn behind other commands. If it is dropped or fails, the defaults come back:
  // USD, 100 small coins in one, and rates of 1.
  co_return (co_await Executor().Execute(LoadUserCurrency())).value_or(FBUserCurrency());
}
Task<FBUserCurrency> FBBehavior::LoadUserCurrency() {
  const Json answer = co_await Ask("me", {{"fields", "currency"}});
  const JsonObject currency = answer.AsObject() ? answer.AsObject().GetObject("currency") : nullptr;
  // Fields that the answer lacks keep their defaults.
  co_return currency ? currency.ToObject<FBUserCurrency>() : FBUserCurrency();
}

Task<std::vector<SNInviteFriend>> FBBehavior::GetFriendsToInvite(int) { co_return {}; }

Task<std::vector<std::string>> FBBehavior::Invite(SNInviteParams invitation) {
  co_return co_await Sdk().Invite(invitation);
}

Task<> FBBehavior::Remind(RemainderData reminder) {
  // Reminders go out through the same dialog as invitations, with the receivers already chosen;
  // whom the player really picked is not passed on.
  co_await Sdk().Invite({.postingMessage = reminder.message, .invitingFriends = reminder.receiverIds});
}

// Other games have theirs in the same list.
Task<> FBBehavior::DeleteRequests() {
  std::string ids;
  for (const JsonObject& request : ItemsOf(co_await Ask("me/apprequests"))) {
    const JsonObject application = request.GetObject("application");
    // A request that names no application is left alone, like those of other games.
    if (application && application.GetString("id") == Sdk().AppId())
      ids += (ids.empty() ? "" : ",") + request.GetString("id");
  }
  // The ids go into one request, such as ids=1,2, with an empty path because they take its place.
  // Without a match nothing is sent.
  if (!ids.empty()) co_await Sdk().Ask({.path = "", .parameters = {{"ids", ids}}, .isDelete = true});
}

}  // namespace social
