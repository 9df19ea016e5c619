#pragma once

#include "ISlotMachine.h"
#include "engine/Ref.h"

namespace app {

// Keeps a machine from spinning as long as it lives, also when the task that has it is cut short.
class [[nodiscard]] HeldMachine {
 public:
  explicit HeldMachine(engine::Ref<ISlotMachine> machine) : _machine(std::move(machine)) {
    _machine->MachineLock().Lock();
  }
  HeldMachine(const HeldMachine&) = delete;
  HeldMachine& operator=(const HeldMachine&) = delete;
  ~HeldMachine() {
    if (_machine) _machine->MachineLock().Unlock();
  }

 private:
  const engine::Ref<ISlotMachine> _machine;
};

}  // namespace app
