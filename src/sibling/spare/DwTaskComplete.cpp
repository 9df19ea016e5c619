/*
 * Makes the step of a spin that shows completed tasks and lasts until their window is done with.
 * Nothing reports the end: a shared token lives in the callbacks, and the step is in progress as
 * long as one of them holds it.
 */
#include "DwTaskComplete.h"

#include "app/slot/Actions.h"
#include "sibling/canal/tasks/DwTasksWindow.h"

namespace sibling::canal {

namespace {

class DwTaskCompleteHandler : public app::IAction {
 public:
  explicit DwTaskCompleteHandler(std::vector<int> completedTasks) : _tasks(std::move(completedTasks)) {}

  // However it ends, the last callback that could tell so goes with it.
  void Play() override {
    const auto isShown = std::make_shared<int>();
    _isShown = isShown;
    // Takes copies, so it needs nothing of the action when the answer comes.
    const auto show = [tasks = _tasks, isShown](const DwTasks::State&) {
      // The empty callback does its work by holding the token while the window keeps it.
      DwTasksWindow::ShowTaskCompletedWindow(tasks, [isShown] {});
    };
    DwTasks::Current().RequestConfig(show, nullptr);
  }
  // Also false before Play, when there is no token yet.
  bool InProgress() override { return !_isShown.expired(); }

 private:
  std::vector<int> _tasks;
  std::weak_ptr<int> _isShown;
};

}  // namespace

std::shared_ptr<app::IAction> DwTaskComplete::CreateTaskCompleteViewAction(std::vector<int> completedTasks) {
  if (completedTasks.empty()) return std::make_shared<app::EmptyAnimation>(0);
  return std::make_shared<DwTaskCompleteHandler>(std::move(completedTasks));
}

}  // namespace sibling::canal
