/*
 * Refreshes at once, or queues the updater and has the dispatcher call Queue::Update later. The
 * queue is kept per world.
 */
#include "StateUpdater.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/World.h"
#include "framework/frame/EventDispatcher.h"

namespace framework {

struct StateUpdater::Queue : engine::Object {
  void Update() {
    // Taking the list first lets a refresh queue new updaters without disturbing this walk.
    auto waiting = std::exchange(updaters, {});
    // Null references must go before the sort reads their order.
    std::erase(waiting, nullptr);
    std::ranges::stable_sort(waiting, {}, [](const auto& updater) { return updater->order; });
    for (const auto& updater : waiting)
      engine::World::Current().Guard([&] {
        // An earlier refresh may have destroyed this one.
        if (updater) updater->OnUpdateState();
      });
  }
  std::vector<engine::Ref<StateUpdater>> updaters;
};

void StateUpdater::UpdateState(bool priorityCall) {
  if (!priorityCall) return OnUpdateState();
  static const engine::PerWorld<Queue> queue;
  queue->updaters.push_back(this);
  if (const auto dispatcher = EventDispatcher::Instance())
    dispatcher->AddSingleCall({&*queue, &Queue::Update});
}

}  // namespace framework
