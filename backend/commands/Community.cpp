#include "../Commands.h"

namespace backend {

// The record's "joined" tells that the player has been paid for joining the game's community. "crossPromo" is
// another game that they are invited to try, as the client shows it: "image", "message", "reward", "link".

constexpr int64_t coinsForJoining = 5000;

static Json::Object DescribeCommunity(Call& call) {
  const bool isJoined = call.player.record["joined"].Truth();
  return {{"reward", isJoined ? 0 : coinsForJoining}, {"levelShowIcon", 2}, {"forceShowLevel", 5}};
}

static Json::Object Join(Call& call) {
  if (!call.player.record["joined"].Truth()) call.player.Pay(coinsForJoining);
  call.player.record["joined"] = true;
  return {};
}

static Json::Object DescribePromo(Call& call) {
  const Json& promo = call.player.record["crossPromo"];
  return promo.IsNull() ? Json::Object() : Json::Object{{"promo", promo}, {"showWindow", true}};
}

// Following its link pays, and ends the invitation.
static Json::Object TrackPromo(Call& call) {
  if (call.arguments["action"] == "link") {
    call.player.Pay(call.player.record["crossPromo"]["reward"].Integer());
    call.player.record.Remove("crossPromo");
  }
  return {};
}

static const Commands commands{{"community.configuration", DescribeCommunity},
                               {"community.join", Join},
                               {"crossPromo.configuration", DescribePromo},
                               {"crossPromo.track", TrackPromo}};

}  // namespace backend
