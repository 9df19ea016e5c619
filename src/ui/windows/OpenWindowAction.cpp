#include "OpenWindowAction.h"

#include "WindowManager.h"
#include "engine/World.h"

namespace ui {

// A window that this scene doesn't have mustn't hold up the spin.
void OpenWindowAction::Play() {
  for (const auto& info : std::exchange(_infos, {})) {
    engine::World::Current().Guard([&] {
      if (WindowManager::Current().IsWindowRegistered(info->type)) {
        info->onClose = [left = _left, onClose = std::move(info->onClose)] {
          --*left;
          engine::Fire(onClose);
        };
        ++*_left;
      }
      BaseWindow::Show(info);
    });
  }
}

}  // namespace ui
