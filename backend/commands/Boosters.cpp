#include "../Events.h"
#include "../Game.h"

namespace backend {

static const OnlyIn projects{Project::Velmora};

namespace {

// Boosters that were given as rewards wait until the player starts them (backend/Rewards.h). While the
// record's "mustStartBooster" is set, the client's window leaves no other choice.

std::string NameOf(int multiplier) { return "x" + std::to_string(multiplier); }

template <int multiplier>
Json::Object Describe(Call& call) {
  TimedEvent::SettleAll(call);  // an event may just have brought one
  const Json& record = call.player.record;
  const int64_t seconds = record["waitingBoosters"][NameOf(multiplier)].Integer();
  if (seconds < 1) return {};
  return {{"seconds", seconds}, {"showWindow", false}, {"isForced", record["mustStartBooster"].Truth()}};
}

// Whoever asks again after a lost answer has nothing left to start.
template <int multiplier>
Json::Object Claim(Call& call) {
  Json& waiting = call.player.record["waitingBoosters"];
  const int64_t seconds = waiting[NameOf(multiplier)].Integer();
  if (seconds > 0) call.player.Boost(multiplier, seconds, call.now);
  waiting.Remove(NameOf(multiplier));
  return call.game.ProfileOf(call.player);
}

const Commands commands{{"x2Exp.configuration", Describe<2>}, {"x2Exp.claim", Claim<2>},
                        {"x3Exp.configuration", Describe<3>}, {"x3Exp.claim", Claim<3>},
                        {"x4Exp.configuration", Describe<4>}, {"x4Exp.claim", Claim<4>},
                        {"x5Exp.configuration", Describe<5>}, {"x5Exp.claim", Claim<5>},
                        {"x8Exp.configuration", Describe<8>}, {"x8Exp.claim", Claim<8>}};

}  // namespace

}  // namespace backend
