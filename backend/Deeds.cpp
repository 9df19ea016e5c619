/*
 * Measures what a spin adds to a player's task, and keeps and describes such tasks. A task is a
 * JSON object with its deed stored as a number; that number also picks the row of texts, so the
 * table and the enum must keep the same order. CountForTask takes the amount from CountOf and
 * moves the progress on, and DescribeTask turns the stored task into what the client shows.
 */
#include "Deeds.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace backend {

namespace {

struct Words {
  const char* type;  // the client's name for it
  const char *english, *russian;
  const char *englishOnce = nullptr, *russianOnce = nullptr;  // where once is enough
};
// In the order of the deeds.
constexpr std::array<Words, 16> words{{
    {"HANDLER_SPIN", "Spin {} times", "Сделайте вращений: {}"},
    {"HANDLER_SPIN_ON_MAX_BET", "Spin {} times at the highest bet", "Вращений на высшей ставке: {}"},
    {"HANDLER_BONUS_GAME", "Play {} bonus games", "Сыграйте бонусных игр: {}", "Play a bonus game",
     "Сыграйте в бонусную игру"},
    {"HANDLER_FREE_SPINS", "Play {} free spins", "Сыграйте фриспинов: {}"},
    {"HANDLER_FORTUNE_WHEEL_SPIN", "Turn the wheel {} times", "Оборотов колеса: {}"},
    {"HANDLER_BUY_COINS", "Buy {} coins", "Купите монет: {}"},
    {"HANDLER_LEVEL_UP", "Reach {} new levels", "Возьмите новых уровней: {}"},
    {"HANDLER_WIN_COIN", "Win {} coins", "Выиграйте монет: {}"},
    {"HANDLER_GET_BIG_WIN", "Get {} big wins", "Больших выигрышей: {}", "Get a big win",
     "Сорвите большой выигрыш"},
    {"HANDLER_WIN_COIN_IN_BONUS_GAME", "Win {} coins in bonus games", "Монет в бонусных играх: {}"},
    {"HANDLER_WIN_COIN_IN_FREE_SPINS", "Win {} coins in free spins", "Монет во фриспинах: {}"},
    {"HANDLER_GET_5_OF_A_KIND", "Get {} times 5 of a kind", "Пятёрок одинаковых в ряд: {}"},
    {"HANDLER_WIN_COIN_FOR_SPIN", "Win {} coins in one spin", "Монет за одно вращение: {}"},
    {"HANDLER_GET_BONUS_GAME", "Get {} bonus games", "Получите бонусных игр: {}", "Get a bonus game",
     "Получите бонусную игру"},
    {"HANDLER_GET_FREE_SPINS", "Get free spins {} times", "Серий фриспинов: {}", "Get free spins",
     "Получите фриспины"},
    {"", "Win {} times", "Соберите выигрышей: {}"},
}};

constexpr int64_t betsInBigWin = 5;

// True once for a spin, however many lines have five matches.
bool HasFiveOfAKind(const Round& round) {
  return std::ranges::any_of(round.spin, [](const Stop& stop) {
    return std::ranges::any_of(stop.lines, [](const Stop::Line& line) { return line.matches >= 5; });
  });
}

Deed DeedOf(const Json& task) { return Deed(task["deed"].Integer()); }

}  // namespace

int64_t CountOf(Deed deed, const SpinOutcome& outcome) {
  const Round& round = outcome.round;
  // A bet is for one line, so 10 on 20 lines makes a total of 200, and a big win starts at 1000
  // coins. Without the check for a total above 0, a bet of nothing would make every result a big
  // win.
  const auto isBigWin = [total = outcome.bet * int64_t(outcome.slot.lines.size())](int64_t coins) {
    return total > 0 && coins >= betsInBigWin * total;
  };
  switch (deed) {
    case Deed::Spin:
      // Yes or no becomes 1 or 0 here and in the cases below. A pick isn't a new spin, so it
      // doesn't count.
      return !outcome.isPick;
    case Deed::SpinOnMaxBet:
      // The last of the level's bets is taken for the highest, so BetsAt must give them in rising
      // order and at least one.
      return !outcome.isPick && !round.free &&
             outcome.bet == outcome.slot.BetsAt(outcome.call.player.Level()).back();
    case Deed::BonusGame:
    case Deed::GetBonusGame:
      return round.HasBonusGame();
    case Deed::FreeSpins:
      return round.free;
    case Deed::LevelUp:
      return outcome.levels;
    // Both count the same coins; CountForTask is where a single spin has to reach the whole goal.
    case Deed::WinCoins:
    case Deed::WinCoinsInOneSpin:
      return outcome.reward;
    case Deed::GetBigWin:  // the player sees one for the reels, and one for the bonus game
      return isBigWin(outcome.ReelReward()) + isBigWin(outcome.reward - outcome.ReelReward());
    case Deed::WinCoinsInBonusGame:
      return outcome.isPick ? outcome.reward : round.BonusReward();
    case Deed::WinCoinsInFreeSpins:
      return round.free ? outcome.reward : 0;
    case Deed::Get5OfAKind:
      return HasFiveOfAKind(round);
    case Deed::GetFreeSpins:
      return round.WinsFreeSpins() || outcome.hasPickedFreeSpins;
    case Deed::Win:
      return outcome.IsWin();
    case Deed::FortuneWheelSpin:
    case Deed::BuyCoins:
      return 0;
  }
  return 0;
}

std::string TextOf(Deed deed, const Player& player, const std::string& count) {
  const Words& word = words[size_t(deed)];
  std::string text = player.IsRussian() ? word.russian : word.english;
  // Each text needs its {}: without one, find gives npos and replace throws. The texts for once
  // have none, so DescribeTask uses them directly.
  return text.replace(text.find("{}"), 2, count);
}

Json::Object MakeTask(int id, Deed deed, int64_t goal) {
  if (deed == Deed::Win) throw std::invalid_argument("Clients can't read this task");
  // The deed is kept as its place in the enum. Moving or inserting deeds would change what the
  // tasks already saved ask for.
  return {{"id", id}, {"deed", int(deed)}, {"goal", goal}, {"progress", 0}, {"started", false}};
}

int64_t GoalAt(int64_t scale, Deed deed, int64_t goal) {
  constexpr Deed ofCoins[] = {Deed::WinCoins, Deed::WinCoinsInBonusGame, Deed::WinCoinsInFreeSpins,
                              Deed::WinCoinsInOneSpin};
  // At a scale of 3, a goal of 1000 coins becomes 3000, while 20 spins stay 20.
  return std::ranges::count(ofCoins, deed) > 0 ? goal * scale : goal;
}

bool IsFinished(const Json& task) { return task["progress"].Integer() >= task["goal"].Integer(); }

Json::Object DescribeTask(const Player& player, const Json& task) {
  const Words& word = words[size_t(DeedOf(task))];
  const char* const once = player.IsRussian() ? word.russianOnce : word.englishOnce;
  // The short text is for a goal of exactly 1 and only where the table has one. Otherwise the
  // placeholder stays in the text for the client to replace.
  const std::string text =
      once && task["goal"] == 1 ? once : TextOf(DeedOf(task), player, "%objective_count%");
  return {{"id", task["id"]},
          {"type", word.type},
          {"title", ""},
          {"description", text},
          {"goal", task["goal"]},
          {"progress", task["progress"]},
          {"finished", IsFinished(task)},
          {"started", task["started"]}};
}

bool CountForTask(Json& task, const SpinOutcome& outcome) {
  const int64_t count = CountOf(DeedOf(task), outcome), goal = task["goal"].Integer();
  if (IsFinished(task) || count <= 0) return false;
  // With a goal of 5000, a spin that wins 4999 leaves the progress as it was, and one that wins
  // 5000 finishes the task.
  if (DeedOf(task) == Deed::WinCoinsInOneSpin && count < goal) return false;
  // The progress stops at the goal: 18 of 20 and a count of 5 give 20.
  task["progress"] = std::min(task["progress"].Integer() + count, goal);
  return true;
}

}  // namespace backend
