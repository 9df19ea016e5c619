/*
 * Leads the player through tasks and the dialogues before them, one window at a time. LeadThrough
 * is the loop around it: it opens a dialogue or this window, waits until that has gone and reads
 * from a shared Next what follows. The window itself redraws in OnState whenever tasks,
 * characters, collections or slots change. Select settles which task is current, and LeadOn stores
 * the Next and closes. A speaker other than 0 means another dialogue, and 0 ends the loop and runs
 * go.
 */
#include "DwTasksWindow.h"

#include <algorithm>

#include "DwDialogueWindow.h"
#include "TasksWindowLauncher.h"
#include "engine/Answer.h"
#include "engine/Finally.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/widgets/Rows.h"

namespace sibling::canal {

using namespace engine;

REGISTER(TasksScrollItem)
REGISTER(TasksWindowCharacter)
REGISTER_WINDOW(DwTasksWindow, DwTasks::Current().MarkAllAsNotNew(); DwTasksWindow::Open())

using Next = TasksWindowInfo::Next;

// --- The way through it

static std::vector<DwTask> FindTasks(const TasksWindowInfo& info) {
  std::vector<DwTask> tasks = TasksWindowLauncher::FindVisible();
  // An empty list sets no limit. With only 4 and 6 allowed, visible tasks 3, 4, 6 become 4, 6.
  if (!info.only.empty())
    std::erase_if(tasks, [&](const DwTask& task) { return !std::ranges::count(info.only, task.id); });
  return tasks;
}

// Once the park has shown how a slot opens, the task that asked for it comes by itself.
static void SayComingSoon() {
  if (DwTasks::Current().All().empty()) ui::WindowOf<ui::WindowType::DWComingSoonWindow>::Show();
}

// Where the window needn't open at first.
static std::optional<Next> WhatComesFirst(const TasksWindowInfo& info) {
  // No value means that the window opens: here to show that it is loading, below to wait for a
  // busy service or to show a task that has nothing to say first.
  if (!DwTasks::Current().Running()) return std::nullopt;
  const std::vector<DwTask> tasks = FindTasks(info);
  const DwTask* const task = TasksWindowLauncher::GetHighlightedTask(tasks);
  if (!task && DwTasks::Current().IsBusy()) return std::nullopt;
  if (!task) return Next{.speaker = 0, .go = SayComingSoon};
  return task->WantsToSpeak() ? std::optional(Next{.speaker = task->id, .go = nullptr}) : std::nullopt;
}

// One window follows another once that has gone.
static Task<> LeadThrough(TasksWindowInfo info, std::function<void()> onClosed) {
  DwTasks& tasks = DwTasks::Current();
  // Shared with onNext, which the window calls while this coroutine waits.
  const auto next = std::make_shared<std::optional<Next>>(WhatComesFirst(info));
  info.onNext = [next](const Next& chosen) { *next = chosen; };
  if (!*next) co_await DwTasksWindow::ShowAsync(info);
  while (*next && (*next)->speaker != 0) {
    info.currentTask = (*next)->speaker;
    // Emptied before the next windows, so that one closed without a choice ends the loop.
    next->reset();
    const DwTask* const task = tasks.Find(info.currentTask);
    // If the task has gone or its dialogue ended without a tap, it isn't marked and can speak
    // another time. The caller's onClosed is still fired below.
    if (!task || !co_await DwDialogueWindow::Speak(*task)) break;
    // Has to come before the window opens. A task that is still new would want to speak again, and
    // Select would lead straight back to the dialogue.
    tasks.MarkAsNotNew(info.currentTask);
    co_await DwTasksWindow::ShowAsync(info);
  }
  if (*next) Fire((*next)->go);
  Fire(onClosed);
}

void DwTasksWindow::Open(std::function<void()> onClosed) {
  DwTasks::Current().Run(LeadThrough({}, std::move(onClosed)));
}

Task<> DwTasksWindow::OpenToEnd() {
  const Answer<> isLeft;
  Open(isLeft.Success());
  co_await isLeft;
}

void DwTasksWindow::ShowTaskCompletedWindow(std::vector<int> tasks, std::function<void()> onClosed) {
  DwTasks::Current().Run(
      LeadThrough({.currentTask = 0, .only = std::move(tasks), .onNext = nullptr}, std::move(onClosed)));
}

// --- A token

void TasksScrollItem::Set(const DwTask& task, float progress, std::function<void()> onPress) {
  // A row may be given another task. Forgetting the selection then makes its arrow animate anew.
  if (std::exchange(_task, task.id) != task.id) _isSelected.reset();
  _onPress = std::move(onPress);
  questItemSprite->ShowNamed(TasksWindowLauncher::GetTabItemCode(task));
  radialProgress->SetFill(progress);
  radialProgress->Owner().SetActive(progress > 0);
  checkMark->SetActive(task.isCompleted);
}

void TasksScrollItem::SetSelectedAndNewStatus(bool isSelected, bool isNew) {
  selectedBack->SetActive(isSelected);
  notSelectedBack->SetActive(!isSelected);
  newMarker->SetActive(isNew);
  // This runs with each redraw, so the arrow is triggered on a change alone. An unset value equals
  // neither true nor false, so the first call goes through.
  if (_isSelected == isSelected) return;
  _isSelected = isSelected;
  // Clears the opposite trigger, which may still be pending after a quick change.
  arrowAnimator->ResetTrigger(isSelected ? "Disapear" : "Appear");
  arrowAnimator->SetTrigger(isSelected ? "Appear" : "Disapear");
}

// --- Who asks

void TasksWindowCharacter::ShowFirst(int64_t id) {
  _character = id;
  OnManagerDisappearedInChangeAnimation();
}

void TasksWindowCharacter::Show(int64_t id) {
  if (std::exchange(_character, id) == id) return ShowFirst(id);  // their name may have come only now
  // The new picture isn't set here but when the animation has hidden the old one. That step reads
  // _character, so after several quick changes the last one shows.
  animator->SetTrigger("ManagerChange");
}

void TasksWindowCharacter::OnManagerDisappearedInChangeAnimation() {
  const DwCharacter* const character = DwCharacters::Current().Find(_character);
  characterSprite->Owner().SetActive(character && characterSprite->ShowNamed("tasks/" + character->graphics));
  characterName->SetText(character ? character->name : "");
}

// --- The window

void DwTasksWindow::Fill(const TasksWindowInfo& info) {
  _currentTask = info.currentTask;
  // 0 stands for no note shown yet. ShowNote and OnState both depend on it.
  _shownTask = 0;
  _isClaiming = _isLeaving = false;
  DwTasks& tasks = DwTasks::Current();
  if (!tasks.Running()) tasks.RequestInitialConfig();
  // The other services may change before the tasks are known, and OnState needs the tasks.
  const auto update = [this] {
    if (DwTasks::Current().Running()) OnState();
  };
  _changes += DwCharacters::Current().OnChange.Connect(update);
  _changes += DwCollections::Current().OnChange.Connect(update);
  _changes += DwUserCollections::Current().OnChange.Connect(update);
  _changes += DwSlots::Current().OnChange.Connect(update);
  // Comes last, so that the fields are reset before a state of the tasks can arrive.
  Follow(tasks);
}

void DwTasksWindow::OnClosed() {
  _changes.Clear();
  BaseEventWindow::OnClosed();
}

// The server hasn't told yet, and is being asked.
void DwTasksWindow::OnEventOver() {
  content->SetActive(false);
  loading->SetActive(true);
}

void DwTasksWindow::LeadOn(Next next) {
  // The first choice counts. The flag also keeps OnState from redrawing a window that is about to
  // go.
  if (std::exchange(_isLeaving, true)) return;
  // Stored before Close, because LeadThrough reads it once the window has gone.
  Fire(Opened().onNext, next);
  Close();
}

void DwTasksWindow::OnState() {
  if (_isLeaving) return;
  const std::vector<DwTask> tasks = FindTasks(Opened());
  const auto current = std::ranges::find(tasks, _currentTask, &DwTask::id);
  // While a reward is being collected the note stays. Once its task has left the list it plays its
  // ending, and ClaimReward calls here again for the next one.
  if (_isClaiming) {
    if (current == tasks.end()) noteAnimator->SetTrigger("Complete");
    return;
  }
  const DwTask* const task =
      current != tasks.end() ? &*current : TasksWindowLauncher::GetHighlightedTask(tasks);
  if (!task && DwTasks::Current().IsBusy()) return OnEventOver();
  // After a note was shown the window simply closes. If there was none, the player is told what
  // comes instead.
  if (!task) return _shownTask != 0 ? Close() : LeadOn({.speaker = 0, .go = SayComingSoon});
  // Select makes the task current and no longer new, then a redraw follows, which passes this
  // line. This is what ends the round between the two.
  if (task->id != _currentTask || task->isNew) return Select(*task);
  content->SetActive(true);
  loading->SetActive(false);
  constexpr float roomFor = 5;  // more tokens are smaller
  // Up to five tokens keep their full size, and eight are scaled to 5 / 8 = 0.625.
  items->transform.SetScale(std::min(1.f, roomFor / float(tasks.size())));
  ui::ShowRows(*items, *items->Find<TasksScrollItem>(SceneObject::Among::All), tasks,
               [this](TasksScrollItem& item, const DwTask& one) {
                 // The task is captured by value, since the list is local and a press comes later.
                 item.Set(one, TasksWindowLauncher::CalcTaskProgress(one), [this, one] { Select(one); });
                 item.SetSelectedAndNewStatus(one.id == _currentTask, one.isNew);
               });
  ShowNote(*task);
}

void DwTasksWindow::Select(const DwTask& task) {
  TasksWindowLauncher::SaveLastSelectedTask(task);
  if (task.WantsToSpeak()) return LeadOn({.speaker = task.id, .go = nullptr});
  _currentTask = task.id;
  if (task.isCompleted) ui::AudioPlayer::PlayOneShotAfterDelay(taskCompleteSound, taskSoundDelay);
  // The new state brings OnState by itself, so it isn't called here.
  if (task.isNew) return DwTasks::Current().MarkAsNotNew(task.id);  // which is a new state
  OnState();
}

void DwTasksWindow::ShowNote(const DwTask& task) {
  for (const auto& tab : tabs) tab->Set(task);
  taskTitle->SetText(task.title);
  // The first character appears without the change animation. This is tested before _shownTask is
  // set below.
  if (_shownTask == 0)
    character->ShowFirst(task.characterId);
  else
    character->Show(task.characterId);
  if (std::exchange(_shownTask, task.id) != task.id) noteAnimator->SetTrigger("Appear");
}

// --- Its buttons

void DwTasksWindow::PressGoToQuest() {
  const DwTask* const task = DwTasks::Current().Find(_currentTask);
  // The task is copied, because go runs after the window has closed, when the list may be another.
  if (task) LeadOn({.speaker = 0, .go = [task = *task] { TasksWindowLauncher::OnTaskSelected(task); }});
}

void DwTasksWindow::PressCompleteQuest() {
  const DwTask* const task = DwTasks::Current().Find(_currentTask);
  if (task && task->isCompleted && !_isClaiming) Run(ClaimReward(*task));
}

// The next task shows once this one's note has gone.
Task<> DwTasksWindow::ClaimReward(DwTask task) {
  _isClaiming = true;
  // Resets the flag even if the coroutine ends early.
  const Finally end([this] { _isClaiming = false; });
  const bool isPaid = co_await DwTasks::Current().GetAward(claimButton, task.id);
  if (isPaid) TasksWindowLauncher::TryShowNotificationAsk(task.id);
  // Needed before OnState, which would otherwise stop at the claiming branch; the Finally acts too
  // late for that.
  _isClaiming = false;
  // A paid task is let go, so OnState picks the highlighted one. An unpaid one stays current and
  // can be claimed again.
  if (isPaid) _currentTask = 0;
  OnState();
}

}  // namespace sibling::canal
