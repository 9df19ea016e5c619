#include <algorithm>
#include <utility>

#include "../Events.h"
#include "../Rewards.h"

namespace backend {

static const OnlyIn projects{Project::Velmora, Project::Cobbleton};

namespace {

// A tenth of the coins of each pack of the bank comes back. Each purchase gives a stamp, and the player
// collects when the card is full or its time is over. The event's state holds the card's "stamps" and "money"
// and whether the client has explained it ("isExplained"). What can be collected waits in record["cashback"],
// also when the event is over.

constexpr int64_t fullCard = 4, share = 10;

Json::Object Begin(const Playing&) { return {{"stamps", 0}, {"money", 0}, {"isExplained", false}}; }

Json::Object Describe(const Playing&, const Json& state) {
  return {{"money", state["money"]},
          {"stamps", state["stamps"]},
          {"canCollect", false},
          {"showTutor", !state["isExplained"].Truth()}};
}

// Several cards can wait for a player who was away.
void LetCollect(const Playing& who, Json& card) {
  if (card["stamps"].Integer() < 1) return;
  const Json before = std::as_const(who.player.record)["cashback"];
  who.player.record["cashback"] =
      Json::Object{{"stamps", std::max(card["stamps"].Integer(), before["stamps"].Integer())},
                   {"money", card["money"].Integer() + before["money"].Integer()}};
  card["stamps"] = card["money"] = 0;
}

const TimedEvent event{"cashback", Begin, Describe, "endIn", LetCollect};

Json::Object Reply(Call& call) {
  const Json* const state = event.Find(call);
  const Json waiting = std::as_const(call.player.record)["cashback"];
  if (waiting.IsNull()) return event.Reply(call);
  return {{"config", Json::Object{{"money", waiting["money"]},
                                  {"stamps", waiting["stamps"]},
                                  {"canCollect", true},
                                  {"showTutor", false},
                                  {"endIn", state ? (*state)["endAt"].Integer() - call.now : 0}}}};
}

void AddCashback(Json& card, const Playing& who, const Product&, bool isPaid) {
  if (event.IsInBank(who, isPaid)) card["hasCashBack"] = true;
}

void GiveStamp(Purchase& purchase) {
  if (!purchase.card["hasCashBack"].Truth()) return;
  Json* const state = event.Find(purchase);
  Json card = state ? *state : Json(Begin(purchase));
  card["stamps"] += 1;
  card["money"] += purchase.card["coins"].Integer() / share;
  if (!state || card["stamps"].Integer() >= fullCard) LetCollect(purchase, card);
  if (state) *state = card;
}

// Who asks again because the answer got lost is told that nothing waits any more; they have the coins.
Json::Object Claim(Call& call) {
  event.Find(call);
  const Json waiting = std::as_const(call.player.record)["cashback"];
  if (waiting.IsNull()) throw CommandError(WrongRequest, "There is nothing to collect");
  call.player.record.Remove("cashback");
  Grant(call.player, Json::Object{{"coins", waiting["money"]}}, call.now);
  return Reply(call);
}

Json::Object FinishTutorial(Call& call) {
  if (Json* const state = event.Find(call)) (*state)["isExplained"] = true;
  return Reply(call);
}

// For testers: the card's time is over so many seconds from now.
Json::Object ChangeEnd(Call& call) {
  const Moment seconds = std::clamp<Moment>(call.arguments["debugSeconds"].Integer(), 0, 30 * day);
  event.Require(call)["endAt"] = call.now + seconds;
  return Reply(call);
}

const BankItems inBank(AddCashback);
const PurchaseListener listener(GiveStamp);
const Commands commands{
    {"cashBack.config", Reply}, {"cashBack.claimMoney", Claim}, {"cashBack.tutor", FinishTutorial}};
const Commands forTesters{{{"cashBack.debug", ChangeEnd}}, Commands::Needs::Tester};

}  // namespace

}  // namespace backend
