#pragma once

#include "app/shop/BankCard.h"
#include "events/kit/TimedEvent.h"

namespace events::gatcha {

// Something that the player puts together, part by part.
struct PuzzleInfo {
  int id = 0;
  std::string title;
  int goal = 0, progress = 0;  // parts
  int64_t rewardMoney = 0;     // for all of them
  bool isClaimed = false;
  DESCRIBE(PuzzleInfo, (), (id, idPuzzle), title, goal, progress, rewardMoney, isClaimed)

  bool CanBeClaimed() const { return progress >= goal && !isClaimed; }
};

struct WOFInfo {
  std::vector<int> balance;  // for each sector the id of the puzzle of which it has a part; 0 has none
  int result = -1;           // what a turn has won that the player hasn't seen yet; below 0 there is none
  DESCRIBE(WOFInfo, (), balance, (result, resultSpin))
};

// Packs of coins, each with a turn of a wheel that may win a part of a puzzle. Who has claimed all puzzles
// opens the chest.
struct GatchaConfig : EventState {
  int64_t rewardMoney = 0;  // in the chest
  bool isBuying = false;    // the server is still busy with a purchase
  bool isClaimed = false;   // the chest, which is the end
  bool isComplete = false;  // the chest can be opened
  std::vector<PuzzleInfo> puzzles;
  std::vector<app::BankCard> purchases;
  WOFInfo wheel;
  DESCRIBE(GatchaConfig, (EventState), rewardMoney, isBuying, isClaimed, (isComplete, isWin), puzzles,
           purchases, (wheel, fortuneWheel))
};
using GatchaEvent = EventOf<GatchaConfig>;

}  // namespace events::gatcha
