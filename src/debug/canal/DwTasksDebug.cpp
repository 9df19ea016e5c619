#include "DwTasksDebug.h"

#include <algorithm>
#include <array>

#include "TellServer.h"
#include "app/services/Projects.h"
#include "lobby/tutorial/Tutorial.h"
#include "lobby/tutorial/TutorialSystem.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "sibling/canal/tasks/DwTasksWindow.h"

namespace debug {

using namespace sibling::canal;

void DwTasksDebug::MetaGameTestOn() {
  SetCurrent(std::make_shared<DwTasksDebug>());
  framework::Log::Trace("Tasks are done when they are chosen");
}
void DwTasksDebug::MetaGameTestOff() {
  SetCurrent(nullptr);
  framework::Log::Trace("Tasks are done by playing");
}

// None of them is to interrupt the test, but those that it may be about.
static void EndTutorials() {
  constexpr std::array<std::string_view, 4> kept{"GldKeyInLobby", "GoldKeyTaskCompleteW",
                                                 "GoldKeyInTasksWindow", "GoldKeySilverKey"};
  auto* const tutorials = app::ServiceProvider::tutorialSystem.Find();
  if (!tutorials) return;
  for (const auto& [name, tutorial] : lobby::AllTutorials())
    if (!std::ranges::count(kept, name) && app::IsInProject(tutorial.where) && !tutorials->IsCompleted(name))
      tutorials->MarkTutorialAsCompleted(name);
}

// As at the end of a quest: the finds first, then the slots, and then the player sees that the task is done.
void DwTasksDebug::CompleteTask(const DwTask& task) {
  const auto showTasks = [](const DwTasks::State&) { DwTasksWindow::Open(); };
  const auto refresh = [showTasks] {
    DwUserCollections::Current().RequestConfig();
    DwSlots::Current().RequestConfig();
    DwTasks::Current().RequestConfig(showTasks, nullptr);
  };
  TellServer("y_slots.debug.finishTask", {{"taskId", task.id}}, refresh);
  EndTutorials();
}

}  // namespace debug
