#pragma once

#include "ISlotMachine.h"
#include "engine/Ref.h"

namespace app {

// Keeps a machine from spinning as long as it lives, also when the task that has it is cut short.
class [[nodiscard]] HeldMachine {
 public:
  enum class By { Game, Server };

  explicit HeldMachine(engine::Ref<ISlotMachine> machine, By by = By::Game)
      : _machine(std::move(machine)), _by(by) {
    _machine->MachineLock().Lock();
    if (_by == By::Server) _machine->ServerLock().Lock();
  }
  HeldMachine(const HeldMachine&) = delete;
  HeldMachine& operator=(const HeldMachine&) = delete;
  ~HeldMachine() {
    if (!_machine) return;
    _machine->MachineLock().Unlock();
    if (_by == By::Server) _machine->ServerLock().Unlock();
  }

 private:
  const engine::Ref<ISlotMachine> _machine;
  const By _by;
};

}  // namespace app
