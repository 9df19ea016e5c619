#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "ISlotXQuest.h"
#include "SlotReels.h"
#include "SlotSpinResult.h"
#include "app/jackpots/IJackpotData.h"

namespace app {

// What one kind of icon wins.
struct SlotPayTableRecord {
  int itemId = 0;
  std::vector<int> multipliers;  // by the number of matching icons, from none

  int MaxMatches() const { return int(multipliers.size()); }
  int GetRewardForMatch(int matchCount) const { return multipliers.at(size_t(matchCount)); }
};

class SlotPayTable {
 public:
  SlotPayTable() = default;
  explicit SlotPayTable(const framework::JsonArray& array);

  const std::vector<int>& ValidItemIds() const { return _validItemIds; }  // as the server lists them
  const SlotPayTableRecord& Item(int itemId) const;
  auto begin() const { return _records.begin(); }
  auto end() const { return _records.end(); }

 private:
  std::vector<int> _validItemIds;
  std::map<int, SlotPayTableRecord> _records;
};

// For each pay line the row through which it goes, by reel.
using SlotPayLines = std::vector<std::vector<int>>;

// Bets that a running event offers in a slot in place of its own; an empty list changes nothing.
class IAlternativeBets {
 public:
  virtual ~IAlternativeBets() = default;
  virtual std::vector<int> GetAvailableBets(const std::string& slotName) const = 0;
  virtual std::vector<int> GetJackpotBets(const std::string& slotName) const = 0;
  virtual std::vector<int> GetBetsWindowBets(const std::string& slotName) const = 0;
};

// The rules of a slot. Bets are for one pay line. A theme that changes them works on a copy:
// SlotConfigurationResult::SetNewConfiguration.
struct SlotConfiguration : IExtraContainer {
  SlotConfiguration() = default;
  explicit SlotConfiguration(const framework::JsonObject& data);

  std::vector<int> AvailableBets() const;
  std::vector<int> JackpotBets() const;
  std::vector<int> BetsWindowBets() const;
  // After a new level, for instance.
  void UpdateBets(std::vector<int> bets) { serverAvailableBets = std::move(bets); }

  std::string slotName;
  SlotPayTable payTable;
  SlotPayLines payLines;
  SlotPayLines payLinesFreeSpin;
  std::shared_ptr<SlotReels> reels;
  std::shared_ptr<SlotReels> reelsFreeSpin;
  int lastBet = 0;
  int bonusItemId = 0;
  int scatterItemId = 0;
  std::vector<std::shared_ptr<const IJackpotData>> jackpotData;

  std::vector<int> serverAvailableBets;
  std::vector<int> serverJackpotBets;
  std::vector<int> serverBetsWindowBets;
  std::shared_ptr<const IAlternativeBets> alternativeBets;  // none in a quest
};

using ISlotConfiguration = SlotConfiguration;
using ISlotPayTable = const SlotPayTable;
using ISlotPayTableRecord = const SlotPayTableRecord;
using ISlotPayLines = const SlotPayLines;

// What the player may pick before the slot goes on.
struct SlotSpinChoice : IExtraContainer {
  SlotSpinChoice() = default;
  explicit SlotSpinChoice(framework::JsonObject choices) { extra = std::move(choices); }

  bool ContainsChoices() const { return extra && extra.Count() > 0; }
};
using ISlotSpinChoice = const SlotSpinChoice;

// All that the server tells of a slot when it opens.
struct SlotConfigurationResult {
  void SetNewConfiguration(std::shared_ptr<SlotConfiguration> replacement) {
    configuration = std::move(replacement);
  }

  std::string token;  // goes with every spin and choice
  std::shared_ptr<SlotConfiguration> configuration;
  std::shared_ptr<const SlotState> state;
  std::shared_ptr<const SlotSpinChoice> choices;
  std::shared_ptr<ISlotXQuest> currentQuest;
};
using ISlotConfigurationResult = SlotConfigurationResult;

}  // namespace app
