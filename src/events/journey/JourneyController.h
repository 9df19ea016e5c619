#pragma once

#include "JourneyEvent.h"
#include "JourneyRoad.h"
#include "events/kit/EventScene.h"
#include "events/quests/UIXSlotQuestComponent.h"
#include "lobby/tiles/LobbyItem.h"
#include "ui/hints/DescriptionHint.h"
#include "ui/rewards/RewardsRow.h"
#include "ui/texts/BaseTimer.h"

namespace events::journey {

// Shows on the map what the player has done since they saw it last: a lamp is lit, the hero walks on, the
// next quest waits. The device remembers where the hero stood.
class JourneyEventProgressController : public engine::Component {
 public:
  bool Fits(const JourneyEventsConfig& config) const;
  void OnBeforeFade(const JourneyEventsConfig& config);  // as the player has left it
  engine::Task<> ApplyConfig(std::shared_ptr<const JourneyEventsConfig> config);
  void Hurry();  // the player doesn't want to wait

  std::vector<engine::Ref<JourneyEventMapItem>> lamps;
  engine::Ref<JourneyEventPathAnimation> path;
  engine::Ref<engine::Animator>
      mainJourneyAnimator;                     // "Open", for a journey that is seen for the first time...
  engine::Ref<ui::DescriptionHint> startHint;  // ...and then is explained
  float journeyOpenAnimationLength = 4.5f, completeAnimLength = 1.17f, readyAnimLength = 0.67f;  // seconds
  DESCRIBE(JourneyEventProgressController, (Component), lamps, path, mainJourneyAnimator, startHint,
           journeyOpenAnimationLength, completeAnimLength, readyAnimLength)

 private:
  bool _isInHurry = false;
};

// The scene of a journey: its map, and the quest at which the player stands, from where they go into its
// slot.
class JourneyController : public EventSceneController {
 public:
  void PressStop() { slotItem->buttons->Press(); }  // downloads the slot first where that is needed
  void PressChest();                                // opens it, or tells what is in it
  void PressLamp(int level);                        // opens its quest, or tells of it

  engine::Ref<JourneyEventProgressController> progress;
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::SceneObject> stop;     // the card of the quest
  engine::Ref<engine::SceneObject> waiting;  // in place of it, for the server's answer
  engine::Ref<lobby::LobbyItem> slotItem;
  engine::Ref<quests::SlotXQuestIconDrawer> icon, lampIcon;
  engine::Ref<quests::SlotXQuestBar> questBar;
  engine::Ref<engine::ITextView> levelLabel, descriptionLabel, rewardLabel;
  engine::Ref<ui::DescriptionHint> chestHint, lampHint;
  engine::Ref<ui::RewardsRow> chestRewards;
  engine::Ref<engine::ITextView> lampSlotLabel, lampQuestLabel;
  void OnStart() override { Run(Open()); }
  DESCRIBE(JourneyController, (EventSceneController), progress, timer, stop, waiting, slotItem, icon,
           lampIcon, questBar, levelLabel, descriptionLabel, rewardLabel, chestHint, lampHint, chestRewards,
           lampSlotLabel, lampQuestLabel, PressStop, PressChest)

 private:
  engine::Task<> Open();
  void ShowLamps();
  void ShowSlots();
  engine::Task<> ShowProgress();
  void Fill();
  void OpenQuest();
  engine::Task<> OpenChest();
  engine::Task<> Explain(int level);

  engine::Connections _connections;
  engine::TaskHandle _explaining;
  bool _isChestOpen = false;
};

}  // namespace events::journey
