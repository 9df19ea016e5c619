#include "IDisplayFeatures.h"

#include "engine/World.h"

namespace lobby {

static const engine::PerWorld<std::shared_ptr<IDisplayFeatures>> current;

IDisplayFeatures& IDisplayFeatures::Current() {
  if (!*current) *current = std::make_shared<IDisplayFeatures>();
  return **current;
}

void IDisplayFeatures::SetCurrent(std::shared_ptr<IDisplayFeatures> features) {
  *current = std::move(features);
}

}  // namespace lobby
