#include "IStore.h"

#include "engine/World.h"

namespace commerce {

using namespace engine;

static const PerWorld<std::shared_ptr<IStore>> current;

IStore& IStore::Current() {
  if (!*current) *current = std::make_shared<IStore>();
  return **current;
}
void IStore::SetCurrent(std::shared_ptr<IStore> store) { *current = std::move(store); }

Task<std::vector<StoreProduct>> IStore::Open(std::vector<std::string>) { co_return {}; }
Task<StoreAnswer> IStore::Buy(std::string, std::string) { co_return {}; }
Task<bool> IStore::Consume(std::string) { co_return false; }

}  // namespace commerce
