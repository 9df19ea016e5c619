#pragma once

#include "ActionPump.h"
#include "ReelSets.h"
#include "SlotMachineOpening.h"
#include "SlotMachineStages.h"
#include "SpinCoins.h"
#include "SpinProcessor.h"
#include "SpinSeries.h"
#include "WinPresentation.h"

namespace slot_machine {

// What a running machine is made of. Each part has one job; the last three conduct the others.
struct SlotMachineParts {
  explicit SlotMachineParts(SlotMachineDriver& machine)
      : queue(machine),
        stages(&machine,
               {.beforeReels = machine.configPreReelsHandlers,
                .spin = machine.spinStageActions,
                .finalization = machine.finalizationStageActions},
               machine),
        reels(machine),
        wins(machine),
        series(machine, *this),
        spins(machine, *this),
        opening(machine, *this) {}

  ActionPump pump;
  ActionQueue queue;  // the way into the pump
  SlotMachineStages stages;
  ReelSets reels;
  WinPresentation wins;
  SpinCoins coins;
  engine::Ref<ISlotMachineUI> ui;  // none before the first rules
  std::shared_ptr<IAudioPlayerWrapper> audioPlayer;

  SpinSeries series;
  SpinProcessor spins;
  SlotMachineOpening opening;
};

}  // namespace slot_machine
