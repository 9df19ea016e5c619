/*
 * Turns reel windows, spin states and spin results into text and hands it to the trace log.
 */
#include "DebugExtensions.h"

#include "framework/log/Log.h"

namespace app::DebugExtensions {

using framework::Json;
namespace Log = framework::Log;

static std::string Describe(const SlotMap& map) {
  // No line break is put between reels, only the five spaces that open each entry.
  std::string text;
  for (int reel = 0; reel < map.ReelCount(); ++reel)
    text += fmt::format("     #{0}: {1}", reel, Json(map.GetReelWindowState(reel)).ToString());
  return text;
}
static std::string_view Describe(bool value) { return value ? "True" : "False"; }

void Trace(const SlotMap& map) { Log::Trace("Setup state\n" + Describe(map)); }

void Trace(const SlotState& state) {
  // The cast hands over the state's map part, so the reels are printed just as for a bare map.
  Log::Trace("Setup state isFreeSpinResult:{0}, freeSpinsLeft:{1}\n{2}", Describe(state.isFreeSpinResult),
             state.freeSpinsLeft, Describe(static_cast<const SlotMap&>(state)));
}

void Trace(const SlotResult& result) {
  Log::Trace("Slot result isFreeSpinResult:{0} freeSpinsLeft:{1}", Describe(result.isFreeSpinResult),
             result.freeSpinsLeft);
}

void TraceReel(const ISlotMachine& machine, int reel, int reelIndex, const std::vector<int>& state) {
  // Asks for as many items as state has, so the two lists can be compared place by place: three
  // symbols at index 7 ask for 3 items from 7.
  const auto actual = machine.Configuration()->reels->GetReel(reel)->GetItems(reelIndex, int(state.size()));
  Log::Trace("     #{0}: {1} ({2})\nActual: {3}", reel, Json(state).ToString(), reelIndex,
             Json(actual).ToString());
}

}  // namespace app::DebugExtensions
