#pragma once

#include <stdexcept>

#include "engine/Task.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "ui/windows/BaseWindow.h"
#include "ui/windows/WindowClasses.h"
#include "ui/windows/WindowManager.h"

// How the programs that play by themselves leave whatever has opened.
namespace play {

using namespace engine;

// The phone's own cards, such as that of its store.
inline Task<> ClosePhone() {
  while (World::Current().Root().FindNamed("Phone")) {
    World::Current().Post([] { Touches::Key("Escape"); });
    co_await Seconds(0.2);
  }
}

// Also those windows that opened after others, and those that don't care for the back key.
inline Task<> CloseAll() {
  co_await ClosePhone();
  ui::WindowManager& manager = ui::WindowManager::Current();
  const auto isAny = [&] { return manager.IsAnyWindowOpened() || manager.WillOpenAnyWindow(); };
  for (int i = 0; i < 20 && isAny(); ++i) {
    manager.TryCloseActiveWindow();
    co_await Seconds(0.5);
    for (const auto& window : ui::WindowClasses())
      if (manager.IsWindowTop(window.type)) manager.GetWindow(window.type)->Close();
    co_await Seconds(0.5);
  }
  if (isAny()) throw std::runtime_error("There is always another window");
}

}  // namespace play
