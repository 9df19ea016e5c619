#pragma once

#include "OpenToAllXPresenter.h"
#include "events/kit/EventView.h"
#include "events/kit/EventWindow.h"
#include "sibling/quest_map/LobbySlotXIsland.h"
#include "sibling/quest_map/XMissionCards.h"
#include "ui/rewards/RewardsRow.h"

namespace sibling::quest_map {

// The island of the slot that is open to all.
class OpenToAllXWindow : public events::EventWindow<ui::WindowType::OpenToAllXWindow, OpenToAllXPresenter> {
 public:
  void SelectQuest();

  engine::Ref<LobbySlotXIsland> island;
  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(OpenToAllXWindow, (EventWindow), island, timer, SelectQuest)

 protected:
  void Update(const OpenToAllXConfig& now) override;
};

// The quest by which it is played, and what that brings.
class OpenToAllXSelectQuestWindow
    : public events::EventWindow<ui::WindowType::OpenToAllXSelectQuestWindow, OpenToAllXPresenter> {
 public:
  static std::string Path() { return "open_to_all_x:OpenToAllXSelectQuestWindow"; }

  engine::Ref<XMissionChooseWindowItem> missionChooseItem;
  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(OpenToAllXSelectQuestWindow, (EventWindow), missionChooseItem, rewards, timer)

 protected:
  void Update(const OpenToAllXConfig& now) override;

 private:
  void OpenQuest(const SlotXMapInfo::Quest& quest);
};

// It is over: whether the slot waits for the player's level.
class OpenToAllXEndWindow : public ui::WindowOf<ui::WindowType::OpenToAllXEndWindow, std::string> {
 public:
  static std::string Path() { return "open_to_all_x:OpenToAllXEndWindow"; }

  engine::Ref<engine::ITextView> messageLabel;
  DESCRIBE(OpenToAllXEndWindow, (WindowOf), messageLabel)

 protected:
  void Fill(const std::string& message) override { messageLabel->SetText(message); }
};

// The banner on the map, with who plays there. It leads to the quest.
class OpenToAllXLobbyBtn : public events::EventViewOf<OpenToAllXPresenter> {
 public:
  void OpenQuestWindow() { OpenToAllXSelectQuestWindow::Open(); }

  engine::Ref<engine::SpriteRenderer> slotIcon;
  DESCRIBE(OpenToAllXLobbyBtn, (EventViewOf), slotIcon, OpenQuestWindow)

 protected:
  void Update(const OpenToAllXConfig& now) override { slotIcon->ShowNamed("heroes/" + now.slotId + "/hero"); }
};

}  // namespace sibling::quest_map
