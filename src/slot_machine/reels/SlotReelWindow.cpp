/*
 * Keeps the strip of one reel and makes the icons for its window. Results are written into a copy
 * of the strip, so the strip itself stays as it came.
 */
#include "SlotReelWindow.h"

#include "framework/scene/GameObjectUtils.h"

namespace slot_machine {

REGISTER(SlotReelWindow)

using app::IReelItem;
using engine::Ref;
using framework::InvalidOperationError;

void SlotReelWindow::OnStart() {
  if (!_visual) throw InvalidOperationError("Visual reel not set.");
  if (!_factory) throw InvalidOperationError("Factory not set.");
}

Reel& SlotReelWindow::GetReel() {
  if (!_rwReel) _rwReel = std::make_unique<Reel>(_reelData ? *_reelData : *_reel);
  return *_rwReel;
}

// The old copy must go, or GetReel would still return the former strip. Data must not be null,
// since _reel is given up here.
void SlotReelWindow::SetReelData(std::shared_ptr<const app::IReel> data) {
  _reel = nullptr;
  _rwReel.reset();
  _reelData = std::move(data);
}

void SlotReelWindow::SetupItems(const std::vector<int>& items, int indexOnReel) {
  SetupItems(indexOnReel);
  // A fresh copy, so that icons of the last result don't stay on the strip at their old index.
  _rwReel.reset();
  GetReel().SetItems(indexOnReel, items);
}

Ref<IReelItem> SlotReelWindow::CreateItem(int itemId) {
  auto item = _factory->CreateItem(itemId);
  framework::GameObjectUtils::AddTo(item->GameObject(), Owner(), true, true);
  if (const auto info =
          framework::ComponentsCacheHolderExtension::GetComponentViaCache<SlotReelIconReelInfo>(*item))
    info->SetReelNumber(_reelNumber);
  return item;
}

}  // namespace slot_machine
