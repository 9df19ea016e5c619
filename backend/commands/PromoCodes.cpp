#include <algorithm>
#include <map>

#include "../Commands.h"
#include "../Rewards.h"

namespace backend {

// The player's record["promoCodes"] holds the codes that were "used", what they gave and wasn't claimed yet,
// "rewards", and whether the player was "isWelcomed" by a window that tells of codes.

namespace {

enum Refusal { UnknownCode = 2, UsedCode = 3 };

}  // namespace

// A reward is coins, or a booster by what it multiplies and for how many seconds.
static const std::map<std::string, Json::Array, std::less<>>& Codes() {
  const auto reward = [](const char* type, int64_t value) {
    return Json::Object{{"type", type}, {"value", value}};
  };
  static const std::map<std::string, Json::Array, std::less<>> codes{
      {"GIFT", {reward("coins", 5000), reward("2", 3600)}}};
  return codes;
}

// Who comes back after a day hears of the codes, once; but not when they are welcomed with a gift.
static bool IsToBeWelcomed(Call& call) {
  Json& codes = call.player.record["promoCodes"];
  const std::string& lastActivity = std::as_const(call.player.record)["lastActivityAt"].Text();
  if (codes["isWelcomed"].Truth() || !codes["used"].Members().empty() || lastActivity.empty()) return false;
  const Moment away = call.now - ReadMoment(lastActivity);
  const bool isBack = away >= day && away < longAbsence;
  if (isBack) codes["isWelcomed"] = true;
  return isBack;
}

static Json::Object Describe(Call& call) {
  const bool isToBeWelcomed = IsToBeWelcomed(call);
  const Json& rewards = std::as_const(call.player.record)["promoCodes"]["rewards"];
  return {{"config", Json::Object{{"showStartWindow", isToBeWelcomed}, {"rewards", rewards.Items()}}}};
}

static Json::Object Use(Call& call) {
  std::string code = call.arguments["code"].Text();
  std::ranges::transform(code, code.begin(), [](unsigned char letter) { return char(std::toupper(letter)); });
  const auto refuse = [](Refusal why) { return Json::Object{{"success", false}, {"errorCode", why}}; };
  const auto found = Codes().find(code);
  if (found == Codes().end()) return refuse(UnknownCode);
  Json& codes = call.player.record["promoCodes"];
  const bool isUsed = codes["used"][code].Truth();
  if (isUsed && codes["rewards"].Items().empty()) return refuse(UsedCode);
  codes["used"][code] = true;
  if (!isUsed)  // else the first answer was lost, and the rewards still wait
    for (const Json& reward : found->second) codes["rewards"].Add(reward);
  return {{"success", true}, {"errorCode", 0}, {"rewards", codes["rewards"]}};
}

// Who claims once more, because the first answer was lost, gets no more and no error.
static Json::Object Claim(Call& call) {
  Json& rewards = call.player.record["promoCodes"]["rewards"];
  for (const Json& reward : rewards.Items()) {
    if (reward["type"] == "coins")
      call.player.Pay(reward["value"].Integer());
    else
      StartBooster(call.game, call.player, std::stoi(reward["type"].Text()), reward["value"].Integer(),
                   call.now);
  }
  rewards = Json::Array();
  return {};
}

static const Commands commands{{"gift.config", Describe},
                               {"gift.useCode", Use},
                               {"gift.claimReward", Claim},
                               {"gift.track", [](Call&) { return Json::Object(); }}};

}  // namespace backend
