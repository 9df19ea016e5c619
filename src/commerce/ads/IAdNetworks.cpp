#include "IAdNetworks.h"

#include "engine/World.h"

namespace commerce {

using namespace engine;

static const PerWorld<std::shared_ptr<IAdNetworks>> current;

IAdNetworks& IAdNetworks::Current() {
  if (!*current) *current = std::make_shared<IAdNetworks>();
  return **current;
}
void IAdNetworks::SetCurrent(std::shared_ptr<IAdNetworks> networks) { *current = std::move(networks); }

Task<bool> IAdNetworks::Load(AdPlacement) { co_return false; }
Task<AdEnd> IAdNetworks::Show(AdPlacement) { co_return AdEnd::NotShown; }

}  // namespace commerce
