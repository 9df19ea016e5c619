#include "HintsManager.h"

#include <algorithm>

#include "engine/World.h"

namespace ui {

using namespace engine;

static const PerWorld<HintsManager> manager;
HintsManager& HintsManager::Current() { return *manager; }

HintsManager::HintsManager() {
  World& world = World::Current();
  _connections += world.Input.Connect([this] {
    for (auto& [group, queue] : _hintQueues) queue.Update();
  });
  _connections += world.scenes.SceneLoaded.Connect([this](SceneObject&, bool additive) {
    if (!additive) _hintQueues.clear();
  });
}

void HintsManager::ShowHint(Ref<IHintView> hint, std::function<void()> showHintAction) {
  _hintQueues[hint->Group()].Add({hint, std::move(showHintAction)});
}

void HintsManager::HintQueue::Add(HintData data) {
  std::erase_if(waiting, [](const HintData& each) { return !each.hint; });
  if (current == data.hint || std::ranges::count(waiting, data.hint, &HintData::hint) > 0) return;
  const auto priority = [](const HintData& each) { return each.hint->HintPriority(); };
  if (priority(data) != 0) {
    waiting.insert(std::ranges::lower_bound(waiting, priority(data), {}, priority), std::move(data));
    return;
  }
  if (current && current->HintPriority() != 0) current->Stop();
  Show(data);
}

void HintsManager::HintQueue::Update() {
  if (current && current->InProgress()) return;
  current = nullptr;
  std::erase_if(waiting, [](const HintData& each) { return !each.hint; });
  if (waiting.empty()) return;
  const HintData next = std::move(waiting.front());
  waiting.erase(waiting.begin());
  Show(next);
}

void HintsManager::HintQueue::Show(const HintData& data) {
  current = data.hint;
  World::Current().Guard(data.showHintAction);
}

}  // namespace ui
