#include <algorithm>

#include "../People.h"

namespace backend {

// Friends who play are worth coins, each day anew. The record's "friends" holds "claimedAt", "wokenAt" and
// "invited": whom the player has brought into the game, and who plays from then on.

constexpr int64_t awayDaysToCount = 30;  // from then on somebody has stopped playing

namespace {

struct Step {
  int friends;
  int64_t reward;
};

static const std::vector<Step> steps{{1, 1000}, {3, 5000}, {5, 12000}};

// Those of the network in which the player is logged in.
struct FriendsOfPlayer {
  int active = 0;
  Json::Array inactive;

  int64_t Reward() const {
    int64_t reward = 0;
    for (const Step& step : steps)
      if (active >= step.friends) reward = step.reward;
    return reward;
  }
};

}  // namespace

static FriendsOfPlayer CountFriends(const Call& call) {
  FriendsOfPlayer friends;
  const auto& invited = call.player.record["friends"]["invited"].Items();
  for (const Json& social : call.player.record["socials"].Items()) {
    const std::string& network = social["network"].Text();
    const Json& id = People::IdOf(call.player, network);
    if (!social["isLoggedIn"].Truth() || id.IsNull()) continue;
    for (const Json& friendId : People::Get(call.game, network, id.Text())["friends"].Items()) {
      const Json& person = People::Get(call.game, network, friendId.Text());
      const bool hasPlayed = person["plays"].Truth() || !person["account"].IsNull();
      if (hasPlayed && person["awayDays"].Integer() >= awayDaysToCount)
        friends.inactive.push_back(friendId);
      else if (hasPlayed || std::ranges::count(invited, friendId) > 0)
        ++friends.active;
    }
  }
  return friends;
}

// A clock that was set back makes nobody wait for longer than a day.
static Moment SecondsUntil(Call& call, std::string_view what) {
  Json& last = call.player.record["friends"][what];
  if (last.Integer() > call.now) last = call.now;
  return last.IsNull() ? 0 : std::max<Moment>(last.Integer() + day - call.now, 0);
}

static Json::Object Describe(Call& call) {
  const FriendsOfPlayer friends = CountFriends(call);
  Json::Array rewards;
  for (const Step& step : steps)
    rewards.push_back(Json::Object{{"friends", step.friends}, {"reward", step.reward}});
  return {{"rewards", rewards},
          {"activeFriends", friends.active},
          {"inactiveFriends", friends.inactive},
          {"reward", friends.Reward()},
          {"timeToReward", SecondsUntil(call, "claimedAt")},
          {"timeToWakeUp", SecondsUntil(call, "wokenAt")},
          {"wakeUpMessage", "Your slots miss you. Come back!"},
          {"linkFB", ""}};
}

static Json::Object ClaimReward(Call& call) {
  const int64_t reward = CountFriends(call).Reward();
  if (reward == 0 || SecondsUntil(call, "claimedAt") > 0) throw CommandError(WrongRequest, "No reward yet");
  call.player.Pay(reward);
  call.player.record["friends"]["claimedAt"] = call.now;
  return {{"reward", reward}};
}

static Json::Object WakeUp(Call& call) {
  call.player.record["friends"]["wokenAt"] = call.now;
  return {};
}

static Json::Object Update(Call&) { return {}; }  // this server knows the network's friends by itself

static const Commands commands{{"friends.configuration", Describe},
                               {"friends.claimReward", ClaimReward},
                               {"friends.wakeUp", WakeUp},
                               {"friends.update", Update}};

// The network tells that somebody has followed an invitation, which here they do at once.
static Page TakeInvitation(Visit& visit) {
  constexpr size_t mostInvited = 1000;
  const Json invitation = Json::Parse(visit.body);
  const std::string &network = invitation["network"].Text(), &from = invitation["from"].Text();
  auto player = People::FindPlayerOf(visit.game, network, from, visit.now);
  if (!player) throw CommandError(WrongRequest, "Nobody plays as this person");
  Json& invited = player->record["friends"]["invited"];
  for (const Json& id : invitation["to"].Items())
    if (!id.Text().empty() && std::ranges::count(invited.Items(), id) == 0 &&
        invited.Items().size() < mostInvited)
      invited.Add(id.Text());
  visit.game.players.Save(*player);
  return {.body = "{}", .type = "application/json"};
}

static const Paths paths{{"POST", "/phone/invite", TakeInvitation}};

}  // namespace backend
