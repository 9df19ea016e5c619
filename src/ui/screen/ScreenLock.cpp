/*
 * Switches one overlay per world on and off. It is made at the first Lock, and where that failed
 * the next Lock tries again.
 */
#include "ScreenLock.h"

#include "Overlay.h"
#include "engine/World.h"

namespace ui {

static const engine::PerWorld<engine::Ref<engine::SceneObject>> overlay;

void ScreenLock::Lock() {
  if (!*overlay) *overlay = MakeOverlay("ScreenLock");
  if (*overlay) (*overlay)->SetActive(true);
}

void ScreenLock::Unlock() {
  if (*overlay) (*overlay)->SetActive(false);
}

bool ScreenLock::IsLocked() { return *overlay && (*overlay)->IsActive(); }

}  // namespace ui
