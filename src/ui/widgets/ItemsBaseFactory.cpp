/*
 * The first CreateItem builds a pool for each template, keyed by id; after that, items are taken
 * from the pool of their id and activated. DisposeItem looks the pool up by the item's id again,
 * so the id must not change while the item is in use.
 */
#include "ItemsBaseFactory.h"

#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace ui {

REGISTER(ItemsBaseFactory)

void ItemsBaseFactory::InitIfNeed() {
  if (!_pool.empty()) return;
  for (const Item& item : items)
    if (!_pool.emplace(item->id, framework::Pool(&item->Owner(), "", Owner().Scene())).second)
      throw framework::ArgumentError("Two items have one id", item->id);
}

void ItemsBaseFactory::LogNotFoundError(const std::string& itemId) const {
  framework::Log::Error("[" + Owner().name + "]Item not found #" + itemId);
}

bool ItemsBaseFactory::CheckExists(const std::string& itemId) const {
  if (_pool.contains(itemId)) return true;
  LogNotFoundError(itemId);
  return false;
}

ItemsBaseFactory::Item ItemsBaseFactory::CreateItem(const std::string& itemId) {
  InitIfNeed();
  if (!CheckExists(itemId)) return nullptr;
  engine::SceneObject& object = _pool.at(itemId).Allocate();
  object.SetActive(true);
  return object.Get<BaseItemForFactory>();
}

void ItemsBaseFactory::DisposeItem(const Item& item) {
  // Before the first CreateItem there are no pools, and the call ends without an error in the log.
  if (!item || _pool.empty() || !CheckExists(item->id)) return;
  item->BeforeDispose();
  _pool.at(item->id).Free(&item->Owner());
}

}  // namespace ui
