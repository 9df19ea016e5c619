/*
 * Keeps the canal's characters and the player's tasks as the server tells them, and changes the
 * tasks in between. Both lists are presenter states: readers look into the present one, while a
 * change copies it, edits the copy and sets that as the new state. Marking a task as seen works at
 * once and is then reported to the server, whose answer replaces the list. Pointers from Find lead
 * into the present state, so they shouldn't be kept across a change or a wait.
 */
#include "DwTasks.h"

#include <algorithm>

#include "app/connection/RequireMembers.h"
#include "app/services/Projects.h"

namespace sibling::canal {

using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::DuskwaterSlots};
static const events::AddEvent<DwCharacters> characters(app::PresenterInitializer::behindAll,
                                                       {.configuration = "y_slots.heroes", .answer = ""});
static const events::AddEvent<DwTasks> tasks(app::PresenterInitializer::behindAll,
                                             {.configuration = "y_slots.task.all",
                                              .answer = "",
                                              .news = "taskCompleted"});

// --- Characters

void DwCharacterList::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"heroes"});
  endIn = always;
}

const DwCharacter* DwCharacters::Find(int64_t id) const {
  if (!Running()) return nullptr;
  const auto found = std::ranges::find(Now().characters, id, &DwCharacter::id);
  return found == Now().characters.end() ? nullptr : &*found;
}

// --- Records

void DwTask::OnRead(const JsonObject& reply) {
  if (characterId == 0) throw framework::InvalidOperationError("Hero not set for task:" + std::to_string(id));
  const std::string type = reply.GetString("type");
  // The kind isn't among the described fields, so it is derived here: "item2" gives
  // SecondCollectionItem, while an empty or unknown word leads to the throw below.
  taskType = type == "item1"      ? DwTaskType::FirstCollectionItem
             : type == "item2"    ? DwTaskType::SecondCollectionItem
             : type == "openSlot" ? DwTaskType::OpenSlot
                                  : DwTaskType::Undefined;
  if (taskType == DwTaskType::Undefined)
    throw framework::OutOfRangeError("There is no such kind of task: " + type, "taskTypeText");
}

void DwTaskList::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"tasks"});
  tasks = ReadKnown<DwTask>(reply.GetArray("tasks"));
  // Lookups for the first task of a kind rely on this order: 9, 3, 5 becomes 3, 5, 9. Equal ids
  // keep the server's order.
  std::ranges::stable_sort(tasks, {}, &DwTask::id);
  endIn = always;
}

// --- Tasks

const std::vector<DwTask>& DwTasks::All() const {
  // Lets a reference be returned when there is no state. Empty therefore also means not told yet;
  // whoever must tell the two apart asks Running.
  static const std::vector<DwTask> none;
  return Running() ? Now().tasks : none;
}

const DwTask* DwTasks::Find(int id) const {
  const auto found = std::ranges::find(All(), id, &DwTask::id);
  return found == All().end() ? nullptr : &*found;
}

bool DwTasks::HasCompleted() const { return std::ranges::any_of(All(), &DwTask::isCompleted); }

int DwTasks::WantedSlot() const {
  const auto task = std::ranges::find(All(), DwTaskType::OpenSlot, &DwTask::taskType);
  return task == All().end() ? 0 : task->goal;
}

// Whoever asked before this answer gets an older list, which counts no more.
void DwTasks::MarkAsNotNew(int id) {
  const DwTask* const task = Find(id);
  if (!task || !task->isNew) return;
  // Read before SetState, after which the list no longer counts as old.
  const bool wasOld = IsOld();
  // The state is const and shared, so a copy is edited. The id is sure to be in it, as Find has
  // just found it. After SetState task may point into a released list, so from there on the id
  // alone is used.
  const auto list = std::make_shared<DwTaskList>(Now());
  std::ranges::find(list->tasks, id, &DwTask::id)->isNew = false;
  SetState(std::shared_ptr<const DwTaskList>(list));
  const auto read = [this](const JsonObject& reply) { return Read(reply); };
  // The number is taken after the local change and goes with the answer, so SetState can tell it
  // from older ones. IfAlive drops the answer if the presenter has gone.
  const std::function<void(State)> take =
      engine::IfAlive(this, [this, number = TakeNumber()](const State& state) { SetState(state, number); });
  const auto onError = engine::IfAlive(this, [this, wasOld](const std::string& error) {
    framework::Log::Error("The task stays new for the server: {0}", error);
    if (wasOld) RequestConfig();  // it counts as new by now, and nobody else asks
  });
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection, "y_slots.task.track", {{"id", id}}, read,
                         take, onError);
}

void DwTasks::MarkAllAsNotNew() {
  // Goes through a copy, because each marking replaces the list that All refers to. Every new task
  // sends its own command.
  for (const DwTask& task : std::vector(All())) MarkAsNotNew(task.id);
}

engine::Task<bool> DwTasks::GetAward(engine::Ref<engine::SceneObject> button, int id) {
  const DwTask* const task = Find(id);
  if (!task || !task->isCompleted) co_return false;
  co_return co_await Collect(button, {{app::ResourceType::Coins, task->rewardInCoins}}, "y_slots.task.award",
                             {{"id", id}});
}

// Each quest makes the list old, and its tasks are shown all the same. This one alone waits until the server
// has told whether it was paid.
void DwTasks::OnDoubt(const Deed& award) {
  if (!Running()) return;
  const auto list = std::make_shared<DwTaskList>(Now());
  std::erase_if(list->tasks, [&](const DwTask& task) { return task.id == award.arguments.GetInt("id"); });
  // Keeps the number of the present state, so this local edit doesn't pass for a newer answer from
  // the server.
  SetState(std::shared_ptr<const DwTaskList>(list), EventPresenter::StateNumber());
}

}  // namespace sibling::canal
