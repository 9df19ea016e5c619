#pragma once

// Takes all touches while a scene loads or an answer is awaited. What tells of a failure lies above it and
// can still be pressed. Locks aren't counted: one Unlock ends them all.
namespace ui::ScreenLock {

void Lock();
void Unlock();
bool IsLocked();

}  // namespace ui::ScreenLock
