/*
 * Moves times to better moments. An EventTimeList puts the times of several schedules in one
 * order, and schedulers walk through it and write straight into those schedules, which must
 * therefore outlive the list. Exact times are never moved, though a gap is still kept after them.
 */
#include "Schedule.h"

#include <algorithm>
#include <cmath>

#include "engine/World.h"
#include "framework/frame/NightShift.h"

namespace notifications {

using namespace std::chrono;
using engine::LocalTime;

static Moment FromSeconds(double utc) { return Moment(seconds(std::llround(utc))); }

// Rounded down: 100.7 is 100, as second 101 hasn't come yet.
Moment Now() { return FromSeconds(std::floor(engine::World::Current().Now().utc)); }
LocalTime::Moment ToLocalTime(Moment moment) {
  return LocalTime::FromUtc(double(moment.time_since_epoch().count()));
}
Moment FromLocalTime(LocalTime::Moment time) { return FromSeconds(LocalTime::ToUtc(time)); }

EventTimeList::EventTimeList(const std::vector<EventSchedule*>& schedules) {
  for (EventSchedule* schedule : schedules)
    for (size_t i = 0; i < schedule->eventTimes.size(); ++i) emplace_back(*schedule, i);
  std::ranges::stable_sort(*this, {}, &EventTime::Time);
}

IScheduler CompositionOfSchedulers(std::vector<IScheduler> schedulers) {
  // The list isn't sorted again in between. If the night moves 23:30 and 02:00 both to 07:00, a
  // gap of 15 minutes then makes them 07:00 and 07:15.
  return [schedulers = std::move(schedulers)](EventTimeList& times) {
    for (const IScheduler& schedule : schedulers) schedule(times);
  };
}

IScheduler EventTimeRemapper(std::function<Moment(Moment time)> remapTime) {
  return [remapTime = std::move(remapTime)](EventTimeList& times) {
    for (EventTime& time : times)
      if (time.CanBeRescheduled()) time.MoveTo(remapTime(time.Time()));
  };
}

IScheduler SplitSameTimeNotifScheduler(minutes minGap) {
  return [minGap](EventTimeList& times) {
    // One gap before now, so the first time may be now itself.
    Moment previous = Now() - minGap;
    for (EventTime& time : times) {
      if (time.CanBeRescheduled()) time.MoveTo(std::max(time.Time(), previous + minGap));
      // An exact time long past counts as one gap ago, or the next could land before now.
      previous = std::max(time.Time(), Now() - minGap);
    }
  };
}

IScheduler NightScheduler(double nightStart, double nightEnd, double notAffectedMinutes) {
  const framework::NightShift night(nightStart, nightEnd, notAffectedMinutes);
  return EventTimeRemapper([night](Moment time) {
    const framework::DateTime before{.time = ToLocalTime(time), .kind = framework::DateTime::Kind::Local};
    const framework::DateTime after = night.MoveTimeToNextMorning(before);
    // An unmoved time isn't converted back, because a local hour that occurs twice in autumn could
    // give another moment.
    return after == before ? time : FromLocalTime(time_point_cast<microseconds>(after.time));
  });
}

}  // namespace notifications
