/*
 * Keeps waiting callbacks sorted by due time and calls those that are due on the dispatcher's
 * update. The update is connected when the first callback arrives and dropped with the last, so
 * Update() can rely on a front element.
 */
#include "Timer.h"

#include <algorithm>

#include "engine/World.h"
#include "framework/frame/EventDispatcher.h"
#include "framework/values/Errors.h"

namespace framework {

static double Now() { return engine::World::Current().Now().game; }

void Timer::Add(Callback<> callback, double period, int callsCount) {
  // The callback alone identifies an entry, whatever its period.
  if (HasCallback(callback)) throw Error("[Timer] callback already added to timer");
  _objects.push_back(std::make_shared<WaitObject>(std::move(callback), Now() + period, period, callsCount));
  Sort();
  if (_objects.size() > 1) return;
  if (const auto dispatcher = EventDispatcher::Instance())
    _update = dispatcher->OnUpdate.Connect([this] { Update(); });
}

bool Timer::Remove(const Callback<>& callback) { return Remove(Find(callback)); }

bool Timer::HasCallback(const Callback<>& callback) const { return Find(callback) != _objects.end(); }

// Callbacks add and remove others while this walks over a copy. Nobody is called twice, however late.
void Timer::Update() {
  const double now = Now();
  if (_objects.front()->nextCallTime > now) return;
  for (const auto& object : WaitObjects(_objects)) {
    if (object->nextCallTime > now) break;
    // An earlier callback may have removed this entry, so it must still be listed. The entry is
    // looked up again by pointer, so a callback that removed and re-added itself keeps its new
    // entry.
    if (std::ranges::count(_objects, object) && object->Call()) Remove(std::ranges::find(_objects, object));
  }
  Sort();
}

bool Timer::WaitObject::Call() {
  try {
    callback();
  } catch (...) {
    engine::World::Current().ReportError();
    return true;
  }
  // A count of 0 still gives one call; a negative count stays negative and goes on.
  if (callsCount > 0) --callsCount;
  // Counting from the due time, not from now, keeps late frames from shifting later calls.
  nextCallTime += period;
  return callsCount == 0 || !callback;
}

Timer::WaitObjects::const_iterator Timer::Find(const Callback<>& callback) const {
  return std::ranges::find_if(_objects, [&](const auto& object) { return object->callback == callback; });
}

bool Timer::Remove(WaitObjects::const_iterator object) {
  if (object == _objects.end()) return false;
  _objects.erase(object);
  if (_objects.empty()) _update.Drop();
  return true;
}

void Timer::Sort() {
  std::ranges::stable_sort(_objects, {}, [](const auto& object) { return object->nextCallTime; });
}

}  // namespace framework
