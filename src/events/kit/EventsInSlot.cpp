#include "EventsInSlot.h"

#include <cmath>

#include "EventView.h"
#include "app/features/LateNews.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"

namespace events {

using namespace engine;

REGISTER(EventPagesInSlot)
REGISTER(EventNewsParser)
REGISTER(EventSpinWatcher)
REGISTER(GivesWayToVideo)
static const ui::PartOfPlace inSlot("Slot", "events/slot");

void EventPagesInSlot::OnStart() {
  EventsInPlace::OnStart();
  for (TimedEvent* event : TimedEvent::All())
    if (event->names.isHintUrgent)
      _urgent += event->OnChange.Connect([this, id = event->Id()] { panel->ForceShow(id); });
}

std::string EventPagesInSlot::LookOf(const TimedEvent& event) const {
  return event.HasHint() ? event.PathOf(event.names.hint) : "";
}

void EventPagesInSlot::Hang(TimedEvent& event, SceneObject& look) {
  const auto page = look.Get<AbstractFeaturesInfoHintView>();
  if (!page->arrow) {
    page->arrow = &clock->Clone(look);
    page->arrow->Get<IEventView>()->Show(event);
  }
  panel->AddHintContent(event.Id(), *page);
  const bool isUrgent = event.names.isHintUrgent;
  if (!_wasOpened || isUrgent) panel->ForceShow(event.Id(), !isUrgent);
}

void EventPagesInSlot::TakeDown(const TimedEvent& event) { panel->RemoveHintContent(event.Id()); }

void EventNewsParser::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }

// How many fifths of each task the player has done; all of them only when it is over.
static std::vector<int> ProgressOf(const TimedEvent& event) {
  std::vector<int> progress;
  for (const SlotXDailyMission* task : event.CurrentTasks())
    progress.push_back(task->finished ? 5 : std::min(int(task->Part() * 5), 4));
  return progress;
}

std::shared_ptr<app::IAction> EventNewsParser::TryParse(const app::INotificationsContainer& notifications,
                                                        Ref<app::ISlotMachine>) {
  using app::NotificationsContainerExtensions::GetNotifications;
  std::vector<std::pair<Ref<TimedEvent>, std::vector<framework::JsonObject>>> all;
  for (TimedEvent* event : TimedEvent::All())
    if (!event->names.news.empty())
      all.emplace_back(event, GetNotifications(&notifications, event->names.news));

  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  const auto tell = [=, this, actions = actions.get(),  // which play this
                     arrivedAt = app::LateNews::SlotAnswerAt()] {
    const app::LateNews late(arrivedAt);
    const auto spins = Owner().Get<EventSpinWatcher>();
    for (const auto& [event, news] : all) {
      if (!event) continue;
      // Nothing is known yet where a bonus game goes on that an earlier visit has left.
      auto& known = spins->knownProgress.try_emplace(event->Id(), ProgressOf(*event)).first->second;
      event->OnSpinNews(news);
      const auto before = std::exchange(known, ProgressOf(*event));
      if (const auto action = ShowProgress(*event, before, known)) actions->AppendAction(action);
    }
  };
  actions->AppendAction(std::make_shared<app::AnonymousAction>(IfAlive(this, tell)));
  return actions;
}

// The task after a finished one waits until the player begins it: then there is none.
std::shared_ptr<app::IAction> EventNewsParser::ShowProgress(TimedEvent& event, std::vector<int> before,
                                                            std::vector<int> now) {
  if (now.empty() && event.Running()) now.assign(before.size(), 5);
  before.resize(now.size());
  if (std::ranges::equal(now, before, std::less_equal())) return nullptr;
  if (std::ranges::count(now, 5) == std::ssize(now))
    return std::make_shared<app::CoroutineAction>(
        [this, event = Ref<TimedEvent>(&event)] { return ShowTasksDone(event); }, this);
  return std::make_shared<app::AnonymousAction>(
      IfAlive(this, [this, id = event.Id()] { panel->ForceShow(id); }));
}

Task<> EventNewsParser::ShowTasksDone(Ref<TimedEvent> event) {
  panel->ForceShow(event->Id());
  co_await Seconds(windowOpenDelay);
  if (!event || !event->Running() || !event->CanOpenAtOnce()) co_return;
  const Answer<> isClosed;
  event->OpenWindow("Slot", isClosed.Success());
  co_await isClosed;
}

void EventSpinWatcher::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }
bool EventSpinWatcher::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  if (info.parameters->IsReSpin()) return false;  // it came with the spin's answer
  for (TimedEvent* event : TimedEvent::All()) {
    event->OnSpinStart();
    knownProgress[event->Id()] = ProgressOf(*event);
  }
  return false;
}

void GivesWayToVideo::OnUpdate() {
  if (!_video) _video = Owner().Scene()->Find<commerce::UIVideoAdButton>();
  const bool isOffered = _video && _video->buttonView->Owner().IsActive();
  if (std::exchange(_isAway, isOffered) != isOffered) Tween::Scale(Owner(), isOffered ? 0 : 1, 0.2);
}

}  // namespace events
