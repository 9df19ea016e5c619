#pragma once

#include <functional>
#include <optional>

#include "engine/Answer.h"
#include "engine/World.h"

namespace social {

template <class T>
engine::Task<> Deliver(engine::Task<T> task, std::function<void(T)> receiver) {
  receiver(co_await task);
}

// Waits no longer than that for a task. Gives nothing when it takes longer, or fails.
template <class T>
engine::Task<std::optional<T>> Within(double seconds, engine::Task<T> task) {
  const engine::Answer<T> answer;
  engine::Tasks tasks;
  const engine::TaskHandle handle = tasks.Run(Deliver<T>(std::move(task), answer.Success()));
  const double end = engine::World::Current().Now().game + seconds;
  co_await engine::Until([&] { return !handle.IsRunning() || engine::World::Current().Now().game >= end; });
  tasks.StopAll();
  co_return co_await answer;
}

}  // namespace social
