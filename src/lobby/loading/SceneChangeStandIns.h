#pragma once

#include <functional>

#include "engine/Event.h"

// Until the screen's lock and the fade from scene to scene are there.
namespace ui {

namespace CrossfadeEffect {
inline bool IsActive() { return false; }
inline void BeginEffect(std::function<void()> onBeforeFade = nullptr) { engine::Fire(onBeforeFade); }
inline void EndEffect(float, std::function<void()> onAfterFade = nullptr) { engine::Fire(onAfterFade); }
inline void StartEffect(float, std::function<void()> onBeforeFade = nullptr,
                        std::function<void()> onAfterFade = nullptr) {
  engine::Fire(onBeforeFade);
  engine::Fire(onAfterFade);
}
}  // namespace CrossfadeEffect

namespace ScreenLock {
inline void Lock() {}
inline void Unlock() {}
}  // namespace ScreenLock

}  // namespace ui
