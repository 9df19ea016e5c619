#pragma once

#include "DwTasks.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/Grid.h"

namespace sibling::canal {

// What the note says of the chosen task. There is a tab for each kind, and each shows itself for its own.
class TaskTabBase : public engine::Component {
 public:
  void Set(const DwTask& task);

  // None of them has to be there.
  engine::Ref<engine::SceneObject> moneyRewardContainer;
  engine::Ref<engine::ITextView> moneyReward, needToFound;
  engine::Ref<engine::TextMesh> questDescription;
  engine::Ref<engine::SpriteRenderer> itemSprite;
  DESCRIBE(TaskTabBase, (Component), moneyRewardContainer, moneyReward, needToFound, questDescription,
           itemSprite)

 protected:
  virtual bool CanShowTab(const DwTask&) const { return false; }
  virtual void SetTabData(const DwTask& task);
  virtual std::string BuildTaskGoalText(const DwTask& task) const;
};

// A find or a relic that the player hasn't got yet.
class TaskTabInProgress : public TaskTabBase {
 public:
  engine::Ref<engine::ITextView> countLabel;  // how much of it is there
  engine::Ref<engine::SceneObject> slotTextHint;
  engine::Ref<engine::ITextView> slotLabel;  // in which it is found
  engine::Ref<engine::ITextView> buttonGoText;
  DESCRIBE(TaskTabInProgress, (TaskTabBase), countLabel, slotTextHint, slotLabel, buttonGoText)

 protected:
  bool CanShowTab(const DwTask& task) const override;
  void SetTabData(const DwTask& task) override;
};

class TaskTabComplete : public TaskTabBase {
 public:
  std::vector<engine::Ref<engine::SceneObject>> completedWithItem, completedWithArtifact;
  DESCRIBE(TaskTabComplete, (TaskTabBase), completedWithItem, completedWithArtifact)

 protected:
  bool CanShowTab(const DwTask& task) const override;
  void SetTabData(const DwTask& task) override;
  std::string BuildTaskGoalText(const DwTask& task) const override;
};

// Something that a slot wants before it opens.
class TasksWindowQuestOpenSlotItem : public engine::Component {
 public:
  void Set(const std::string& count, bool isCompleted);
  void ShowInfoMark(bool isShown) {
    if (infoMark) infoMark->SetActive(isShown);
  }

  engine::Ref<engine::SceneObject> checkMark, infoMark;
  engine::Ref<engine::ITextView> countLabel;
  DESCRIBE(TasksWindowQuestOpenSlotItem, (Component), checkMark, infoMark, countLabel)
};

// The finds that are missing for a gold key, and an open slot that has them.
struct GoldKeyNeededItems {
  int slot = 0;
  std::vector<int> items;
  DESCRIBE(GoldKeyNeededItems, (), slot, items)
};

// Shows which finds are still missing for a gold key, and leads to a quest that can bring them.
class TaskOpenSlotGoldKeyHelp : public engine::Component {
 public:
  void Set(const GoldKeyNeededItems& needed);
  void OnPlayButtonPress();

  std::vector<engine::Ref<engine::SpriteRenderer>> icons;
  engine::Ref<engine::ITextView> moreItemsText;
  DESCRIBE(TaskOpenSlotGoldKeyHelp, (Component), icons, moreItemsText, OnPlayButtonPress)

 private:
  GoldKeyNeededItems _needed;
};

class TaskTabOpenSlot : public TaskTabBase {
 public:
  engine::Ref<TaskOpenSlotGoldKeyHelp> goldeKeyHelp;
  engine::Ref<TasksWindowQuestOpenSlotItem> goldKeyContainer, silverKeyContainer, levelContainer;
  engine::Ref<engine::Grid> contentGrid;
  engine::Ref<engine::SceneObject> btnPlay, btnComplete, btnCollect;
  void OnDisable() override { _helpedTask = 0; }
  DESCRIBE(TaskTabOpenSlot, (TaskTabBase), goldeKeyHelp, goldKeyContainer, silverKeyContainer, levelContainer,
           contentGrid, btnPlay, btnComplete, btnCollect)

 protected:
  bool CanShowTab(const DwTask& task) const override { return task.taskType == DwTaskType::OpenSlot; }
  void SetTabData(const DwTask& task) override;

 private:
  engine::Task<> SetUpGoldKeyHelp();
  void ShowHelp();

  int _helpedTask = 0;  // for which the server was asked
  GoldKeyNeededItems _needed;
};

}  // namespace sibling::canal
