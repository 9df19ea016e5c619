/*
 * Waits until the scene's machine has its configuration or patience, counted in real time, runs
 * out, and then fades within 0.15 seconds.
 */
#include "SlotCrossfadeEffectStopper.h"

#include "CrossfadeEffect.h"
#include "ScreenLock.h"
#include "app/slot/ISlotMachine.h"
#include "engine/SceneObject.h"
#include "engine/World.h"

namespace ui {

REGISTER(SlotCrossfadeEffectStopper)

engine::Task<> SlotCrossfadeEffectStopper::Wait() {
  // Without a machine isOpen holds from the start: nothing is waited for, and the lock stays as it
  // is.
  const auto machine = Owner().Scene()->Find<app::ISlotMachine>();
  const auto isOpen = [=] { return !machine || machine->HasConfiguration(); };
  const double end = GetWorld().Now().real + patience;
  co_await engine::Until([&] { return isOpen() || GetWorld().Now().real >= end; });
  CrossfadeEffect::EndEffect(0.15);
  if (!isOpen()) ScreenLock::Unlock();
}

}  // namespace ui
