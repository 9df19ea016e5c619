/*
 * Turns the reels, animates icons and plays the spin sound of the current slot without asking for
 * a spin. Spin picks a random place for each reel and starts one Animate task per reel, with
 * delays that grow from reel to reel. The tasks share a counter, which blocks another Spin until
 * the last reel rests.
 */
#include "debug/TestersMenu.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "ui/sound/AudioPlayer.h"

namespace debug {

using namespace engine;
using namespace framework;
using namespace slot_machine;
namespace Log = framework::Log;

namespace {

// Lets the reels turn without a spin, to places of their own choice.
class SlotMachineTest : public TestMenuItemWithSlotMachine, public IReelSpinAnimationState {
 public:
  SlotMachineTest() : TestMenuItemWithSlotMachine("Reels") {}
  // The animations get this object as their spin state, and no reel is ever held in suspense.
  bool IsIntrigue(int) const override { return false; }

  DebugMenuItems GetChilds() override {
    return {Action("Spin", IfAlive(this, [this] { Spin(); })),
            Action("Play icons", IfAlive(this, [this] { ForIcons(ReelItemExtension::PlayAnimation); })),
            Action("Stop icons", IfAlive(this, [this] { ForIcons(ReelItemExtension::StopAnimation); })),
            Action("PlayStartSpinNormal", [] { PlayStartSpin(false); }),
            Action("PlayStartSpinAuto", [] { PlayStartSpin(true); })};
  }

 private:
  void Spin() {
    const auto machine = SlotMachine();
    if (_animationsInProgress > 0 || !machine || !machine->IsReady()) return;
    const Ref<SlotMachineReels> reels = machine->CurrentReels();
    double waitStart = 0, waitStop = 0;
    for (const Ref<VisualReel>& reel : reels->visualReels) {
      const int length = reel->GetVisual().GetWindow(0).GetReel().Count();
      // The waits grow after each reel: with a start delay of 0.2 the reels begin at 0, 0.2 and
      // 0.4 seconds.
      Run(Animate(reels, reel, GetWorld().random.Range(0, length), waitStart, waitStop));
      waitStart += reels->reelsStartDelay;
      waitStop += reels->reelsStopDelay;
    }
  }

  // The parameters are copies because the task goes on after Spin and its loop have ended.
  Task<> Animate(Ref<SlotMachineReels> reels, Ref<VisualReel> reel, int index, double waitStart,
                 double waitStop) {
    // Counted before the first wait, so that a reel still waiting for its turn also blocks another
    // Spin.
    ++_animationsInProgress;
    co_await Seconds(waitStart);
    ReelWindowVisual& visual = reel->GetVisual();
    // A reel's own animation takes precedence over the one shared by the set.
    const auto movement = reel->spinAnimation ? reel->spinAnimation : reels->spinAnimation;
    const auto animation = movement->Create(visual, visual.GetReelNumbers().front(), *this);
    animation->Play();
    // This wait begins after waitStart, so the two add up. With delays of 0.2 and 0.3 and a
    // duration of 2, the third reel is told to stop after 0.4 + 2 + 0.6 = 3 seconds.
    co_await Seconds(reels->spinDuration + waitStop);
    // The final icons are set before the stop, so that the reel comes to rest on them.
    visual.SetupItems(index);
    animation->Stop();
    // Stop doesn't end the movement at once; the reel counts as busy until it has.
    co_await Until([&] { return !animation->InProgress(); });
    --_animationsInProgress;
  }

  // Of the first row.
  template <class Do>
  void ForIcons(const Do& act) {
    const auto machine = SlotMachine();
    if (!machine) return;
    int count = 0;
    for (const Ref<VisualReel>& reel : machine->CurrentReels()->visualReels)
      if (const auto icon = reel->GetVisual().GetItem(0, 0)) {
        act(*icon);
        ++count;
      }
    Log::Trace("Icons that were told: {0}", count);
  }

  // It isn't heard while the last one is.
  static void PlayStartSpin(bool isAuto) {
    Log::Trace("PlayStartSpin({0})", isAuto);
    if (auto* const player = ui::AudioPlayer::GetPlayerInstance())
      player->GetSlotAudioPlayer().PlayStartSpin(isAuto);
  }

  int _animationsInProgress = 0;
};
const TestersEntry<SlotMachineTest> entry(IsSlot);

}  // namespace

}  // namespace debug
