#pragma once

#include <map>

#include "EventView.h"

namespace events {

// Loads the looks that events have for a place, shows those of the events that run, and nothing of the
// others: a template that is broken hurts its own event alone.
class EventsInPlace : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(EventsInPlace, (Component))

 protected:
  // The template of an event for this place; empty where it has none, or nothing to show now.
  virtual std::string LookOf(const TimedEvent& event) const = 0;
  virtual void Hang(TimedEvent& event, engine::SceneObject& look) = 0;
  virtual void TakeDown(const TimedEvent& event) = 0;  // and destroy the look

 private:
  struct Shown {
    std::string path;
    engine::Ref<engine::SceneObject> holder;  // keeps the look's bundle loaded
    bool hangs = false;                       // else the look is on its way
  };
  void UpdateAll();
  void Update(TimedEvent& event);
  void Forget(const TimedEvent& event);
  engine::Task<> Load(engine::Ref<TimedEvent> event, std::string path);

  std::map<const TimedEvent*, Shown> _shown;
  bool _hasStarted = false;
  engine::Connections _events;
};

// Buttons and banners of events, which take turns in a place of the lobby, or above MAX BET in a slot.
class EventsInTurns : public EventsInPlace {
 public:
  enum class Place { UpperBanner, LowerBanner, LeftCorner, RightCorner, SlotButton };
  Place place = Place::UpperBanner;
  DESCRIBE(EventsInTurns, (EventsInPlace), place)

 protected:
  std::string LookOf(const TimedEvent& event) const override;
  void Hang(TimedEvent& event, engine::SceneObject& look) override;
  void TakeDown(const TimedEvent& event) override;
};
DESCRIBE_ENUM(EventsInTurns::Place, UpperBanner, LowerBanner, LeftCorner, RightCorner, SlotButton)

// Opens the windows that events want to open by themselves: one at each visit to the lobby, so that the
// player isn't met by a row of them. Some lead into a scene of their own, and tear nobody out of a window.
class EventWindowsInLobby : public engine::Component {
 public:
  void OnStart() override { Run(OpenOne()); }
  DESCRIBE(EventWindowsInLobby, (Component))

 private:
  engine::Task<> OpenOne();
};

}  // namespace events
