#pragma once

#include "LobbySlotXIsland.h"
#include "XMissionCards.h"
#include "ui/rewards/RewardsRow.h"
#include "ui/windows/WindowOf.h"

namespace sibling::quest_map {

// The island that the player leaves, the one to which the balloon flies, and the one behind it.
class XMissionCompletedWindowCompleteView : public engine::Component {
 public:
  void ShowDataAndPlayAnim(int64_t userLevel);

  float apart = 3.3f;
  double flightDelay = 0.5;  // seconds
  DESCRIBE(XMissionCompletedWindowCompleteView, (Component), apart, flightDelay)

 private:
  engine::Task<> Show(int64_t userLevel);

  std::vector<engine::Ref<LobbySlotXIsland>> _islands;
  engine::TaskHandle _showing;
};

// Has something to do once the next quests are known, before the player sees them. Features put theirs into
// the place "QuestCompleted".
class XMissionCompletedWindowAbstractComponent : public engine::Component {
 public:
  virtual engine::Task<> OnReceiveNewQuests() = 0;
  DESCRIBE(XMissionCompletedWindowAbstractComponent, (Component))
};

struct XMissionCompleted {
  events::quests::SlotXQuestReward reward;
  OpenQuest openQuest = {};  // the next one, which the player has chosen
};

// Shows what a quest has brought, how the balloon flies on, and which quests lead on from there. Whoever
// closes it goes to the map.
class XMissionCompletedWindow
    : public ui::WindowOf<ui::WindowType::XMissionCompletedWindow, XMissionCompleted> {
 public:
  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<engine::SceneObject> loading;  // until the map is known
  engine::Ref<XMissionCompletedWindowCompleteView> completeView;
  engine::Ref<XMissionCards> nextMissions;
  DESCRIBE(XMissionCompletedWindow, (WindowOf), rewards, loading, completeView, nextMissions)

 protected:
  void Fill(const XMissionCompleted& completed) override;

 private:
  engine::Task<> FlyRewards();
  engine::Task<> GetNewQuests();
  engine::Task<> WaitForComponents();

  engine::TaskHandle _flight, _question;
};

}  // namespace sibling::quest_map
