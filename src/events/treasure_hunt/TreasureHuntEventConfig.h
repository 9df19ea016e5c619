#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "app/shop/BankCard.h"
#include "events/kit/TimedEvent.h"
#include "ui/widgets/BoosterView.h"

namespace events::treasure_hunt {

// A place in the meadow, or in a figure: column and row, counted from the upper left one.
struct Cell {
  int x = 0, y = 0;
  bool operator==(const Cell&) const = default;
};

// What a cell can hold beside figures and the icons of games.
constexpr int CLOSED_ID = -1, EMPTY_ID = 0, BONUS_ID = 200, COLLECT_ALL_ID = 300;

// A figure that lies under some cells of the meadow, turned by some quarters. The player looks for all of its
// cells.
struct TreasureHuntTaskProgress {
  int id = 0;
  bool finished = false;
  int64_t reward = 0;
  int rotation = 0;  // quarters
  Cell start;        // the upper left corner of what it covers in the meadow
  int columns = 0, rows = 0;
  std::vector<Cell> cells;  // that belong to it, before it is turned
  std::vector<Cell> open;   // those of them that are found

  Cell PlaceOf(Cell cell) const;  // in the meadow
  std::optional<Cell> FindCellAt(Cell place) const;
  bool IsOpen(Cell cell) const;
  // Two figures of a kind differ by where they lie.
  bool IsSame(const TreasureHuntTaskProgress& other) const { return id == other.id && start == other.start; }

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(TreasureHuntTaskProgress, (), id, finished, reward, rotation)
  bool operator==(const TreasureHuntTaskProgress&) const = default;
};

// What the next empty cell holds that is opened, wherever it is.
struct MissesInfo {
  int id = 0;
  double data = 0;  // of coins: how much they add, in percent
  DESCRIBE(MissesInfo, (), id, data)
  bool operator==(const MissesInfo&) const = default;
};

struct TreasureHuntEventBonusInfo {
  Cell pos;
  double value = 0;  // percent of the level's first reward
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(TreasureHuntEventBonusInfo, (), value)
  bool operator==(const TreasureHuntEventBonusInfo&) const = default;
};

struct TreasureHuntLevelReward {
  int64_t startCoins = 0, coins = 0;
  ui::IBooster booster;
  int64_t fastFortune = 0;  // coins, when the level was won in time

  int64_t CoinsOf(double percent) const { return int64_t(double(startCoins) * percent / 100); }
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(TreasureHuntLevelReward, (), startCoins, coins, booster, fastFortune)
};

// A game that the hunt leads to, and how many of its icons the player has found.
struct TreasureHuntMinigamesProgress {
  int id = 0;  // also of its icons
  int count = 0, target = 0;
  DESCRIBE(TreasureHuntMinigamesProgress, (), id, count, target)
  bool operator==(const TreasureHuntMinigamesProgress&) const = default;
};

struct TreasureHuntEventLevel {
  int levelNumber = 0;
  bool levelFinished = false;
  std::vector<std::vector<int>> map;  // what the player sees, by rows
  std::vector<TreasureHuntTaskProgress> tasks;
  TreasureHuntLevelReward levelReward;
  std::vector<TreasureHuntEventBonusInfo> bonus;  // that were found
  std::vector<Cell> openedCells;                  // by a cell that reveals all figures, in the last step
  std::vector<Cell> randomCells;                  // by the chest
  std::vector<MissesInfo> misses;

  int At(Cell cell) const { return map[size_t(cell.y)][size_t(cell.x)]; }
  bool Has(Cell cell) const;
  double BonusAt(Cell cell) const;  // percent; 0 where there is none
  int Open(Cell cell);              // gives back what was there

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(TreasureHuntEventLevel, (), levelNumber, levelFinished, map, tasks, levelReward, bonus, misses)

 private:
  int TakeMiss(Cell cell);
  void RevealAll();
};

// Coins for those who win the level soon after they have found its first figure.
struct TreasureHuntFastFortuneData {
  app::Countdown endIn;
  int duration = 0;  // seconds
  int64_t coins = 0;
  bool isRunning = false;

  bool CanBeWon() const { return isRunning && endIn.Left() > 0; }
  void Start();
  void OnRead(const framework::JsonObject& reply) { isRunning = reply.ContainsNonNullValue("start"); }
  DESCRIBE(TreasureHuntFastFortuneData, (), endIn, duration, coins)
};

// Opens several cells at once, for a price.
struct TreasureHuntChest {
  app::BankCard::InventoryPrice price;
  int stepsCount = 0;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(TreasureHuntChest, (), price, stepsCount)
};

// How far spins have filled the bar that leads to more spades.
struct TreasureHuntInfoHintConfig {
  int64_t hasExp = 0, needExp = 1;
  int64_t items = 0;  // that the player holds
  DESCRIBE(TreasureHuntInfoHintConfig, (), (hasExp, has), (needExp, need), (items, item))
};

struct TreasureHuntEventConfig : EventState {
  std::vector<TreasureHuntMinigamesProgress> minigames;
  std::optional<TreasureHuntEventLevel> level;  // none when all are won
  TreasureHuntFastFortuneData fastFortune;
  int64_t bankBannerCoins = 0;
  int mainCurrencyId = 2, extraCurrencyId = 0;  // items: one opens a cell, the other pays for all else
  std::optional<TreasureHuntChest> chest;
  TreasureHuntInfoHintConfig exp;

  // What the server makes of it when the player opens a cell. Its rules are the same, so that nobody has to
  // wait for the answer.
  TreasureHuntEventConfig AfterStep(Cell cell) const;

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(TreasureHuntEventConfig, (EventState), minigames, level, fastFortune, bankBannerCoins,
           mainCurrencyId, extraCurrencyId, chest, exp)
};

}  // namespace events::treasure_hunt
