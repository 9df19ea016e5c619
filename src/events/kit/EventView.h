#pragma once

#include "FeaturesInfoHint.h"
#include "MissionView.h"
#include "TimedEvent.h"
#include "ui/texts/BaseTimer.h"

namespace events {

// Shows an event somewhere, from now on and with each new state: on a button, a banner or a page.
class IEventView {
 public:
  virtual ~IEventView() = default;
  virtual void Show(TimedEvent& event) = 0;
};

// What most events show of themselves: how long they last, and their window when they are tapped. It stands
// on the template's root.
class EventView : public engine::Component, public IEventView {
 public:
  void Show(TimedEvent& event) override;
  void ShowWhileRunning(TimedEvent& event);  // it isn't there otherwise
  void OpenWindow();

  engine::Ref<ui::BaseTimer> timer;  // none is possible
  DESCRIBE(EventView, (Component), timer, OpenWindow)

 protected:
  virtual void Refresh(TimedEvent& event);

 private:
  engine::Ref<TimedEvent> _event;
  engine::Connection _change, _running;
};

// The same for an event that has more to show:
//
//   class DiscountEventBankBanner : public EventViewOf<EventOf<DiscountEventConfig>> {
//     void Update(const DiscountEventConfig& now) override { ... }
template <class Event>
class EventViewOf : public EventView {
 public:
  DESCRIBE(EventViewOf, (EventView))

 protected:
  void Refresh(TimedEvent& event) override {
    EventView::Refresh(event);
    Update(dynamic_cast<Event&>(event).Now());
  }
  virtual void Update(const typename Event::Record& now) = 0;
};

// A page of the panel in a slot: how long the event lasts, and how far the player is with their task. It runs
// up to the new progress when the player can see it.
class EventHintPage : public AbstractFeaturesInfoHintView, public IEventView {
 public:
  void Show(TimedEvent& event) override;
  void OpenWindow();

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<MissionView> mission;  // none for an event without tasks
  void OnEnable() override { Refresh(); }
  DESCRIBE(EventHintPage, (AbstractFeaturesInfoHintView), timer, mission, OpenWindow)

 protected:
  virtual void Refresh();

  engine::Ref<TimedEvent> _event;

 private:
  engine::Connection _change;
};

}  // namespace events
