#pragma once

#include <algorithm>
#include <deque>
#include <map>

#include "engine/World.h"

namespace framework {

// Tells which of many repeated events can be left out: those whose tag came `count` times already within the
// last `seconds`. Omitted ones count as well, so a steady stream stays silent until it pauses.
template <class T>
class EventThinner {
 public:
  EventThinner(int count, double seconds) : _count(size_t(std::max(count, 1))), _seconds(seconds) {}

  bool IsShouldBeOmitted(const T& tag, bool autoRegister) {
    const bool omitted = CanOmit(tag);
    if (autoRegister) RegisterEvent(tag);
    return omitted;
  }
  bool CanOmit(const T& tag) const {
    const auto times = _events.find(tag);
    return times != _events.end() && times->second.size() == _count && IsRecent(times->second.front());
  }
  void RegisterEvent(const T& tag) {
    std::erase_if(_events, [&](const auto& entry) { return !IsRecent(entry.second.back()); });
    auto& times = _events[tag];
    times.push_back(Now());
    if (times.size() > _count) times.pop_front();
  }

 private:
  static double Now() { return engine::World::Current().Now().real; }
  bool IsRecent(double time) const { return Now() - time < _seconds; }

  size_t _count;
  double _seconds;
  std::map<T, std::deque<double>> _events;  // the last times of each tag
};

}  // namespace framework
