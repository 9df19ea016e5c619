/*
 * Slides a stopped reel by a signed number of rows. Parse reads reel and offset from an entry and
 * hands them to a coroutine step, which creates the extra rows, moves the visual across the
 * distance and at last sets the window to its new index, so that picture and window agree.
 */
#include "ExtraSpinActionMoveReel.h"

#include <algorithm>
#include <cstdlib>

#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "slot_machine/reels/SlotMachineReels.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(ExtraSpinActionMoveReel)

using engine::Vector3;

std::shared_ptr<app::IAction> ExtraSpinActionMoveReel::Parse(const framework::JsonObject& data,
                                                             const app::SpinInfo& info) {
  return std::make_shared<app::CoroutineAction>(
      [this, machine = info.machine, reel = data.GetInt("reel"), offset = data.GetInt("offset")] {
        return MoveReel(machine, reel, offset);
      },
      this);
}

engine::Task<> ExtraSpinActionMoveReel::MoveReel(engine::Ref<app::ISlotMachine> machine, int reel,
                                                 int offset) {
  const engine::Ref<IReelWindow> window = &machine->CurrentReels()->GetReel(reel);
  const auto visual = window->Visual();
  engine::Tween slide;
  // Runs on every way out, also when the coroutine is dropped half way, so the reel still lands on
  // its final rows. The tween is killed first, or it could go on moving the visual after Rest.
  const engine::Finally land([&] {
    slide.Kill();
    if (!window || !visual) return;  // the scene is left
    window->SetupItems(window->IndexOnReel() - offset);
    visual->reelThinner = reelThinner;
    visual->Rest();
    visual->reelThinner = nullptr;
  });
  if (actionSound) ui::AudioPlayer::PlayOneShot(actionSound);

  // The rows that come into sight are there from the beginning.
  visual->reelThinner = reelThinner;
  // At index 10 with 3 rows, offset 2 asks for 5 icons from index 8, and offset -1 for 4 icons
  // from index 10.
  visual->Create(window->IndexOnReel() - std::max(offset, 0), window->WindowSize() + std::abs(offset), 0);
  visual->reelThinner = nullptr;
  const auto& layout = window->Layout();
  const Vector3 from = visual->position,
                to = from + Vector3(layout.CalcLocalPosition(offset) - layout.CalcLocalPosition(0));
  const auto move = [=](float part) {
    if (visual) visual->position = Mix(from, to, part);
  };
  slide = engine::Tween::Run(*this, timeForMoveToOneStep * float(std::abs(offset)), move).SetEase(ease);
  co_await slide;
}

}  // namespace slot_machine
