#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "events/kit/TimedEvent.h"
#include "events/quests/SlotXQuest.h"

namespace sibling::quest_map {

// An island of the map, one for each level. Some have a slot of their own; the others belong to the last slot
// before them.
struct IslandData {
  std::string slot;  // none on most
  int level = 1;
  std::string bigSlot;
  int bigIslandLevel = 1;
  bool isHard = false, isBonus = false;
  app::SlotXQuestTypes newQuestType = app::SlotXQuestTypes::Undefined;  // a kind that comes there first
};

struct SlotXMapSlotLevelPair {
  std::string slot;
  int level = 0;
  DESCRIBE(SlotXMapSlotLevelPair, (), slot, level)
};

// The levels whose quests aren't like the others.
struct SlotXMapSpecialLevels {
  std::vector<int> hard, bonus;
  std::map<int, app::SlotXQuestTypes> newQuests;  // by level
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SlotXMapSpecialLevels, (), hard, bonus)
};

// What the server tells of the map: the islands with slots, and the quests among which the player chooses
// now.
struct SlotXMapInfo : events::EventState {
  using Quest = std::shared_ptr<const events::quests::SlotXQuest>;

  std::vector<Quest> quests;
  std::vector<SlotXMapSlotLevelPair> map;  // by level; only islands with slots that this game knows
  int lastLevel = 0;
  int accessLevel = 0;  // from which newcomers see all that the map has
  SlotXMapSpecialLevels specialLevels;
  std::string nextAvailableSlot;  // which the player comes to next; none after the last
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SlotXMapInfo, (EventState), map, accessLevel, (specialLevels, typesIslands),
           (nextAvailableSlot, nextSlot))

  IslandData IslandAt(int level) const;
  int IslandCount(int64_t userLevel) const;  // it goes on for a while after the last slot and the player
};

// Knows the map. It is asked for until the server answers, and anew once the player has played.
class SlotXMap : public events::EventOf<SlotXMapInfo> {
 public:
  explicit SlotXMap(events::EventNames names);
  static SlotXMap& Current() { return app::PresenterOf<SlotXMap>(); }

  void Update();  // asks unless it is asking
  bool IsUpdating() const { return _asking.IsRunning(); }
  // Among which the player may choose, unless they are old.
  std::vector<SlotXMapInfo::Quest> OpenQuests() const;
  // Opens the quest's slot, or goes on in it. It moves the quest on while it is played; the map's own stays
  // as it is.
  void StartQuest(const events::quests::SlotXQuest& quest);

  bool IsInitialized() const override { return true; }  // the start doesn't wait for it
  void RequestInitialConfig() override;
  void OnPlayerChanged() override;

 protected:
  framework::JsonObject Arguments() const override { return {}; }

 private:
  engine::TaskHandle _asking;
  engine::Tasks _tasks;
};

}  // namespace sibling::quest_map
