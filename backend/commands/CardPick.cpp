#include "CardPick.h"

#include <algorithm>
#include <utility>

#include "../Events.h"
#include "../Game.h"
#include "../Rewards.h"
#include "Reminders.h"

namespace backend {

namespace card_pick {

int64_t GamesOf(const Player& player) { return player.record["pickGames"].Integer(); }
void AddGame(Player& player) { player.Add("pickGames", 1); }

}  // namespace card_pick

namespace {

// A ladder of levels, each with a row of cards: one ends the game, each of the others leads on and adds its
// reward to those of the game. The event's state holds the "level", counted from 1, with its "cards"; the
// "rewards" so far; which card was the "end", counted from 1, once it was picked, and whether the game is
// "lost" until the player buys a continuation; whether the game "isFree", and when the next free one is there
// ("freeAt").
constexpr int levelCount = 15, goldenEvery = 5;
constexpr size_t cardsInRow = 4;
constexpr Moment betweenFreeGames = 1200;
constexpr const char* continuation = "picks_continue";

bool IsGolden(int64_t level) { return level % goldenEvery == 0; }

// Three rewards and the end. Later levels pay more, and golden ones twice as much.
Json::Array Deal(Random& random, int64_t level, int64_t scale) {
  const int64_t coins = 8 * scale * level * level * (IsGolden(level) ? 2 : 1);
  const Json booster =
      Json::Object{{"type", 2 + (level - 1) / goldenEvery}, {"duration", IsGolden(level) ? 600 : 300}};
  Json::Array cards{Json::Object{{"coins", coins}}, Json::Object{{"coins", coins * 8 / 5}},
                    Json::Object{{"booster", booster}}, Json::Object{{"end", true}}};
  static_assert(cardsInRow == 4);
  std::ranges::shuffle(cards, random);
  return cards;
}

void BeginGame(const Playing& who, Json& state) {
  state["level"] = 1;
  state["cards"] = Deal(who.game.random, 1, ScaleOf(who, state));
  state["rewards"] = Json::Array();
  state["end"] = 0;
  state["lost"] = false;
  state["isFree"] = Json();
}

Json::Object Begin(const Playing& who) {
  Json state = Json::Object{{"freeAt", 0}};
  BeginGame(who, state);
  return state.Members();
}

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Array goldenLevels;
  for (int level = 1; level <= levelCount; ++level)
    if (IsGolden(level)) goldenLevels.push_back(level);
  return {{"eventName", "Classic"},
          {"timeToStart", std::max<Moment>(state["freeAt"].Integer() - who.now, 0)},
          {"levelCount", levelCount},
          {"level", state["level"]},
          {"goldenLevels", goldenLevels},
          {"continueProductId", continuation},
          {"endRewardPosition", state["end"]},
          {"needPurchase", state["lost"]},
          {"timeBetweenTries", betweenFreeGames},
          {"additionalGames", card_pick::GamesOf(who.player)},
          {"rewards", state["rewards"]}};
}

bool IsPlaying(const Json& state) { return !state["isFree"].IsNull(); }

// Who has lost gets nothing.
void EndGame(const Playing& who, Json& state) {
  if (!state["lost"].Truth())
    for (const Json& reward : std::as_const(state)["rewards"].Items()) Grant(who.player, reward, who.now);
  if (state["isFree"].Truth())
    state["freeAt"] = who.now + betweenFreeGames;
  else if (IsPlaying(state))
    who.player.Add("pickGames", -1);
  BeginGame(who, state);
}

// A lost one may have been paid for, and goes on then.
void EndGameInTime(const Playing& who, Json& state) {
  if (!state["lost"].Truth() && !std::as_const(state)["rewards"].Items().empty()) EndGame(who, state);
}

const TimedEvent cardPick{"cardPick", Begin, Describe, "endIn", EndGameInTime};

// Nobody loses a game before it has brought anything: the end lies behind another card then.
Json::Array TurnFirstCard(const Json& state, size_t choice) {
  Json::Array cards = state["cards"].Items();
  const bool hasNothing = state["level"] == 1 && state["rewards"].Items().empty();
  if (hasNothing && std::as_const(cards[choice])["end"].Truth())
    std::swap(cards[choice], cards[(choice + 1) % cards.size()]);
  return cards;
}

// One entry for all coins, and one for the boosters of each type.
void AddReward(Json& rewards, const Json& reward) {
  Json::Array sum = rewards.Items();
  const Json& booster = reward["booster"];
  const auto isAlike = [&](const Json& other) { return other["booster"]["type"] == booster["type"]; };
  const auto found = std::ranges::find_if(sum, isAlike);
  if (found == sum.end()) {
    sum.push_back(reward);
  } else if (booster.IsNull()) {
    (*found)["coins"] += reward["coins"].Integer();
  } else {
    Json& duration = (*found)["booster"]["duration"];
    duration += booster["duration"].Integer();
  }
  rewards = sum;
}

Json::Object Reply(Call& call) {
  if (Json* const state = cardPick.Find(call)) SecondsUntil((*state)["freeAt"], call.now, betweenFreeGames);
  return cardPick.Reply(call);
}

Json::Object Choose(Call& call) {
  Json& state = cardPick.Require(call);
  const int64_t choice = call.arguments["id"].Integer(), end = state["end"].Integer();
  const bool hasFreeGame = state["freeAt"].Integer() <= call.now;
  const bool hasGame = IsPlaying(state) || hasFreeGame || card_pick::GamesOf(call.player) > 0;
  if (choice < 1 || choice > int64_t(cardsInRow) || choice == end || state["lost"].Truth() || !hasGame)
    throw CommandError(WrongRequest, "This card can't be picked");
  if (!IsPlaying(state)) state["isFree"] = hasFreeGame;

  const Json::Array cards = TurnFirstCard(state, size_t(choice) - 1);
  const Json reward = cards[size_t(choice) - 1];
  Json::Array couldBe;
  for (int64_t card = 1; card <= int64_t(cardsInRow); ++card)
    if (card != choice && card != end) couldBe.push_back(cards[size_t(card) - 1]);

  const int64_t level = state["level"].Integer();
  Json wonRewards;
  if (reward["end"].Truth()) {
    state["end"] = choice;
    state["lost"] = true;
  } else {
    AddReward(state["rewards"], reward);
    state["end"] = 0;
    if (level < levelCount) {
      state["level"] = level + 1;
      state["cards"] = Deal(call.game.random, level + 1, ScaleOf(call, state));
    } else {
      wonRewards = state["rewards"];
      EndGame(call, state);
    }
  }
  Json reply = Reply(call);
  reply["config"]["choiceResult"] = Json::Object{{"reward", reward}, {"couldBe", couldBe}};
  if (!wonRewards.IsNull()) reply["config"]["rewards"] = wonRewards;
  return reply.Members();
}

// Whoever asks again after a lost answer has no game by then.
Json::Object Claim(Call& call) {
  Json& state = cardPick.Require(call);
  if (IsPlaying(state)) EndGame(call, state);
  return Reply(call);
}

// What is paid after the player has given up is a new game. Where the event has ended meanwhile, the lost
// game's rewards are what was paid for.
Json::Object Continue(Purchase& purchase) {
  Json* const state = cardPick.Find(purchase);
  Json* const last = cardPick.FindLast(purchase);
  if (state && (*state)["lost"].Truth()) {
    (*state)["lost"] = false;
  } else if (last && (*last)["lost"].Truth()) {
    (*last)["lost"] = false;
    EndGame(purchase, *last);
  } else {
    card_pick::AddGame(purchase.player);
  }
  return {};
}

const Products products{{.id = continuation,
                         .price = 0.99,
                         .card = {{"coins", 40'000}, {"show_window", true}},
                         .give = Continue}};
const Commands commands{{"eventPrizeTime.config", Reply},
                        {"eventPrizeTime.chooseItem", Choose},
                        {"eventPrizeTime.claimReward", Claim}};
const Reminders reminders{
    {"mini_game_event_endingsoon_reminder",
     {"The bakery closes soon (alarm_clock)", "Open the last tins before the cat wakes up."},
     {"Пекарня скоро закроется (alarm_clock)", "Откройте последние банки, пока спит кот."}},
    {"mini_game_event_everyday_reminder",
     {"Fresh from the oven (wrapped_present)", "A new row of tins waits for you. One of them purrs."},
     {"Прямо из печи (wrapped_present)", "Вас ждёт новый ряд банок. Одна из них мурлычет."}}};

}  // namespace

}  // namespace backend
