/*
 * Hands out copies of icon models from one pool for each id. The pools are built together at the
 * first Find, which CreateItem, DisposeItem and the size queries all go through. Icons can be made
 * in advance and shown for a while, after which they return to their pools.
 */
#include "SlotReelItemFactory.h"

#include <algorithm>

#include "engine/World.h"

namespace slot_machine {

REGISTER(SlotReelItemFactory)

using app::IReelItem;
using engine::Ref;

void SlotReelItemFactory::OnCreate() {
  if (_icons.empty()) _icons = Owner().FindAll<BaseReelItem>(engine::SceneObject::Among::All);
}

SlotReelItemFactory::Icon& SlotReelItemFactory::Find(int itemId) {
  InitIfNeed();
  const auto icon = _pool.find(itemId);
  if (icon == _pool.end()) throw framework::KeyNotFoundError("#" + std::to_string(itemId));
  return icon->second;
}

Ref<BaseReelItem> SlotReelItemFactory::FindModel(int itemId) const {
  // Searches the models themselves, so it builds no pools and gives null for an unknown id where
  // Find throws.
  const auto icon = std::ranges::find(_icons, itemId, [](const auto& model) { return model->ItemId(); });
  return icon == _icons.end() ? nullptr : *icon;
}

void SlotReelItemFactory::InitIfNeed() {
  if (!_pool.empty()) return;
  for (const auto& prototype : _icons) {
    const auto [icon, isNew] = _pool.try_emplace(prototype->ItemId(), prototype, nullptr);
    if (!isNew)
      throw framework::ArgumentError("Two icons have the id " + std::to_string(prototype->ItemId()));
    // Must be set before PreWarm, whose task may call CreateItem for this id at once. That call
    // finds _pool no longer empty and so doesn't start the set-up again.
    icon->second.pool = std::make_unique<framework::Pool>(&prototype->Owner(), "", Owner().Scene());
    PreWarm(prototype->ItemId(), *icon->second.pool);
  }
}

void SlotReelItemFactory::PreWarm(int itemId, framework::Pool& pool) {
  if (preWarmIcons < 1) return;
  pool.Init(preWarmIcons);
  if (preWarmTime > 0 && Owner().IsActiveInHierarchy()) Run(ShowForAWhile(itemId));
}

engine::Task<> SlotReelItemFactory::ShowForAWhile(int itemId) {
  // Takes the icons back also when the task is cut short.
  struct Shown {
    ~Shown() {
      // No exception may leave a destructor, so the icons are returned under a guard.
      engine::World::Current().Guard([this] {
        for (const auto& icon : icons)
          if (factory) factory->DisposeItem(icon);
      });
    }
    Ref<SlotReelItemFactory> factory;
    std::vector<Ref<IReelItem>> icons;
  } shown{this, {}};
  // All copies are taken before the wait, so that they are out together and none is handed out
  // twice.
  for (int i = 0; i < preWarmIcons; ++i) shown.icons.push_back(CreateItem(itemId));
  co_await engine::Seconds(preWarmTime);
}

Ref<IReelItem> SlotReelItemFactory::CreateItem(int itemId) {
  engine::SceneObject& copy = Find(itemId).pool->Allocate();
  copy.SetActive(true);  // models may be hidden
  return copy.Get<BaseReelItem>();
}

void SlotReelItemFactory::DisposeItem(const Ref<IReelItem>& item) {
  if (!item || Owner().IsDestroyed()) return;  // a scene that closes takes its icons along
  item->ClearOverrideItem();  // a theme may have covered it for the last spin only
  // A copy has the id of its model, which leads back to the pool it came from.
  Find(item->ItemId()).pool->Free(&item->GameObject());
}

}  // namespace slot_machine
