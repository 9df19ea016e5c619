#include "Quests.h"

#include <algorithm>
#include <optional>
#include <set>
#include <utility>

#include "Game.h"
#include "Rewards.h"
#include "commands/QuestBooster.h"
#include "commands/Reminders.h"
#include "slots/Feature.h"
#include "slots/SlotPass.h"

namespace backend {

namespace {

// What the reels showed at one of their stops, or what a pick in a bonus game won, as a quest sees it. One
// press of the spin button may bring several stops.
struct Sight {
  Json& quest;
  const SpinOutcome& outcome;
  const Stop& stop;  // an empty one for a pick
  bool isFirst = false, isLast = false;
  int64_t boost = 1;  // by which a booster multiplies what is gained

  Json& State() const { return quest["state"]; }
  int64_t Given(std::string_view key) const { return std::as_const(quest)["state"][key].Integer(); }
  bool IsPaidSpin() const { return isFirst && !outcome.isPick && !outcome.round.free; }
  int64_t TotalBet() const {  // some themes let the player pay for more than their lines
    return std::max(outcome.cost, outcome.bet * int64_t(outcome.slot.lines.size()));
  }

  int64_t GameCoins() const {
    if (outcome.isPick) return std::max<int64_t>(0, outcome.reward);
    return isLast ? outcome.round.BonusReward() : 0;
  }
  int64_t Coins() const { return stop.reward * outcome.bet + GameCoins(); }
  bool IsWin() const { return isFirst && outcome.IsWin(); }
  int64_t CountIcons() const {  // respins show some of them again
    return isFirst ? int64_t(FindIcon(stop, int(Given("figure"))).size()) : 0;
  }
};

int64_t CountSpin(Sight& sight) { return sight.IsPaidSpin(); }
int64_t CountSpinOnMaxBet(Sight& sight) {
  return sight.IsPaidSpin() && sight.outcome.bet >= std::as_const(sight.quest)["highestBet"].Integer();
}
int64_t CountBet(Sight& sight) { return sight.isFirst ? sight.outcome.cost : 0; }
int64_t CountCoins(Sight& sight) { return sight.Coins(); }
int64_t CountGameCoins(Sight& sight) { return sight.GameCoins(); }
int64_t CountFreeCoins(Sight& sight) { return sight.outcome.round.free ? sight.Coins() : 0; }
int64_t CountWinAtBet(Sight& sight) { return sight.IsWin() && sight.TotalBet() >= sight.Given("betsCount"); }
int64_t CountIcons(Sight& sight) { return sight.CountIcons(); }
int64_t CountManyIcons(Sight& sight) {
  return sight.isFirst && sight.CountIcons() >= sight.Given("iconsCount");
}
int64_t CountFiveOfAKind(Sight& sight) {
  return std::ranges::any_of(sight.stop.lines, [](const Stop::Line& line) { return line.matches >= 5; });
}

// Begins anew after a spin without the icon.
int64_t CountIconsInSequence(Sight& sight) {
  if (!sight.isFirst || sight.outcome.isPick) return 0;
  return sight.CountIcons() > 0 ? 1 : -sight.quest["progress"].Integer();
}

// What the last spin has won so far, with the picks of its bonus game, and what the one before it.
void AddCoins(Sight& sight, int64_t times = 1) {
  Json& state = sight.State();
  if (sight.isFirst && !sight.outcome.isPick)
    state["lastCoins"] = std::exchange(state["coins"], Json(0)).Integer();
  state["coins"] += sight.Coins() * times;
}
int64_t CountRichSpin(Sight& sight) {
  const int64_t need = sight.Given("coinsCount");
  AddCoins(sight);
  const int64_t coins = sight.Given("coins");
  return coins >= need && coins - sight.Coins() < need;
}
// A spin that wins less takes progress away. So the coins are boosted, and not what is gained.
int64_t CountCoinsOfTwoSpins(Sight& sight) {
  AddCoins(sight, std::exchange(sight.boost, 1));
  return sight.Given("lastCoins") + sight.Given("coins") - sight.quest["progress"].Integer();
}

std::vector<Cell> ChainedCells(const Json& quest) {
  Json::Array positions;
  for (const Json& chain : quest["state"]["chains"].Items())
    if (chain["count"].Integer() > 0) positions.push_back(chain["position"]);
  return ReadCells(positions);
}

// Each winning line takes one layer off the cells that it has matched, but no more than one a cell.
int64_t BreakChains(Sight& sight) {
  const auto won = WinningCells(sight.outcome.slot, sight.stop);
  Json::Array chains = sight.State()["chains"].Items();
  int64_t broken = 0;
  for (Json& chain : chains) {
    const auto cells = ReadCells(Json::Array{chain["position"]});
    if (chain["count"].Integer() < 1 || cells.empty() || !std::ranges::count(won, cells.front())) continue;
    chain["count"] -= 1;
    ++broken;
  }
  sight.State()["chains"] = chains;
  return broken;
}

int64_t HitPortals(Sight& sight) {
  const auto won = WinningCells(sight.outcome.slot, sight.stop);
  return std::ranges::count_if(sight.State()["portals"].Items(), [&](const Json& portal) {
    const auto cells = ReadCells(Json::Array{portal["position"]});
    return !cells.empty() && std::ranges::count(won, cells.front()) > 0;
  });
}

struct Kind {
  std::string_view type;
  int64_t (*count)(Sight& sight);  // by how much the progress grows
  const char *english, *russian;   // the client fills the numbers in
};
constexpr Kind kinds[] = {
    {"make_n_spins", CountSpin, "Make {objective_count:N0} {@objective_count:spin,spins}.",
     "Сделайте {objective_count:N0} {@objective_count:вращение,вращения,вращений}."},
    {"make_n_spins_for_free", CountSpin,
     "Make {objective_count:N0} {@objective_count:spin,spins}. They are on us!",
     "Сделайте {objective_count:N0} {@objective_count:вращение,вращения,вращений} за наш счёт!"},
    {"make_n_spins_on_max_bet", CountSpinOnMaxBet,
     "Make {objective_count:N0} {@objective_count:spin,spins} at the highest bet.",
     "Сделайте {objective_count:N0} {@objective_count:вращение,вращения,вращений} на высшей ставке."},
    {"make_n_bets", CountBet, "Bet {objective_count:N0} coins in all.",
     "Поставьте всего {objective_count:N0} {@objective_count:монету,монеты,монет}."},
    {"win_n_coins", CountCoins, "Win {objective_count:N0} coins.",
     "Выиграйте {objective_count:N0} {@objective_count:монету,монеты,монет}."},
    {"win_n_coins_in_bonus_game", CountGameCoins, "Win {objective_count:N0} coins in bonus games.",
     "Выиграйте {objective_count:N0} {@objective_count:монету,монеты,монет} в бонусных играх."},
    {"win_n_coins_in_freespins", CountFreeCoins, "Win {objective_count:N0} coins in free spins.",
     "Выиграйте {objective_count:N0} {@objective_count:монету,монеты,монет} во фриспинах."},
    {"win_n_coins_for_m_spins", CountCoins,
     "Win {objective_count:N0} coins in {spins_limit} {@spins_limit:spin,spins}.",
     "Выиграйте {objective_count:N0} {@objective_count:монету,монеты,монет} за {spins_limit} "
     "{@spins_limit:вращение,вращения,вращений}."},
    {"win_n_coins_for_2_spins", CountCoinsOfTwoSpins, "Win {objective_count:N0} coins in two spins in a row.",
     "Выиграйте {objective_count:N0} {@objective_count:монету,монеты,монет} за два вращения подряд."},
    {"win_n_coins_for_spin", CountRichSpin,
     "Win {coinsCount:N0} coins in one spin, {objective_count:N0} {@objective_count:time,times}.",
     "Выиграйте {coinsCount:N0} {@coinsCount:монету,монеты,монет} за вращение "
     "{objective_count:N0} {@objective_count:раз,раза,раз}."},
    {"get_win_in_n_bets_m_times", CountWinAtBet,
     "Win {objective_count:N0} {@objective_count:time,times} at a bet of {bets_count:N0} or more.",
     "Выиграйте {objective_count:N0} {@objective_count:раз,раза,раз} при ставке от {bets_count:N0}."},
    {"get_win_in_n_bets_m_times_for_c_spins", CountWinAtBet,
     "Win {objective_count:N0} {@objective_count:time,times} at a bet of {bets_count:N0} or more "
     "in {spins_limit} {@spins_limit:spin,spins}.",
     "Выиграйте {objective_count:N0} {@objective_count:раз,раза,раз} при ставке от {bets_count:N0} "
     "за {spins_limit} {@spins_limit:вращение,вращения,вращений}."},
    {"get_icon_n_times", CountIcons, "Collect {objective_count:N0} of these symbols.",
     "Соберите {objective_count:N0} {@objective_count:такой символ,таких символа,таких символов}."},
    {"get_icon_n_times_for_m_spins", CountIcons,
     "Collect {objective_count:N0} of these symbols in {spins_limit} {@spins_limit:spin,spins}.",
     "Соберите {objective_count:N0} {@objective_count:такой символ,таких символа,таких символов} "
     "за {spins_limit} {@spins_limit:вращение,вращения,вращений}."},
    {"get_icon_n_times_in_sequence", CountIconsInSequence,
     "See this symbol in {objective_count:N0} {@objective_count:spin,spins} in a row.",
     "Поймайте этот символ в {objective_count:N0} {@objective_count:вращении,вращениях,вращениях} подряд."},
    {"get_icon_n_times_m_quantity", CountManyIcons,
     "Get {icons_count} of these symbols at once, {objective_count:N0} {@objective_count:time,times}.",
     "Поймайте {icons_count} {@icons_count:такой символ,таких символа,таких символов} сразу "
     "{objective_count:N0} {@objective_count:раз,раза,раз}."},
    {"get_5_of_a_kind_n_times", CountFiveOfAKind,
     "Win with 5 of a kind {objective_count:N0} {@objective_count:time,times}.",
     "Соберите пять одинаковых в линию {objective_count:N0} {@objective_count:раз,раза,раз}."},
    {"get_into_portals_n_times", HitPortals,
     "Win through the bubbles {objective_count:N0} {@objective_count:time,times}.",
     "Проведите выигрыш через пузыри {objective_count:N0} {@objective_count:раз,раза,раз}."},
    {"break_n_chains", BreakChains,
     "Break {objective_count:N0} {@objective_count:chain,chains} by winning on them.",
     "Разбейте выигрышами {objective_count:N0} {@objective_count:цепь,цепи,цепей}."},
    // Nobody gives it any more, since chains break at any bet. Players may still have one.
    {"break_n_chains_for_m_bets", BreakChains,
     "Break {objective_count:N0} {@objective_count:chain,chains}: each takes its own win.",
     "Разбейте {objective_count:N0} {@objective_count:цепь,цепи,цепей}: каждой нужен свой выигрыш."},
};

const Kind& KindOf(std::string_view type) {
  const auto kind = std::ranges::find(kinds, type, &Kind::type);
  if (kind == std::end(kinds)) throw std::invalid_argument("No such quest: " + std::string(type));
  return *kind;
}

// --- Who gives them

struct Giver {
  QuestGiver::Find find;
  QuestGiver::OnEnd onFinished, onOutOfSpins;
  PlanAnew plan;
};
Added<Giver>& Givers() {
  static Added<Giver> givers;
  return givers;
}

struct Given {
  std::optional<Giver> giver;
  Json* quest = nullptr;  // none for a slot that is played for itself
};
Given FindQuest(Call& call) {
  const int64_t id = call.arguments["quest_id"].Integer();
  if (id != 0)
    for (const Giver& giver : Givers().In(call.game.project))
      if (Json* const quest = giver.find(call, id); quest && (*quest)["slot"] == call.arguments["slot"])
        return {giver, quest};
  return {};
}

// --- Their progress

bool HasLimit(const Json& quest) { return quest["state"]["spinsLimit"].Integer() > 0; }

// The spins that the last one has won belong to it, as does what the player is still to choose.
bool IsSpinOver(const Call& call, const Json& quest) {
  const Json& state = call.player.record["slots"][quest["slot"].Text()];
  const auto isOptional = [](const auto& offer) { return offer.first == "risk"; };
  return state["freeSpinsLeft"].Integer() < 1 && state["bonusGame"].IsNull() &&
         std::ranges::all_of(state["offers"].Members(), isOptional);
}

// The quest remembers for the answer what came of each stop.
void Count(Json& quest, const SpinOutcome& outcome) {
  const int64_t boost = quest_map::BoostFor(outcome, quest);
  const Kind& kind = KindOf(quest["type"].Text());
  const int64_t goal = quest["goal"].Integer();
  const Slot::Spin& spin = outcome.round.spin;
  const Stop none;
  Json::Array progresses, gains;
  for (size_t i = 0; i < std::max<size_t>(spin.size(), 1); ++i) {
    Sight sight{quest, outcome, spin.empty() ? none : spin[i], i == 0, i + 1 >= spin.size(), boost};
    const int64_t before = quest["progress"].Integer(), gain = before < goal ? kind.count(sight) : 0;
    quest["progress"] = std::clamp<int64_t>(before + gain * sight.boost, 0, goal);
    progresses.push_back(quest["progress"]);
    gains.push_back(gain);
  }
  quest["finished"] = quest["progress"].Integer() >= goal;
  quest["steps"] = Json::Object{{"progresses", progresses}, {"gains", gains}};
}

}  // namespace

void CountForQuest(SpinOutcome& outcome) {
  const auto [giver, quest] = FindQuest(outcome.call);
  if (!quest || (*quest)["finished"].Truth()) return;
  Json& state = (*quest)["state"];
  const bool isPaid = !outcome.isPick && !outcome.round.free;
  const bool isTooLate = isPaid && IsOutOfSpins(*quest);
  if (HasLimit(*quest) && isPaid) state["spinsLeft"] = std::max<int64_t>(0, state["spinsLeft"].Integer() - 1);
  if (!isTooLate) Count(*quest, outcome);
  (*quest)["steps"]["state"] = std::as_const(*quest)["state"];  // as this spin has left it
  if ((*quest)["finished"].Truth()) {
    Grant(outcome.call.player, (*quest)["reward"], outcome.call.now);
    giver->onFinished(outcome, *quest);
  } else if (IsOutOfSpins(*quest) && IsSpinOver(outcome.call, *quest)) {
    giver->onOutOfSpins(outcome, *quest);
  }
}

// Wherever a game has quests, it calls back those who have nearly done one.
static const Reminders reminders{{"quest_almost_complete",
                                  {"You're nearly there (rocket)", "Your quest wants just a little more."},
                                  {"Осталось совсем чуть-чуть (rocket)", "Ваше задание почти выполнено."}}};

namespace {

// What a spin or a pick has changed, for the answer to it.
Json::Object DescribeProgress(const Json& quest) {
  Json::Array progresses = quest["steps"]["progresses"].Items();
  if (progresses.empty()) progresses.push_back(quest["progress"]);
  return {{"goal", quest["goal"]},
          {"progress", progresses},
          {"finished", quest["finished"]},
          {"reward", quest["reward"]},
          {"state", quest["steps"]["state"].IsNull() ? quest["state"] : quest["steps"]["state"]}};
}

Json TellPortalHits(const Json& quest, const Json& spins) {
  Json::Array told = spins.Items();
  const auto& gains = quest["steps"]["gains"].Items();
  for (size_t i = 0; i < std::min(told.size(), gains.size()); ++i)
    if (gains[i].Integer() > 0) told[i]["extra"]["animationPortals"] = true;
  return told;
}

// --- Their plans

// A bet that the player's coins pay for a hundred times. Whoever has chosen a lower one keeps it.
int64_t FindBet(const Player& player, const Slot& slot) {
  const int64_t highest =
      player.record["slots"][slot.name]["chosenBet"].Integer(slot.betLevels.rbegin()->first);
  const auto bets = slot.BetsAt(player.Level());
  int64_t found = bets.front();
  for (const int bet : bets)
    if (bet <= highest && bet * int64_t(slot.lines.size()) * 100 <= player.Money()) found = bet;
  return found;
}

// Chains lie on as many cells as the goal, from the middle outwards; one more layer where there are too few.
Json::Array ChainsFor(int64_t goal) {
  constexpr std::pair<int, int> cells[] = {{0, 1}, {1, 1}, {2, 1}, {0, 0}, {1, 2}};
  Json::Array chains;
  for (int64_t i = 0; i < std::min<int64_t>(goal, std::ssize(cells)); ++i)
    chains.push_back(Json::Object{{"position", Json::Array{cells[i].first, cells[i].second}},
                                  {"count", (goal - i - 1) / std::ssize(cells) + 1}});
  return chains;
}

constexpr int countedIcon = 5;

Json::Object StateFor(const QuestPlan& plan, int64_t totalBet) {
  const std::string_view type = plan.type;
  Json::Object state;
  if (plan.spins > 0) state["spinsLimit"] = plan.spins;
  if (type.starts_with("get_icon")) state["figure"] = countedIcon;
  if (type.ends_with("m_quantity")) state["iconsCount"] = plan.amount;
  if (type.starts_with("get_win")) state["betsCount"] = totalBet;
  if (type == "win_n_coins_for_spin") state["coinsCount"] = plan.amount * totalBet;
  if (type.starts_with("break_n_chains")) state["chains"] = ChainsFor(plan.goal);
  if (type == "get_into_portals_n_times")
    for (const auto& [reel, row] : {std::pair(0, 0), std::pair(1, 1), std::pair(2, 2)})
      state["portals"].Add(Json::Object{{"position", Json::Array{reel, row}}});
  return state;
}

// The first slot's icons are those of the game, and each other slot has its own.
std::string PictureOfIcon(const Slot& slot) {
  const std::string name = "slot/icons/" + std::to_string(countedIcon);
  return slot.name == "Starter" ? name : slot.theme + ":" + name;
}

}  // namespace

Json MakeQuest(int id, const Slot& slot, const QuestPlan& plan, const Player& player) {
  const bool isAtHighestBet = plan.type == "make_n_spins_on_max_bet";
  const int64_t bet = isAtHighestBet ? slot.BetsAt(player.Level()).back() : FindBet(player, slot);
  const int64_t totalBet = bet * int64_t(slot.lines.size());
  const int64_t goal = plan.goal * (plan.unit == QuestPlan::Bets ? totalBet : 1);
  Json quest = MakeQuest(id, slot, plan.type, goal, StateFor(plan, totalBet));
  quest["recommendedBet"] = bet;
  if (plan.type.starts_with("get_icon")) quest["icon"] = PictureOfIcon(slot);
  return quest;
}

void Ease(Json& quest, const Json& planned) {
  const bool isLowerBet =
      planned["recommendedBet"].Integer() < std::as_const(quest)["recommendedBet"].Integer();
  const bool isSame = planned["type"] == quest["type"] && planned["slot"] == quest["slot"];
  if (!isLowerBet || !isSame || quest["finished"].Truth()) return;
  quest["progress"] = quest["progress"].Integer() * planned["goal"].Integer() / quest["goal"].Integer();
  for (const char* const number : {"goal", "recommendedBet"}) quest[number] = planned[number];
  for (const char* const number : {"betsCount", "coinsCount"})
    if (const Json& coins = planned["state"][number]; !coins.IsNull()) quest["state"][number] = coins;
}

Json::Object MakeQuest(int id, const Slot& slot, std::string_view type, int64_t goal, Json::Object state) {
  if (const auto limit = state.find("spinsLimit"); limit != state.end()) state["spinsLeft"] = limit->second;
  return {{"id", id},
          {"slot", slot.name},
          {"type", KindOf(type).type},
          {"goal", std::max<int64_t>(1, goal)},
          {"progress", 0},
          {"finished", false},
          {"reward", Json::Object()},
          {"recommendedBet", 0},
          {"icon", ""},
          {"state", std::move(state)}};
}

Json::Object DescribeQuest(const Player& player, const Json& quest) {
  const Kind& kind = KindOf(quest["type"].Text());
  Json::Object description = quest.Members();
  for (const char* const ours : {"steps", "boughtSpins", "paidSpins", "run", "highestBet"})
    description.erase(ours);
  description["description"] = player.IsRussian() ? kind.russian : kind.english;
  // The pictures of the other kinds show a clock of their own.
  description["is_marker_limit"] = HasLimit(quest) && !quest["icon"].Text().empty() ? 1 : 0;
  return description;
}

void BeginAnew(Json& quest) {
  quest["progress"] = 0;
  quest["finished"] = false;
  quest.Remove("boughtSpins");
  if (HasLimit(quest)) quest["state"]["spinsLeft"] = std::as_const(quest)["state"]["spinsLimit"];
}

bool AddSpins(Json& quest, int64_t count) {
  if (!HasLimit(quest)) return false;
  quest["state"]["spinsLeft"] += count;
  quest["boughtSpins"] += count;
  return true;
}

// The others are played first. With the quest they have done their work.
int64_t TakeBoughtSpins(Json& quest) {
  const int64_t bought = std::exchange(quest["boughtSpins"], Json()).Integer();
  if (bought == 0 || quest["finished"].Truth()) return 0;
  Json& left = quest["state"]["spinsLeft"];
  const int64_t taken = std::min(bought, left.Integer());
  left -= taken;
  return taken;
}

bool IsOutOfSpins(const Json& quest) {
  return HasLimit(quest) && !quest["finished"].Truth() && quest["state"]["spinsLeft"].Integer() < 1;
}

QuestGiver::QuestGiver(Find find, OnEnd onFinished, OnEnd onOutOfSpins, PlanAnew plan,
                       std::source_location where) {
  Givers().Add({find, onFinished, onOutOfSpins, plan}, where);
}

static bool PaysForSpins(const Json& quest) {
  return quest["type"] == "make_n_spins_for_free" && !quest["finished"].Truth();
}

// The player's coins last for few spins at its bet.
static bool IsTooDear(const Call& call, const Json& quest) {
  constexpr int64_t fewSpins = 25;
  const auto lines = int64_t(call.game.GetSlot(quest["slot"].Text()).lines.size());
  const int64_t bet = quest["recommendedBet"].Integer() * lines;
  return !PaysForSpins(quest) && bet * fewSpins > call.player.Money();
}

void EaseIfTooDear(Call& call, Json& quest, PlanAnew plan) {
  if (IsTooDear(call, quest)) Ease(quest, plan(call, quest));
}

// Those that count each win by itself, or have few spins for all coins. Others only take longer.
static bool CountsNextToNothingBelowItsBet(const Json& quest) {
  const std::string& type = quest["type"].Text();
  return type.starts_with("get_win_in_n_bets") || type.starts_with("win_n_coins_for_");
}

void KeepQuestWithinReach(Call& call) {
  const auto [giver, quest] = FindQuest(call);
  if (quest && giver->plan && CountsNextToNothingBelowItsBet(*quest) &&
      call.arguments["bet"].Integer() < (*quest)["recommendedBet"].Integer())
    EaseIfTooDear(call, *quest, giver->plan);
}

bool IsSpinPaidByQuest(Call& call) {
  const Json* const quest = FindQuest(call).quest;
  return quest && PaysForSpins(*quest) && (*quest)["recommendedBet"] == call.arguments["bet"];
}

static bool CountsOnlyAtItsBet(const Json& quest) {
  const std::string& type = quest["type"].Text();
  return type == "make_n_spins_on_max_bet" || type.starts_with("get_win_in_n_bets");
}

// What some quests count comes once in 170 spins, and they would cost whatever the player has. So every
// twentieth spin is sure to bring it.
Wish WishForQuest(Call& call, const Slot& slot) {
  using enum Wish::Result;
  constexpr int64_t seldom = 20;
  Json* const quest = FindQuest(call).quest;
  if (!quest || (*quest)["finished"].Truth()) return {};
  (*quest)["paidSpins"] += 1;
  if (std::as_const(*quest)["paidSpins"].Integer() % seldom != 0) return {};
  const std::string& type = (*quest)["type"].Text();
  if (type == "win_n_coins_in_freespins" && !slot.freeSpins.empty()) return {.result = Free};
  if (type == "win_n_coins_in_bonus_game" && slot.bonusIcons > 0) return {.result = Choice};
  if (type == "get_5_of_a_kind_n_times" && slot.strips.size() >= 5) return {.matches = 5};
  if (type.starts_with("break_n_chains")) return {.cells = ChainedCells(*quest)};
  return {};
}

// For a quest the client knows no other bets than these: also those that a duel or a jackpot allows.
static Json::Array BetsInQuest(Call& call) {
  const Slot& slot = call.game.GetSlot(call.arguments["slot"].Text());
  Json::Array bets;
  for (const auto& [bet, level] : slot.betLevels)
    if (SlotPass::IsBet(call, slot, bet)) bets.push_back(bet);
  return bets;
}

Json::Object AddQuest(Call& call, Json::Object reply) {
  Json* const quest = FindQuest(call).quest;
  if (!quest) return reply;
  if (reply.contains("configuration")) {
    // Whoever comes back without having bought more spins begins the quest anew. The game also asks in the
    // middle of a visit, when an answer was lost.
    if (call.arguments["initialRequest"].Truth() && IsOutOfSpins(*quest) && IsSpinOver(call, *quest))
      BeginAnew(*quest);
    // Higher bets that a new level brings amid a visit open with the next rules, at the canal at once. What
    // counts as the quest's highest bet stays.
    if (call.arguments["initialRequest"].Truth() || std::as_const(*quest)["highestBet"].IsNull())
      (*quest)["highestBet"] = call.game.GetSlot((*quest)["slot"].Text()).BetsAt(call.player.Level()).back();
    reply["quest"] = DescribeQuest(call.player, *quest);
    reply["configuration"]["availableBets"] =
        PaysForSpins(*quest) ? Json::Array{(*quest)["recommendedBet"]} : BetsInQuest(call);
    // The quest's bet holds for who can pay it until they choose one in the slot, and where a lower one
    // wouldn't count, also then.
    const Json& slot = std::as_const(call.player.record)["slots"][(*quest)["slot"].Text()];
    const Json &chosen = slot["chosenBet"], &recommended = (*quest)["recommendedBet"];
    const bool isTooLow = CountsOnlyAtItsBet(*quest) && chosen.Integer() < recommended.Integer();
    if ((chosen.IsNull() || isTooLow) && !IsTooDear(call, *quest) && slot["freeSpinsLeft"].Integer() < 1)
      reply["configuration"]["lastBet"] = recommended;
    return reply;
  }
  reply["questProgress"] = DescribeProgress(*quest);
  // At the canal a window hands the reward over, and until then the player's coins are told without it.
  const bool isJustFinished = (*quest)["finished"].Truth() && !std::as_const(*quest)["steps"].IsNull();
  if (call.game.project == Project::Duskwater && isJustFinished && reply.contains("user"))
    reply["user"]["money"] -= std::as_const(*quest)["reward"]["money"].Integer();
  if ((*quest)["type"] == "get_into_portals_n_times") reply["spins"] = TellPortalHits(*quest, reply["spins"]);
  quest->Remove("steps");
  return reply;
}

}  // namespace backend
