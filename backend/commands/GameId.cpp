/*
 * Lets a player move to an account by typing a short code that its owner has asked for. The
 * owner's code lives for an hour in the owner's record; whoever types it in time gets that
 * account's id and token. The first such use leaves a reward waiting with the owner, who claims it
 * separately.
 */
#include "../Game.h"

namespace backend {

// Codes by which players take their account along. record["gameId"] is {"code", "until", "waiting",
// "rewarded"} of the player's own one, and {"wrong", "wrongSince"} of those they typed.

constexpr int levelOfOldPlayers =
    5;  // who have something to take along, and no need for an account elsewhere

static Json::Object DescribeStatus(Call& call) {
  const Json& gameId = call.player.record["gameId"];
  const bool isOld = call.player.Level() >= levelOfOldPlayers;
  Json::Array moments{"no_coins"};
  if (!gameId["offerAt"].IsNull()) moments.push_back(gameId["offerAt"]);  // as a tester wants it
  return {{"allowedToGet", true},
          {"allowedToUse", !isOld},
          {"allowedToEncouragement", isOld},
          {"availableReward", gameId["waiting"].Integer()},
          {"encourageAtEvents", moments}};
}

// Seven characters are drawn and the eighth is a check on them. Every second value is doubled, and
// one above 31 loses 31, which adds up its two digits in base 32: 20 becomes 40, then 9. For
// DEMA111 the sum is 12 + 26 + 19 + 18 = 75, the remainder 11, and 32 - 11 = 21 stands for P. The
// outer remainder turns 32 into 0, which would otherwise be past the end of the alphabet.
static std::string MakeCode(Random& random) {
  constexpr std::string_view alphabet = "123456789ABCDEFGHJKMNPQRSTUVWXYZ";
  std::string code;
  int sum = 0;
  for (int i = 1; i <= 7; ++i) {
    const int value = Draw(random, alphabet.size());
    code += alphabet[size_t(value)];
    const int count = i % 2 == 0 ? 2 * value : value;
    sum += count > 31 ? count - 31 : count;
  }
  return code + alphabet[size_t((32 - sum % 32) % 32)];
}

static Json::Object GetCode(Call& call) {
  constexpr int64_t reward = 5000;
  Json& gameId = call.player.record["gameId"];
  // Asking again within the hour gives the same code with less time left, so one already written
  // down stays valid.
  if (gameId["until"].Integer() <= call.now) {
    gameId["code"] = MakeCode(call.game.random);
    gameId["until"] = call.now + hour;
  }
  return {{"success", true},
          {"gameId", gameId["code"]},
          {"expiresIn", gameId["until"].Integer() - call.now},
          {"reward", gameId["rewarded"].Truth() ? 0 : reward},
          {"message", ""}};
}

// One code is always there, to try what it is like.
static std::optional<Player> FindOwner(Call& call, const std::string& code) {
  constexpr auto codeToTry = "DEMA111P";
  const auto hasCode = [&](const Json& record) {
    return record["gameId"]["code"].Text() == code && record["gameId"]["until"].Integer() > call.now;
  };
  auto owner = call.game.players.FindWhere(hasCode);
  // A record that still holds this code is used again; a new account is made only when there is
  // none. It is the caller who saves what is set here.
  if (owner || code != codeToTry) return owner;
  owner = call.game.players.MakeNew("", call.game.MakeSecret());
  owner->record["exp"] = ExperienceAt(30);
  owner->record["money"] = 1'000'000;
  owner->record["gameId"] = Json::Object{{"code", code}, {"until", call.now + 10'000 * hour}};
  return owner;
}

static Json::Object Refuse(const char* message) { return {{"success", false}, {"message", message}}; }

// Nobody finds a code by trying.
static Json::Object UseCode(Call& call) {
  constexpr int mostWrong = 5;
  constexpr int64_t reward = 5000;
  Json& typed = call.player.record["gameId"];
  if (call.now - typed["wrongSince"].Integer() > hour) typed["wrong"] = 0;
  // This comes before the search, so after five wrong codes even a right one is refused until more
  // than an hour has passed since the first of them.
  if (typed["wrong"].Integer() >= mostWrong) return Refuse("Too many wrong codes. Please try again later.");
  auto owner = FindOwner(call, call.arguments["gameId"].Text());
  if (!owner || owner->Uid() == call.player.Uid()) {
    if (typed["wrong"].Integer() == 0) typed["wrongSince"] = call.now;
    typed["wrong"] += 1;
    return Refuse("This code isn't valid.");
  }
  Json& used = owner->record["gameId"];
  // The mark belongs to the owner and not to the code, so later codes bring no second reward.
  if (!used["rewarded"].Truth()) used["waiting"] = reward;
  used["rewarded"] = true;
  call.game.players.Save(*owner);
  return {{"success", true}, {"userId", owner->Uid()}, {"token", owner->record["token"]}};
}

static Json::Object ClaimReward(Call& call) {
  Json& waiting = call.player.record["gameId"]["waiting"];
  const int64_t reward = waiting.Integer();
  call.player.Pay(reward);
  // A second claim finds 0 and still succeeds, paying nothing.
  waiting = 0;
  return {{"success", true}, {"reward", reward}};
}

static const Commands commands{{"gameId.status", DescribeStatus},
                               {"gameId.get", GetCode},
                               {"gameId.useId", UseCode},
                               {"gameId.claimReward", ClaimReward}};

}  // namespace backend
