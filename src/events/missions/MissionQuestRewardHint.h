#pragma once

#include "MissionsPresenter.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/picture/ITextView.h"
#include "ui/hints/BaseHintView.h"

namespace events::missions {

// Tells all who follow the missions that a spin has completed one.
class MissionNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  void OnCreate() override;
  DESCRIBE(MissionNotificationParser, (NotificationsActionsAbstractParser))
};

// Comes in a slot once a mission is done, and tells what there is to take.
class MissionQuestRewardHint : public ui::BaseHintView {
 public:
  engine::Ref<engine::ITextView> moneyLabel;
  engine::Ref<engine::SceneObject> oneRewardView, severalRewardsView;
  engine::Ref<engine::SceneObject> bonusView;  // that was the last mission of the day
  void OnCreate() override;
  DESCRIBE(MissionQuestRewardHint, (BaseHintView), moneyLabel, oneRewardView, severalRewardsView, bonusView)

 protected:
  void ShowHint() override;

 private:
  void OnNews();

  bool _isAwaited = false;
  engine::Connections _connections;
};

}  // namespace events::missions
