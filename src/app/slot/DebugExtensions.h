#pragma once

#include "ISlotMachine.h"

// Lines for the log on what a slot machine shows.
namespace app::DebugExtensions {

void Trace(const SlotMap& map);
void Trace(const SlotState& state);
void Trace(const SlotResult& result);
// What a reel should show, and what stands on the machine's strip there.
void TraceReel(const ISlotMachine& machine, int reel, int reelIndex, const std::vector<int>& state);

}  // namespace app::DebugExtensions
