/*
 * Answers for a device without a store: no products, no payment, nothing consumed, no events.
 */
#include "IStore.h"

namespace commerce {

using namespace engine;

Task<std::vector<StoreProduct>> IStore::Open(std::vector<std::string>) { co_return {}; }
Task<StoreAnswer> IStore::Buy(std::string, std::string) { co_return {}; }
Task<bool> IStore::Consume(std::string) { co_return false; }

}  // namespace commerce
