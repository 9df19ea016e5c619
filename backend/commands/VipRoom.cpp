#include <algorithm>

#include "../Game.h"
#include "Jackpot.h"
#include "VipRoom.h"

namespace backend {

static const OnlyIn projects{Project::Velmora, Project::Cobbleton};

// The room of the VIP slots, which opens for good to players who once had enough coins. The player's
// record["vipRoom"] holds "isOpen", and how many "spins" were made elsewhere since the last invitation.

constexpr int64_t coinsToOpen = 500'000;

// Before the level of its first slot nobody sees it.
static bool IsInSight(const Call& call) {
  return std::ranges::any_of(call.game.slots, [level = call.player.Level()](const auto& entry) {
    return entry.second.vip && entry.second.level <= level;
  });
}

bool VipRoom::IsOpen(Call& call) {
  Json& record = call.player.record;
  if (call.player.Money() >= coinsToOpen && IsInSight(call)) record["vipRoom"]["isOpen"] = true;
  return std::as_const(record)["vipRoom"]["isOpen"].Truth();
}

static Json::Object DescribeRoom(Call& call, bool showWindow) {
  return {{"jackPot", Json::Array{Json::Object{{"amount", Jackpot::AmountIn(call)}}}},
          {"activeRoom", VipRoom::IsOpen(call)},
          {"moneyActive", coinsToOpen},
          {"showWindow", showWindow}};
}
static Json::Object Describe(Call& call) { return {{"config", DescribeRoom(call, false)}}; }

// Who can't pay the highest bet once more may buy coins, or lower it.
static void PlayInRoom(SpinOutcome& outcome) {
  const Player& player = outcome.call.player;
  const int64_t highestBet = outcome.slot.BetsAt(player.Level()).back() * int64_t(outcome.slot.lines.size());
  if (!Jackpot::PlayFor(outcome) && outcome.cost >= highestBet && player.Money() < highestBet)
    outcome.notifications.push_back(Json::Object{{"type", "vipSlotPayment"}, {"payment", "coins_2"}});
}

static void PlayElsewhere(SpinOutcome& outcome) {
  constexpr int64_t spinsToInvitation = 200;
  Player& player = outcome.call.player;
  Json& spins = player.record["vipRoom"]["spins"];
  spins += 1;
  if (spins.Integer() < spinsToInvitation) return;
  spins = 0;
  outcome.notifications.push_back(
      Json::Object{{"type", "vipSlotPlay"},
                   {"config", Json::Array{Json::Object{{"amount", Jackpot::AmountIn(outcome.call)}}}}});
}

static void Follow(SpinOutcome& outcome) {
  const bool wasOpen = std::as_const(outcome.call.player.record)["vipRoom"]["isOpen"].Truth();
  if (!VipRoom::IsOpen(outcome.call)) return;
  if (!wasOpen)
    outcome.notifications.push_back(
        Json::Object{{"type", "vipRoomOpen"}, {"config", DescribeRoom(outcome.call, true)}});
  else if (outcome.cost > 0 && outcome.slot.vip)
    PlayInRoom(outcome);
  else if (outcome.cost > 0)
    PlayElsewhere(outcome);
}

static const Commands commands{{"vipRoom.configuration", Describe}};
static const SpinListener listener(Follow);

}  // namespace backend
