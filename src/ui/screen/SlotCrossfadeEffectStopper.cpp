#include "SlotCrossfadeEffectStopper.h"

#include "CrossfadeEffect.h"
#include "app/slot/ISlotMachine.h"
#include "engine/SceneObject.h"

namespace ui {

REGISTER(SlotCrossfadeEffectStopper)

engine::Task<> SlotCrossfadeEffectStopper::Wait() {
  const auto machine = Owner().Scene()->Find<app::ISlotMachine>();
  co_await engine::Until([=] { return !machine || machine->HasConfiguration(); });
  CrossfadeEffect::EndEffect(0.15);
}

}  // namespace ui
