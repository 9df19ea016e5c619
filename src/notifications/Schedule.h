#pragma once

#include <chrono>
#include <functional>
#include <vector>

#include "engine/platform/LocalTime.h"

namespace notifications {

// Universal time, by the device's clock: neither another zone nor the change to summer time moves it.
using Moment = std::chrono::sys_seconds;

Moment Now();
engine::LocalTime::Moment ToLocalTime(Moment moment);  // what the player's clock shows then
Moment FromLocalTime(engine::LocalTime::Moment time);

// When something is wanted to happen.
struct EventSchedule {
  std::vector<Moment> eventTimes;
  bool canBeRescheduled = true;   // else the times are exact
  Moment latest = Moment::max();  // for times that may be moved
  bool IsMissedBy(Moment time) const { return canBeRescheduled ? time > latest : time < Now(); }
};

// One time of a schedule. Moving it changes the schedule.
class EventTime {
 public:
  EventTime(EventSchedule& schedule, size_t index) : _schedule(&schedule), _index(index) {}

  Moment Time() const { return _schedule->eventTimes[_index]; }
  bool CanBeRescheduled() const { return _schedule->canBeRescheduled; }
  void MoveTo(Moment time) { _schedule->eventTimes[_index] = time; }

 private:
  EventSchedule* _schedule;
  size_t _index;
};

// The times of several schedules, the earliest first. They stay in this order when some are moved.
class EventTimeList : public std::vector<EventTime> {
 public:
  explicit EventTimeList(const std::vector<EventSchedule*>& schedules);
};

// Finds better moments for those times that may be moved.
using IScheduler = std::function<void(EventTimeList& times)>;

IScheduler CompositionOfSchedulers(std::vector<IScheduler> schedulers);  // one after the other
IScheduler EventTimeRemapper(std::function<Moment(Moment time)> remapTime);
// Leaves at least this gap between a time and the one before it. What is due already happens now.
IScheduler SplitSameTimeNotifScheduler(std::chrono::minutes minGap);
// Lets the night's times wait for the morning where the player is.
IScheduler NightScheduler(double nightStart, double nightEnd, double notAffectedMinutes);

}  // namespace notifications
