#pragma once

#include "MissionsPresenter.h"
#include "events/kit/EventWindow.h"
#include "lobby/tiles/LobbyItem.h"
#include "ui/PressedLook.h"
#include "ui/texts/BaseTimer.h"

namespace events::missions {

// A slip of paper on the notice board: what to do in which slot, and what it brings.
class MissionsWindowMissionView : public engine::Component {
 public:
  void Show(const MissionData& mission, const std::shared_ptr<lobby::LobbyProgressManager>& progressManager);

  // For buttons.
  void TakeReward();
  void LoadScene();

  engine::Ref<engine::ITextView> missionTitleLabel, progressLabel, coinsRewardLabel;
  engine::Ref<engine::ProgressBar> progress;
  engine::Ref<lobby::LobbyItem> icon;             // the slot's booth
  engine::Ref<engine::SpriteRenderer> itemIcon;   // what to look for there
  engine::Ref<engine::SceneObject> toSlotButton;  // until it is done
  engine::Ref<engine::SceneObject> takeRewardButton;
  engine::Ref<engine::Animator> animator;  // "IsTaken"; "TakeReward" punches the slip
  DESCRIBE(MissionsWindowMissionView, (Component), missionTitleLabel, progressLabel, coinsRewardLabel,
           progress, icon, itemIcon, toSlotButton, takeRewardButton, animator, TakeReward, LoadScene)

 private:
  MissionData _mission;
};

// The notice board with the missions of the day. Beside it stands the tin toy that gives the prize for them
// all, once each reward was taken.
class MissionsWindow : public EventWindow<ui::WindowType::MissionsWindow, MissionsPresenter> {
 public:
  void MiniSlotTap();
  void OnCreate() override;

  engine::Ref<engine::SceneObject> missionViews;
  engine::Ref<ui::BaseTimer> timer;  // until there are new ones
  engine::Ref<ui::PressedLook> miniSlotButton;
  engine::Ref<engine::SceneObject> rewardNotTakenView, rewardTakenView;
  engine::Ref<engine::ITextView> coinsRewardLabel, packsRewardLabel;
  engine::Ref<engine::Animator> miniSlotPreviewAnimator;  // "IsActive": it waits to be wound up
  DESCRIBE(MissionsWindow, (EventWindow), missionViews, timer, miniSlotButton, rewardNotTakenView,
           rewardTakenView, coinsRewardLabel, packsRewardLabel, miniSlotPreviewAnimator, MiniSlotTap)

 protected:
  void OnOpen() override;
  void Update(const MissionsConfig& now) override;
  void OnClosed() override;

 private:
  bool _wasUnclaimed = false;  // the prize of the day, when it was last shown
  std::shared_ptr<lobby::LobbyProgressManager> _progressManager;
};

}  // namespace events::missions
