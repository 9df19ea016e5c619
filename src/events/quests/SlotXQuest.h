#pragma once

#include <string>
#include <vector>

#include "app/slot/ISlotXQuest.h"
#include "app/slot/ItemLocation.h"

namespace events::quests {

// Layers of chain that lie on a cell of the reels. Each win there takes one off.
struct SlotXChain {
  app::ItemLocation position;
  int count = 0;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SlotXChain, (), count)
};

// What a kind of quest asks for besides its goal; none is 0.
struct SlotXQuestState {
  int spinsLimit = 0, spinsLeft = 0;      // in which it has to be done
  int64_t betsCount = 0, coinsCount = 0;  // in coins
  int iconsCount = 0;
  std::vector<SlotXChain> chains;
  std::vector<app::ItemLocation> portals;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SlotXQuestState, (), spinsLimit, spinsLeft, betsCount, coinsCount, iconsCount, chains)
};

struct SlotXQuestReward {
  int64_t money = 0;
  int upgrades = 0;  // for the sibling games' wheel
  DESCRIBE(SlotXQuestReward, (), money, upgrades)
};

struct SlotXQuestData {
  int id = 0;
  std::string slot, title, description, icon, hint;
  app::SlotXQuestTypes type = app::SlotXQuestTypes::Undefined;
  int64_t goal = 0, progress = 0;
  bool finished = false;
  SlotXQuestReward reward;
  int64_t recommendedBet = 0;  // on each line; 0 is none
  SlotXQuestState state;
  int iconWin = 0, iconLimit = 0;  // 1 for a mark on its icon
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SlotXQuestData, (), id, slot, title, goal, progress, finished, reward, recommendedBet, icon, state,
           (iconWin, is_marker_win), (iconLimit, is_marker_limit))
};

// A task that the player follows in one slot. The server counts it. It stays one object for as long as it is
// played, so that all who show it see how it goes on.
class SlotXQuest : public app::ISlotXQuest {
 public:
  static constexpr auto reminder = "quest_almost_complete";  // calls back whoever has nearly done it

  // An error for a kind that this game doesn't know.
  explicit SlotXQuest(const framework::JsonObject& quest) { ApplyQuest(quest); }
  // Leaves those out, and tells the log.
  static std::vector<std::shared_ptr<SlotXQuest>> ParseArray(const framework::JsonArray& quests);

  const SlotXQuestData& Now() const { return _now; }
  std::string Description() const;  // in the player's language, with all its numbers
  // 0 to 1. A spin with respins has moved the progress several times, and each is seen when it has been
  // played; below 0 it is the last one.
  float Part(int respinNumber = -1) const;

  int Id() const override { return _now.id; }
  app::SlotXQuestTypes Type() const override { return _now.type; }
  bool IsFinished() const override { return _now.finished; }
  void ApplyQuest(const framework::JsonObject& quest) override;
  void ApplyProgress(const framework::JsonObject& progress) override;
  void ApplyQuest(const SlotXQuest& newer);  // the same one, as another answer tells it

 private:
  int64_t GetProgressForRespin(int respinNumber) const;

  SlotXQuestData _now;
  std::vector<int64_t> _progresses;  // after each stop of the last spin; none before there was one
};

}  // namespace events::quests
