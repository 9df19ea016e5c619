#pragma once

#include "TaskTabs.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventWindow.h"

namespace sibling::canal {

// A task among those to choose from: a round token with its picture. A ring around it tells how far it is.
class TasksScrollItem : public engine::Component {
 public:
  void Set(const DwTask& task, float progress, std::function<void()> onPress);
  void SetSelectedAndNewStatus(bool isSelected, bool isNew);
  void OnPress() { engine::Fire(_onPress); }

  engine::Ref<engine::SceneObject> checkMark, notSelectedBack, selectedBack, newMarker;
  engine::Ref<engine::SpriteRenderer> questItemSprite, radialProgress;
  engine::Ref<engine::Animator> arrowAnimator;  // "Appear" when it is chosen, and "Disapear"
  DESCRIBE(TasksScrollItem, (Component), checkMark, notSelectedBack, selectedBack, newMarker, questItemSprite,
           radialProgress, arrowAnimator, OnPress)

 private:
  std::function<void()> _onPress;
  int _task = 0;
  std::optional<bool> _isSelected;
};

// Whoever asks for the chosen task looks out of the keeper's door.
class TasksWindowCharacter : public engine::Component {
 public:
  void ShowFirst(int64_t id);  // as the door stands open
  void Show(int64_t id);       // it shuts before somebody else comes
  void OnManagerDisappearedInChangeAnimation();

  engine::Ref<engine::SpriteRenderer> characterSprite;
  engine::Ref<engine::ITextView> characterName;
  engine::Ref<engine::Animator> animator;  // "ManagerChange"
  DESCRIBE(TasksWindowCharacter, (Component), characterSprite, characterName, animator,
           OnManagerDisappearedInChangeAnimation)

 private:
  int64_t _character = 0;
};

struct TasksWindowInfo {
  int currentTask = 0;    // to begin with; 0 for the one that matters most
  std::vector<int> only;  // those that are shown; all unless set

  // What comes once the window has closed: a task's words, "coming soon" where nobody asks for anything, or
  // what the player has chosen.
  struct Next {
    int speaker = 0;  // the task whose words come first
    std::function<void()> go;
  };
  std::function<void(Next next)> onNext;
};

// The keeper's door, with whoever asks for something in it, and their notes beside it.
class DwTasksWindow
    : public ui::WindowOf<ui::WindowType::DWTasksWindow, TasksWindowInfo, events::BaseEventWindow> {
 public:
  // Who hasn't spoken yet does so before. Where nobody asks for anything, the player reads "coming soon". The
  // callback comes once they have left all that.
  static void Open(std::function<void()> onClosed = nullptr);
  static engine::Task<> OpenToEnd();  // the same for a task, which waits so long
  // The same for these tasks alone, such as those that a quest has just completed.
  static void ShowTaskCompletedWindow(std::vector<int> tasks, std::function<void()> onClosed);

  // For buttons.
  void PressCompleteQuest();
  void PressGoToQuest();
  // Closes the window, and goes on from there.
  void LeadOn(TasksWindowInfo::Next next);

  engine::Ref<engine::SceneObject> content, loading;  // one of them is shown
  engine::Ref<engine::SceneObject> items;             // the tokens' place, with a first one
  engine::Ref<engine::SceneObject> claimButton;       // from which the coins fly
  engine::Ref<TasksWindowCharacter> character;
  engine::Ref<engine::ITextView> taskTitle;
  std::vector<engine::Ref<TaskTabBase>> tabs;
  engine::Ref<engine::Animator> noteAnimator;  // "Complete" takes the note away, "Appear" pins the next
  engine::Ref<engine::AudioClip> taskCompleteSound;
  float taskSoundDelay = 0.4f;  // seconds
  DESCRIBE(DwTasksWindow, (WindowOf), content, loading, items, claimButton, character, taskTitle, tabs,
           noteAnimator, taskCompleteSound, taskSoundDelay, PressCompleteQuest, PressGoToQuest)

 protected:
  void Fill(const TasksWindowInfo& info) override;
  void OnState() override;
  void OnEventOver() override;
  void OnClosed() override;

 private:
  void Select(const DwTask& task);
  void ShowNote(const DwTask& task);
  engine::Task<> ClaimReward(DwTask task);

  int _currentTask = 0;
  int _shownTask = 0;
  bool _isClaiming = false, _isLeaving = false;
  engine::Connections _changes;
};

}  // namespace sibling::canal
