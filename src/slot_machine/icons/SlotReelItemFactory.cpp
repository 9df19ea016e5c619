#include "SlotReelItemFactory.h"

#include "engine/World.h"

namespace slot_machine {

REGISTER(SlotReelItemFactory)

using app::IReelItem;
using engine::Ref;

SlotReelItemFactory::Icon& SlotReelItemFactory::Find(int itemId) {
  InitIfNeed();
  const auto icon = _pool.find(itemId);
  if (icon == _pool.end()) throw framework::KeyNotFoundError("#" + std::to_string(itemId));
  return icon->second;
}

void SlotReelItemFactory::InitIfNeed() {
  if (!_pool.empty()) return;
  for (const auto& prototype : _icons) {
    const auto [icon, isNew] = _pool.try_emplace(prototype->ItemId(), prototype, nullptr);
    if (!isNew)
      throw framework::ArgumentError("Two icons have the id " + std::to_string(prototype->ItemId()));
    icon->second.pool = std::make_unique<framework::Pool>(&prototype->Owner(), "", Owner().Scene());
    PreWarm(*icon->second.pool);
  }
}

void SlotReelItemFactory::PreWarm(framework::Pool& pool) {
  if (preWarmIcons < 1) return;
  pool.Init(preWarmIcons);
  if (preWarmTime > 0) Run(ShowForAWhile(&pool));
}

engine::Task<> SlotReelItemFactory::ShowForAWhile(framework::Pool* pool) {
  std::vector<Ref<engine::SceneObject>> shown;
  for (int i = 0; i < preWarmIcons; ++i) shown.push_back(&pool->Allocate());
  co_await engine::Seconds(preWarmTime);
  for (const auto& icon : shown) pool->Free(icon);
}

Ref<IReelItem> SlotReelItemFactory::CreateItem(int itemId) {
  engine::SceneObject& copy = Find(itemId).pool->Allocate();
  copy.SetActive(true);  // models may be hidden
  return copy.Get<BaseReelItem>();
}

void SlotReelItemFactory::DisposeItem(const Ref<IReelItem>& item) {
  if (item) Find(item->ItemId()).pool->Free(&item->GameObject());
}

}  // namespace slot_machine
