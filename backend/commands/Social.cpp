/*
 * Binds accounts of social networks to players, and plays the part of the networks themselves
 * under /phone. The client fetches a token from /phone/login and sends it with social.status or
 * social.login; both check it before they look for the account's owner. The binding stands in
 * record["social"], one account for each network, beside the list in record["socials"], so Login
 * has to change both. Logout marks only the list, and the account stays bound to the player.
 */
#include <algorithm>

#include "../People.h"

namespace backend {

// Who comes by a social network. The player's profile lists the networks that they have been in, as
// record["socials"].

constexpr int64_t rewardForLogin = 5000;

static std::string NetworkOf(const Call& call) { return call.arguments["social_net"].Text(); }

// Nothing: the player has never been there.
static void SetLoggedIn(Player& player, const std::string& network, std::optional<bool> isLoggedIn) {
  // The list is built anew without the network, so that it ends up with one entry for it at most.
  // An entry that changes moves to the end.
  Json::Array socials;
  for (const Json& social : player.record["socials"].Items())
    if (social["network"].Text() != network) socials.push_back(social);
  if (isLoggedIn) socials.push_back(Json::Object{{"network", network}, {"isLoggedIn", *isLoggedIn}});
  player.record["socials"] = socials;
}

// The reply carries the owner's token, so this may only follow a CheckToken that has passed, as in
// GetStatus.
static Json::Object DescribeOwner(Call& call, const Player& owner) {
  Json::Object profile = call.game.ProfileOf(owner);
  profile["token"] = owner.record["token"];
  return {{"status", "bound_to_other_user"}, {"info", profile}};
}

// The id is that of the account the player already has, not of the one they ask about.
static Json::Object DescribeOther(const Call& call, const std::string& network, const Json& id) {
  const Json& person = People::Get(call.game, network, id.Text());
  return {{"status", "has_other_social_account"},
          {"info", Json::Object{{"network", network},
                                {"socialID", id},
                                {"firstName", person["first"]},
                                {"lastName", person["last"]},
                                {"avatar", ""}}}};
}

static Json::Object GetStatus(Call& call) {
  const std::string network = NetworkOf(call), id = call.arguments["social_id"].Text();
  People::CheckToken(call.game, network, id, call.arguments["social_token"].Text());
  const auto owner = People::FindPlayerOf(call.game, network, id, call.now);
  if (owner && owner->Uid() == call.player.Uid()) return {{"status", "exists"}};
  // This goes before the player's own other account: with vk/11 bound, asking about somebody's
  // vk/12 gives "bound_to_other_user", and about a free vk/12 "has_other_social_account".
  if (owner) return DescribeOwner(call, *owner);
  if (const Json& other = People::IdOf(call.player, network); !other.IsNull())
    return DescribeOther(call, network, other);
  return {{"status", "new"}};
}

// By each network once, with whichever account. record["rewardedLogins"] has those that brought coins:
// "vk/11".
static bool HasComeBy(const Player& player, const std::string& network) {
  // The slash keeps a network apart from another whose name only begins alike.
  const auto isOfIt = [&](const auto& login) { return login.first.starts_with(network + "/"); };
  return std::ranges::any_of(player.record["rewardedLogins"].Members(), isOfIt);
}

// The account moves here from whoever had it. It brings coins once.
static Json::Object Login(Call& call) {
  const std::string network = NetworkOf(call), id = call.arguments["social_id"].Text();
  People::CheckToken(call.game, network, id, call.arguments["social_token"].Text());
  Json account = Json::Object{{"id", id}, {"rewarded", false}};
  if (auto owner = People::FindPlayerOf(call.game, network, id, call.now)) {
    // The "rewarded" mark comes along, so that an account which has paid one player does not pay
    // the next.
    account = owner->record["social"][network];
    if (owner->Uid() != call.player.Uid()) {
      // Without this, two players would hold the same account.
      owner->record["social"].Remove(network);
      SetLoggedIn(*owner, network, {});
      call.game.players.Save(*owner);
    }
  }
  // Both must be new to the reward. Once A was paid for vk/11, B gets 0 for vk/11 and A gets 0 for
  // vk/12, which can still pay B.
  const bool isFirst = !account["rewarded"].Truth() && !HasComeBy(call.player, network);
  const int64_t reward = isFirst ? rewardForLogin : 0;
  if (isFirst) account["rewarded"] = call.player.record["rewardedLogins"][network + "/" + id] = true;
  call.player.record["social"][network] = account;
  SetLoggedIn(call.player, network, true);
  call.player.Pay(reward);
  return {{"reward", reward}};
}

static Json::Object Logout(Call& call) {
  const std::string network = NetworkOf(call);
  // A guest has no account to leave, and must not get an entry in the list by trying.
  if (!People::IdOf(call.player, network).IsNull()) SetLoggedIn(call.player, network, false);
  return {};
}

// Once a day at most.
static Json::Object Remind(Call& call) {
  Json& last = call.player.record["socialReminder"];
  // Counted from the last reminder that was due, not from midnight. Asking too early does not put
  // the next one off.
  const bool isDue = call.now - last.Integer() >= day;
  if (isDue) last = call.now;
  return {{"reminder", isDue}, {"showWindow", true}};
}

static const Commands commands{{"social.status", GetStatus},
                               {"social.login", Login},
                               {"social.logout", Logout},
                               {"social.reminder", Remind}};

// --- The networks themselves, which are no part of the game

static Page Write(Json json) { return {.body = json.Write(), .type = "application/json; charset=utf-8"}; }

static Page ListPeople(Visit& visit) { return Write(visit.game.people[visit.Parameter("network")]); }

static Page LogIn(Visit& visit) {
  const Json asked = Json::Parse(visit.body);
  const std::string& network = asked["network"].Text();
  const std::string& id = People::Get(visit.game, network, asked["person"].Text())["id"].Text();
  const std::string key = network + "/" + id;
  // Made at the first login only; later ones get the same token again.
  if (!visit.game.tokens.All().contains(key)) visit.game.tokens.Save(key, visit.game.MakeSecret());
  return Write(Json::Object{{"token", visit.game.tokens.All().find(key)->second}});
}

static const Paths paths{{"GET", "/phone/people", ListPeople}, {"POST", "/phone/login", LogIn}};

}  // namespace backend
