#include "NewsWindowModel.h"

#include "engine/World.h"

namespace ui {

// The player can't go on with a game that is too old.
NewsWindowModel::NewsWindowModel(const app::NewsInfo& newsInfo) {
  const std::function<void()> update =
      engine::IfAlive(this, [this] { engine::World::Current().Raise(OnUpdateButtonPressed); });
  for (const auto& item : newsInfo.items) {
    _info.items.push_back({item, item->type == app::NewsItemType::News ? nullptr : update});
    if (item->type == app::NewsItemType::ForceUpdate) _info.isClosingProhibited = true;
  }
}

}  // namespace ui
