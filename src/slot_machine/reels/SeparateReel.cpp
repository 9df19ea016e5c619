/*
 * Keeps a strip of its own for a single cell and turns a wanted value into an index on it.
 * OnCreate builds the strip, SetSpinResult looks the value up there, and SetupState draws it as
 * well.
 */
#include "SeparateReel.h"

#include <algorithm>

#include "engine/World.h"
#include "framework/scene/GameObjectUtils.h"

namespace slot_machine {

REGISTER(SeparateReel)

// Each value comes once before any comes again.
void SeparateReel::OnCreate() {
  constexpr size_t length = 100;
  // With no values, size() - 1 below would wrap round to a huge index.
  if (values.empty()) throw framework::InvalidOperationError("A reel needs values");
  auto& random = GetWorld().random;
  auto strip = std::make_shared<std::vector<int>>(values);
  // Three values give a strip that begins with the three in random order, followed by 97 random
  // picks. More than 100 values are all kept.
  for (size_t i = strip->size() - 1; i > 0; --i)
    std::swap(strip->at(i), strip->at(size_t(random.Range(0, int(i) + 1))));
  while (strip->size() < length) strip->push_back(values[size_t(random.Range(0, int(values.size())))]);
  _strip = std::make_unique<Reel>(std::move(strip));
}

// Who has just made it appear may have turned it already.
void SeparateReel::OnStart() {
  if (!_visual->HasItem(0, 0)) _visual->Reset();
}

void SeparateReel::SetSpinResult(int value) {
  const auto strip = _strip->GetItems(0, _strip->Count());
  if (const auto found = std::ranges::find(strip, value); found != strip.end())
    _index = int(found - strip.begin());
}

void SeparateReel::SetupState(int value) {
  SetSpinResult(value);
  _visual->Reset();
}

engine::Ref<app::IReelItem> SeparateReel::CreateItem(int itemId) {
  auto item = factory->CreateItem(itemId);
  framework::GameObjectUtils::AddTo(item->GameObject(), Owner(), true, true);
  return item;
}

}  // namespace slot_machine
