/*
 * Sells three fortunes per period for tokens, and pays coins for them. FindPeriod is the way to
 * the player's current period and replaces one that has ended, so no timer is needed: the change
 * happens when a command next looks. TellFortune takes the count of told fortunes as the index of
 * the next one, and DescribeStatus uses the same count to show which were received. Tokens come in
 * through FindTokens and go out through TellFortune, both by way of AddTokens.
 */
#include <algorithm>
#include <iterator>
#include <string>
#include <utility>

#include "../Game.h"
#include "Park.h"
#include "Reminders.h"

namespace backend::park {

static const OnlyIn projects{Project::Duskwater};

// Madam Bubble, a goldfish in a ticket booth, tells fortunes for the tokens that quests bring. In each period
// she has three, one after the other, and each brings more coins than the last.
//
// record["park"]["tokens"] counts the player's tokens by their kinds. "fortunes" is the period: its number,
// its end, and how many were "told" in it.

namespace {

constexpr Moment period = 3 * day;

struct Kind {
  // Also the key under which the player's tokens are counted, so a changed id would leave those
  // tokens behind.
  int id;
  const char* code;  // of its picture
};
constexpr Kind kinds[] = {{1, "sun"}, {2, "moon"}, {3, "wave"}};

struct Price {
  int kind, count;
};
struct Fortune {
  int64_t coins;  // by the player's scale
  // A kind should stand here once at most, as TellFortune compares each price on its own with all
  // the tokens held.
  std::vector<Price> cost;
  std::vector<Text> words;  // one for each period, by turns
};
// They are told in this order, and a place in the list is the fortune's level. All three together
// cost 4 suns, 5 moons and 5 waves.
const std::vector<Fortune> fortunes{
    {60,
     {{1, 1}, {2, 1}},
     {{"Three bubbles rise, one has a coin in it. That one is yours.",
       "Всплывают три пузырька, в одном — монета. Он ваш."},
      {"I see a mill wheel. It has missed you.", "Вижу мельничное колесо. Оно по вам скучало."},
      {"Somebody will wave to you from a boat. Wave back!",
       "Кто-то помашет вам с лодки. Помашите в ответ!"}}},
    {150,
     {{2, 2}, {3, 2}},
     {{"The water rises, and your purse with it.", "Вода поднимается, а с ней и ваш кошелёк."},
      {"What you look for lies under the other thing.", "То, что вы ищете, лежит под другой вещью."},
      {"A key will turn. Or was it a fish? No, a key.", "Повернётся ключ. Или рыбка? Нет, ключ."}}},
    {360,
     {{1, 3}, {2, 2}, {3, 3}},
     {{"All lamps along the canal will burn for you tonight.", "Сегодня все фонари у канала горят для вас."},
      {"I see gold. A great deal of gold. Mind your step!",
       "Вижу золото. Очень много золота. Не споткнитесь!"},
      {"Luck has asked me for your address. I gave it away.",
       "Удача спросила у меня ваш адрес. Я не удержалась."}}}};

std::string KeyOf(int kind) { return std::to_string(kind); }

int64_t TokensOf(const Player& player, int kind) {
  return player.record["park"]["tokens"][KeyOf(kind)].Integer();
}
void AddTokens(Player& player, int kind, int64_t count) {
  Json& held = player.record["park"]["tokens"][KeyOf(kind)];
  // Stops at zero: taking 5 from a player who has 2 leaves 0, not -3.
  held = std::max<int64_t>(0, held.Integer() + count);
}

// A fortune's number tells its words, too.
int IdOf(size_t level, size_t words) { return int(words * fortunes.size() + level + 1); }

Json::Array DescribeCost(const Fortune& fortune) {
  Json::Array cost;
  for (const Price& price : fortune.cost)
    cost.push_back(Json::Object{{"id", price.kind}, {"count", price.count}});
  return cost;
}

// Returns the entry in the record itself, so callers can change "told" and "endAt" through it.
Json& FindPeriod(Call& call) {
  Json& now = call.player.record["park"]["fortunes"];
  // The new period counts from this call and not from the old end, so a player who was away for
  // weeks gets three full days. However many periods have passed, the number goes up by one, and
  // no words are skipped.
  if (SecondsUntil(now["endAt"], call.now, period) == 0)
    now = Json::Object{{"number", now["number"].Integer() + 1}, {"endAt", call.now + period}, {"told", 0}};
  return now;
}

Json::Object DescribeStatus(Call& call) {
  const Json& now = FindPeriod(call);
  Json::Array tokens, predictions;
  for (const Kind& kind : kinds)
    tokens.push_back(Json::Object{{"id", kind.id}, {"count", TokensOf(call.player, kind.id)}});
  for (size_t level = 0; level < fortunes.size(); ++level) {
    // All levels change their words together: in period 4 this is 4 % 3 = 1, the second text of
    // each, with the ids 4, 5 and 6.
    const size_t words = size_t(now["number"].Integer()) % fortunes[level].words.size();
    // With two told, levels 0 and 1 are received and level 2 is still to come.
    predictions.push_back(
        Json::Object{{"id", IdOf(level, words)}, {"received", int64_t(level) < now["told"].Integer()}});
  }
  return {{"user_tokens", std::move(tokens)},
          {"predictions", std::move(predictions)},
          {"bonus", fortunes.back().coins * ToldScale(call.player, "fortunes")},
          {"ttl", now["endAt"].Integer() - call.now}};
}

// Lists the cards for all words and not just this period's, so that an id from the status can be
// looked up here in later periods, too.
Json::Object DescribeAll(Call& call) {
  // Taken before the status is described, which looks the told scale up under the same name.
  const int64_t scale = TellScale(call.player, "fortunes");
  Json::Array tokens, predictions;
  for (const Kind& kind : kinds) tokens.push_back(Json::Object{{"id", kind.id}, {"code", kind.code}});
  for (size_t level = 0; level < fortunes.size(); ++level)
    for (size_t words = 0; words < fortunes[level].words.size(); ++words)
      predictions.push_back(Json::Object{{"id", IdOf(level, words)},
                                         {"level", int64_t(level) + 1},
                                         {"reward", fortunes[level].coins * scale},
                                         {"text_on_card", fortunes[level].words[words].For(call.player)},
                                         {"cost", DescribeCost(fortunes[level])}});
  return {{"tokens", std::move(tokens)},
          {"predictions", std::move(predictions)},
          {"status", DescribeStatus(call)}};
}

// Tells the next fortune, or changes no tokens and pays nothing when all three are told or a token
// is missing. Both cases are answered with "success" false and not with an error.
Json::Object TellFortune(Call& call) {
  Player& player = call.player;
  Json& now = FindPeriod(call);
  const size_t level = size_t(now["told"].Integer());
  if (level >= fortunes.size()) return {{"success", false}};
  const Fortune& fortune = fortunes[level];
  const auto canPay = [&](const Price& price) { return TokensOf(player, price.kind) >= price.count; };
  // All prices are checked before the first is taken. Otherwise a player with a sun but no moon
  // would lose the sun and get nothing for it.
  if (!std::ranges::all_of(fortune.cost, canPay)) return {{"success", false}};
  for (const Price& price : fortune.cost) AddTokens(player, price.kind, -price.count);
  now["told"] += 1;
  // The last fortune brings 360 coins at scale 1, and 720 at scale 2.
  player.Pay(fortune.coins * ToldScale(player, "fortunes"));
  return {{"success", true}, {"status", DescribeStatus(call)}};
}

Json::Object ChangeTokens(Call& call) {
  constexpr int64_t all = -1, most = 1'000;  // at once
  // A token of -1 changes all kinds, and an unknown number none. The amount is limited to 1'000
  // either way for each call.
  for (const Kind& kind : kinds)
    if (const int64_t wanted = call.arguments["token"].Integer(); wanted == kind.id || wanted == all)
      AddTokens(call.player, kind.id, std::clamp(call.arguments["amount"].Integer(), -most, most));
  return DescribeStatus(call);
}

Json::Object ChangeEnd(Call& call) {
  // At least one second is left, since with none DescribeStatus would begin a new period at once
  // and undo the change.
  const Moment left = std::clamp<Moment>(call.arguments["seconds"].Integer(), 1, period);
  FindPeriod(call)["endAt"] = call.now + left;
  return DescribeStatus(call);
}

const Commands commands{{"y_slots.zoltan.tokens", DescribeAll},
                        {"y_slots.zoltan.status", DescribeStatus},
                        {"y_slots.zoltan.tell_a_fortune", TellFortune}};
const Commands forTesters{
    {{"y_slots.debug.changeTokens", ChangeTokens}, {"y_slots.debug.changePredictions", ChangeEnd}},
    Commands::Needs::Tester};
const Reminders reminders{
    {"fortune_teller_8",
     {"Madam Bubble sees you (sparkle)", "She still has a fortune for you today. Have you got the tokens?"},
     {"Мадам Бульк вас видит (sparkle)", "У неё ещё есть для вас предсказание. Жетоны при вас?"}},
    {"fortune_teller_4",
     {"The last fortune is the best (sparkle)",
      "{bonus:N0} {@bonus:coin,coins} wait in Madam Bubble's booth."},
     {"Последнее предсказание — лучшее (sparkle)",
      "{bonus:N0} {@bonus:монета,монеты,монет} ждут в будке мадам Бульк."}}};

}  // namespace

// Draws each token on its own, so kinds may repeat: two moons and a sun come back as 2, 2, 1 in
// the order drawn. They are already the player's when this returns, so the list is for showing and
// not for adding. A count of zero gives an empty list.
Json::Array FindTokens(Call& call, int count) {
  Json::Array found;
  for (int i = 0; i < count; ++i) {
    const int kind = DrawFrom(call.game.random, kinds).id;
    AddTokens(call.player, kind, 1);
    found.push_back(kind);
  }
  return found;
}

}  // namespace backend::park
