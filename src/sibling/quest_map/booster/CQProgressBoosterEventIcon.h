#pragma once

#include "CobbletonProgressBoosterEventPresenter.h"
#include "events/kit/EventView.h"
#include "sibling/quest_map/LobbySlotXIsland.h"
#include "sibling/quest_map/XMissionCompletedWindow.h"

namespace sibling::quest_map {

// A booster as players see it everywhere: a rocket in a bottle until it runs, by how much it multiplies, and
// its time.
class CQProgressBoosterEventIcon : public engine::Component {
 public:
  using Rule = std::function<bool(const CQProgressBoosterInfo&)>;

  void ShowData(const CQProgressBoosterInfo& booster);
  void Hide();
  // The player's first booster, from now on and with each new state, as long as the rule wants it.
  void Follow(Rule rule);
  void Update();  // what the rule depends on has changed

  engine::Ref<engine::SceneObject> waiting, running;
  engine::Ref<engine::ITextView> modeLabel;
  engine::Ref<engine::ITextView> timeLabel;  // that one that waits will run; none is possible
  engine::Ref<ui::BaseTimer> timer;          // of one that runs; the same
  DESCRIBE(CQProgressBoosterEventIcon, (Component), waiting, running, modeLabel, timeLabel, timer)

 private:
  Rule _rule;
  engine::Connection _change;
};

// On the player's island.
class CQProgressBoosterEventIslandIconController : public ISloXIslandPlaceholderComponent {
 public:
  void SetData(const IslandData& island, int64_t userLevel, bool hasButton) override;

  engine::Ref<CQProgressBoosterEventIcon> icon;
  engine::Vector2 onBig, onSmall;  // its place on an island
  DESCRIBE(CQProgressBoosterEventIslandIconController, (ISloXIslandPlaceholderComponent), icon, onBig,
           onSmall)
};

// On the quests among which the player chooses.
class CQProgressBoosterEventQuestWindowIconController : public IXMissionChooseWindowItemComponent {
 public:
  void ShowData(const events::quests::SlotXQuest& quest) override;

  engine::Ref<CQProgressBoosterEventIcon> icon;
  DESCRIBE(CQProgressBoosterEventQuestWindowIconController, (IXMissionChooseWindowItemComponent), icon)
};

// With the end of a quest: the next ones come with the boosters as they are by then.
class CQProgressBoosterEventQuestCompleteWindowController : public XMissionCompletedWindowAbstractComponent {
 public:
  engine::Task<> OnReceiveNewQuests() override;
  DESCRIBE(CQProgressBoosterEventQuestCompleteWindowController, (XMissionCompletedWindowAbstractComponent))
};

// At the map's right: the player's booster, or the one on sale.
class CQProgressBoosterEventButton : public events::EventViewOf<CobbletonProgressBoosterEventPresenter> {
 public:
  engine::Ref<CQProgressBoosterEventIcon> icon;
  DESCRIBE(CQProgressBoosterEventButton, (EventViewOf), icon)

 protected:
  void Update(const CQProgressBoosterEventConfig& now) override;
};

// On the way to the bank, while a booster comes with what it sells.
class CQProgressBoosterEventBankButtonController : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> rocketView;
  void OnStart() override;
  DESCRIBE(CQProgressBoosterEventBankButtonController, (Component), rocketView)

 private:
  engine::Connection _change;
};

}  // namespace sibling::quest_map
