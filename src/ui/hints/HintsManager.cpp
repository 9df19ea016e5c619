/*
 * Keeps a queue for each HintGroup, with a current hint and a list of those that wait. Requests go
 * to the queue of the hint's group, which shows them at once or sorts them in by priority. The
 * world's Input event drives Update, which starts the next hint once the current one is over.
 * Loading a scene that isn't additive drops all queues.
 */
#include "HintsManager.h"

#include <algorithm>

#include "app/player/User.h"
#include "engine/World.h"
#include "ui/windows/WindowManager.h"

namespace ui {

using namespace engine;

static const PerWorld<HintsManager> manager;
HintsManager& HintsManager::Current() { return *manager; }

// What nobody has asked for leaves the start of a screen alone, open windows, and a player's very first spin
// until it is over.
static bool MayCardsCome() {
  const auto& windows = WindowManager::Current();
  if (!windows.CanOpenWindows() || windows.IsAnyWindowOpened() || !app::ServiceProvider::IsInitialized())
    return false;
  const auto* player = app::User::UserData();
  return player && player->exp != 0;
}

HintsManager::HintsManager() {
  World& world = World::Current();
  _connections += world.Input.Connect([this] {
    // Only cards can be held back. An action run from here may ask for a hint of a new group:
    // inserting into a std::map leaves the loop's iterator valid.
    for (auto& [group, queue] : _hintQueues) queue.Update(group != HintGroup::Cards || MayCardsCome());
  });
  _connections += world.scenes.SceneLoaded.Connect([this](SceneObject&, bool additive) {
    if (!additive) _hintQueues.clear();
  });
}

void HintsManager::ShowHint(Ref<IHintView> hint, std::function<void()> showHintAction) {
  // The hint must be alive here, as its group picks the queue; the queue is made at its first use.
  _hintQueues[hint->Group()].Add({hint, std::move(showHintAction)});
}

void HintsManager::ShowAtOnce(Ref<IHintView> hint, std::function<void()> showHintAction) {
  _hintQueues[hint->Group()].ShowAtOnce({hint, std::move(showHintAction)});
}

void HintsManager::ShowNext(Ref<IHintView> hint, std::function<void()> showHintAction) {
  _hintQueues[hint->Group()].ShowNext({hint, std::move(showHintAction)});
}

void HintsManager::Forget(const Ref<IHintView>& hint) { _hintQueues[hint->Group()].Forget(hint); }

bool HintsManager::Has(const Ref<IHintView>& hint) { return _hintQueues[hint->Group()].Has(hint); }

bool HintsManager::HintData::IsOutdated() const {
  const float patience = hint ? hint->Patience() : 0;
  // Asked for at 10 with a patience of 5, a hint is dropped once the game's time is past 15.
  return !hint || (patience > 0 && World::Current().Now().game > asked + patience);
}

// One that has just closed is still the current one until the next frame.
bool HintsManager::HintQueue::IsShown(const Ref<IHintView>& hint) const {
  return current == hint && current->InProgress();
}

bool HintsManager::HintQueue::Has(const Ref<IHintView>& hint) const {
  return IsShown(hint) || std::ranges::count(waiting, hint, &HintData::hint) > 0;
}

void HintsManager::HintQueue::Add(HintData data) {
  // Hints that are gone must leave first, since the priority of each one left is read through its
  // reference below.
  std::erase_if(waiting, [](const HintData& each) { return each.IsOutdated(); });
  const auto priority = [](const HintData& each) { return each.hint->HintPriority(); };
  if (priority(data) == 0) {
    if (!IsShown(data.hint)) ShowAtOnce(data);
  } else if (!Has(data.hint)) {
    // The place is before those of equal priority: a new 5 among 3, 5, 5 goes right after the 3.
    waiting.insert(std::ranges::lower_bound(waiting, priority(data), {}, priority), std::move(data));
  }
}

void HintsManager::HintQueue::ShowAtOnce(const HintData& data) {
  // A current hint of priority 0 isn't stopped; it stays open, but the queue no longer follows it.
  if (current && current != data.hint && current->HintPriority() != 0) current->Stop();
  // Else a hint that also waits would show a second time.
  Forget(data.hint);
  Show(data);
}

void HintsManager::HintQueue::ShowNext(HintData data) {
  // With nothing showing it comes at once, ahead of all that wait.
  if (!current || !current->InProgress()) return ShowAtOnce(data);
  // One that waits already keeps its place and isn't moved to the front.
  if (!Has(data.hint)) waiting.insert(waiting.begin(), std::move(data));
}

void HintsManager::HintQueue::Forget(const Ref<IHintView>& hint) {
  std::erase_if(waiting, [&](const HintData& each) { return each.hint == hint; });
}

void HintsManager::HintQueue::Update(bool mayShowNext) {
  if (current && current->InProgress()) return;
  current = nullptr;
  std::erase_if(waiting, [](const HintData& each) { return each.IsOutdated(); });
  if (waiting.empty() || !mayShowNext) return;
  // Taken out of the list before it is shown, because its action may ask for hints and so change
  // the list.
  const HintData next = std::move(waiting.front());
  waiting.erase(waiting.begin());
  Show(next);
}

void HintsManager::HintQueue::Show(const HintData& data) {
  current = data.hint;
  World::Current().Guard(data.showHintAction);
}

}  // namespace ui
