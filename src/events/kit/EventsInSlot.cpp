/*
 * Shows the events' pages in a slot's panel and tells after a spin how far the player has come. At
 * the start of a spin the progress is noted as told. The news in the answer is collected while
 * parsing, but reaches the events only when its action plays. What has grown since then brings up
 * the event's page, or its window too when all tasks are done. Apart from this, a small component
 * makes room for the video button.
 */
#include "EventsInSlot.h"

#include <cmath>

#include "EventView.h"
#include "app/features/LateNews.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "slot_machine/machine/PlayedSlot.h"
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
  // An urgent event brings its page forward with each change of its state, not just when the page
  // is first hung.
  for (TimedEvent* event : TimedEvent::All())
    if (event->names.isHintUrgent)
      _urgent += event->OnChange.Connect([this, id = event->Id()] { panel->ForceShow(id); });
}

// An empty path makes the base class take the page down, so an event that loses its hint loses its
// page at its next change.
std::string EventPagesInSlot::LookOf(const TimedEvent& event) const {
  return event.HasHint() ? event.PathOf(event.names.hint) : "";
}

void EventPagesInSlot::Hang(TimedEvent& event, SceneObject& look) {
  const auto page = look.Get<AbstractFeaturesInfoHintView>();
  // A template without an arrow gets a copy of the clock, which follows the event as a view of its
  // own.
  if (!page->arrow) {
    page->arrow = &clock->Clone(look);
    page->arrow->Get<IEventView>()->Show(event);
  }
  panel->AddHintContent(event.Id(), *page);
  const bool isUrgent = event.names.isHintUrgent;
  // Once an urgent page was hung, later ones that aren't urgent are added without being brought
  // forward. Urgent ones still are.
  if (!_wasOpened || isUrgent) panel->ForceShow(event.Id(), !isUrgent);
  _wasOpened |= isUrgent;
}

void EventPagesInSlot::TakeDown(const TimedEvent& event) { panel->RemoveHintContent(event.Id()); }

void EventNewsParser::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }

// Done means that each entry is 5: {5, 5} is, {5, 3} isn't. An empty list counts as done too.
static bool AreDone(const std::vector<int>& progress) {
  return std::ranges::count(progress, 5) == std::ssize(progress);
}

std::shared_ptr<app::IAction> EventNewsParser::TryParse(const app::INotificationsContainer& notifications,
                                                        Ref<app::ISlotMachine>) {
  using app::NotificationsContainerExtensions::GetNotifications;
  std::vector<std::pair<Ref<TimedEvent>, std::vector<framework::JsonObject>>> all;
  for (TimedEvent* event : TimedEvent::All())
    if (!event->names.news.empty())
      all.emplace_back(event, GetNotifications(&notifications, event->names.news));

  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  // The list owns the action that holds this lambda. A shared pointer back to the list would keep
  // both alive for good, so a plain one is captured.
  const auto tell = [=, this, actions = actions.get(),  // which play this
                     arrivedAt = app::LateNews::SlotAnswerAt()] {
    const app::LateNews late(arrivedAt);
    for (const auto& [event, news] : all) {
      if (!event) continue;
      // Nothing was told yet where a bonus game goes on that an earlier run has left.
      const std::vector<int> before = event->toldProgress.value_or(event->Progress());
      // The progress before has to be read first, since this call may move it.
      event->OnSpinNews(news);
      const std::vector<int> now = event->Progress();
      event->toldProgress = now;
      if (const auto action = ShowProgress(*event, before, now)) actions->AppendAction(action);
    }
  };
  actions->AppendAction(std::make_shared<app::AnonymousAction>(IfAlive(this, tell)));
  return actions;
}

// The task after a finished one waits until the player begins it: then there is none.
std::shared_ptr<app::IAction> EventNewsParser::ShowProgress(TimedEvent& event, std::vector<int> before,
                                                            std::vector<int> now) {
  // With {5, 3} before and nothing now, the running event has finished its tasks: now becomes {5,
  // 5}, which is more than before and done. An event that isn't running keeps its empty list, and
  // nothing is told.
  if (now.empty() && event.Running()) now.assign(before.size(), 5);
  // Missing entries count as 0, so {0, 2} after an empty list is progress and {0, 0} is not.
  before.resize(now.size());
  if (std::ranges::equal(now, before, std::less_equal())) return nullptr;
  if (AreDone(now))
    return std::make_shared<app::CoroutineAction>(
        [this, event = Ref<TimedEvent>(&event)] { return ShowTasksDone(event); }, this);
  return std::make_shared<app::AnonymousAction>(
      IfAlive(this, [this, id = event.Id()] { panel->ForceShow(id); }));
}

Task<> EventNewsParser::ShowTasksDone(Ref<TimedEvent> event) {
  panel->ForceShow(event->Id());
  co_await Seconds(windowOpenDelay);
  // Asked after the pause, during which the event may have ended.
  if (!event || !event->Running() || !event->CanOpenAtOnce()) co_return;
  if (slot_machine::IsInDuel(slot_machine::FindPlayedSlot())) co_return;
  const Answer<> isClosed;
  event->OpenWindow("Slot", isClosed.Success());
  co_await isClosed;
}

void EventSpinWatcher::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }
bool EventSpinWatcher::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  if (info.parameters->IsReSpin()) return false;  // it came with the spin's answer
  for (TimedEvent* event : TimedEvent::All()) {
    event->OnSpinStart();
    // What was done by a spin that the player left, or whose answer got lost, is still to be told.
    const std::vector<int> now = event->Progress();
    auto& told = event->toldProgress;
    // The old value stays only if it wasn't done and the new one is. From {3, 5} to {5, 5} it
    // stays, so the next news still finds the step to tell; from {3} to {4}, or from {5, 5} to
    // {0}, the new one replaces it.
    if (!told || AreDone(*told) || !AreDone(now)) told = now;
  }
  return false;
}

void GivesWayToVideo::OnUpdate() {
  if (!_video) _video = Owner().Scene()->Find<commerce::UIVideoAdButton>();
  const bool isOffered = _video && _video->buttonView->Owner().IsActive();
  // The exchange compares with the last update, so the tween starts once per change and not in
  // every frame.
  if (std::exchange(_isAway, isOffered) != isOffered) Tween::Scale(Owner(), isOffered ? 0 : 1, 0.2);
}

}  // namespace events
