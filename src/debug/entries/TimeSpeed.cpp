/*
 * Speeds up the current world for testers: time runs faster, frames aren't held back and the reels
 * don't pause. A menu item acts at once. The permanent one also sets a flag that is kept per world
 * and not in the entry, so that an entry which hasn't yet sped things up does so at its next
 * update.
 */
#include "debug/TestersMenu.h"
#include "engine/World.h"
#include "engine/picture/Painter.h"
#include "framework/log/Log.h"

namespace debug {

using namespace engine;
using namespace framework;
namespace Log = framework::Log;

namespace {

struct FastMode {
  bool isPermanent = false;  // for all scenes to come
};
const PerWorld<FastMode> fastMode;

class TimeSpeed : public TestMenuItemWithSlotMachine {
 public:
  TimeSpeed() : TestMenuItemWithSlotMachine("Time & Speed") {}
  void OnUpdate() override {
    // Runs at most once for an entry. Without the second check each frame would set the scale back
    // to 9 and undo a slower one chosen from the menu.
    if (fastMode->isPermanent && !_makeFastCalled) MakeFast();
  }

  DebugMenuItems GetChilds() override {
    const auto scale = [](double factor) { return [=] { World::Current().timeScale = factor; }; };
    return {Action("Make Fast!", IfAlive(this, [this] { MakeFast(); })),
            Action("Make Fast! (permanent)", IfAlive(this,
                                                     [this] {
                                                       MakeFast();
                                                       fastMode->isPermanent = true;
                                                     })),
            Action("StopVSync", StopVSync),
            Action("Time.scale x0.1", scale(0.1)),
            Action("Time.scale x1", scale(1)),
            Action("Time.scale x5", scale(5)),
            Action("Time.scale x9", scale(9)),
            Action("Disable all pauses in SM", DisablePauses)};
  }

 private:
  void MakeFast() {
    _makeFastCalled = true;
    World::Current().timeScale = 9;
    StopVSync();
    DisablePauses();
  }
  static void StopVSync() {
    World& world = World::Current();
    world.frameRate = 1000;
    // Vertical sync would hold frames to the display's rate whatever frameRate says. A world
    // without a window skips this step.
    if (Painter::HasWindow(world)) Painter::Of(world).SetVerticalSync(false);
  }
  // Overwrites the machine's own configurations and keeps no old values: "Time.scale x1" brings
  // back the time, but not the pauses.
  static void DisablePauses() {
    const auto machine = SlotMachine();
    // Logged before the check, so that a scene without a machine leaves a 0 in the log.
    Log::Trace("Reels without pauses: {0}", machine ? machine->reelsConfiguration.size() : 0);
    if (!machine) return;
    for (const auto& reels : machine->reelsConfiguration)
      reels->reelsStartDelay = reels->spinDuration = reels->reSpinDuration = 0;
  }

  bool _makeFastCalled = false;
};
const TestersEntry<TimeSpeed> entry;

}  // namespace

}  // namespace debug
