/*
 * Plays a respin as a duel on three reels, the middle one carrying a single large icon. Create
 * wraps Fight in an action; Fight starts the intro, folds the five-reel result into three, swaps
 * the layout and spins once the intro is over. DuelTimeEmotion supplies a sound and an object that
 * the intro may include.
 */
#include "ReSpinCowboy3x3Icon.h"

#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "slot_machine/actions/SlotMachineSpinParametersOverride.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::cowboy {

REGISTER(DuelTimeEmotion)
REGISTER(ReSpinCowboy3x3Icon)

slot_machine::SlotEmotion::Action DuelTimeEmotion::GetEmotion(Parameters) {
  ui::AudioPlayer::PlayOneShot(sound);
  return std::make_shared<app::EnableGameObject>(duel, 0, time, this);
}

std::shared_ptr<app::IAction> ReSpinCowboy3x3Icon::Create(engine::Ref<app::ISlotMachine> machine,
                                                          Respin respin) {
  const engine::Ref<slot_machine::SlotMachineDriver> driver =
      dynamic_cast<slot_machine::SlotMachineDriver*>(machine.Get());
  return std::make_shared<app::CoroutineAction>([=, this] { return Fight(driver, respin); }, this);
}

engine::Task<> ReSpinCowboy3x3Icon::Fight(engine::Ref<slot_machine::SlotMachineDriver> machine,
                                          Respin respin) {
  app::SpinAnimationAtOnce intro;
  intro.Add(std::make_shared<app::EnableGameObject>(tumbleweed, 0, tumbleweedDuration, this));
  if (emotions)
    if (const auto emotion = emotions->GetEmotion("duelTime", respin)) intro.Add(emotion);
  intro.Play();
  co_await engine::Seconds(waitAfterEmotionStart);

  const auto fold = Fold(*respin->Spin());
  const auto& strips = *machine->Configuration()->reels;
  const auto large = std::make_shared<app::SlotReels::Reel>(reel->items);
  // The layout and the spin share these strips, so that an offset means the same in both.
  const auto threeStrips = std::make_shared<app::SlotReels>(
      std::vector<std::shared_ptr<app::IReel>>{strips.GetReel(0), large, strips.GetReel(4)});
  // The outer reels start from what is on screen now, not from the result, so that the new layout
  // doesn't make them jump: side 2 reads usual reel 4. This has to come before SwitchReelsConfig,
  // which changes the current reels.
  auto before = fold;
  const auto& usual = *machine->CurrentReels();
  for (const int side : {0, 2}) {
    auto& shown = usual.GetReel(side * 2);
    before.offsets[size_t(side)] = shown.IndexOnReel();
    before.visibleState[size_t(side)] = shown.GetReel().GetItems(shown.IndexOnReel(), shown.WindowSize());
  }
  machine->SwitchReelsConfig(layoutWithBigIcon);
  layoutWithBigIcon->SetupReels(*threeStrips);
  layoutWithBigIcon->SetupState(before);

  co_await engine::Until([&] { return !intro.InProgress(); });
  time->StopGlowAtNoon();
  const auto result = std::make_shared<app::SlotSpinResult>(*respin->Spin());
  // Replaces only the map part of the copy; the rest of the result stays, and the respin's own
  // result isn't touched.
  static_cast<app::SlotMap&>(*result) = fold;
  const auto parameters = std::make_shared<slot_machine::SlotMachineSpinParametersOverride>(respin);
  parameters->SetReelsControl(false);
  parameters->SetSpinResult(result);
  parameters->SetReels(threeStrips);
  machine->MakeSpin(parameters);
  co_await engine::NextFrame();
}

// The reels in the middle show one icon nine times.
app::SlotMap ReSpinCowboy3x3Icon::Fold(const app::SlotMap& map) const {
  // One index serves both lists, so they must be equally long and in the same order: if the top
  // icon of reel 1 is small[3], the middle reel gets offset 3 and shows reel->items[3].
  if (reelPrototype->Count() != reel->Count()) throw framework::ArgumentError("Count mismatch.");
  const auto& small = reelPrototype->items;
  const auto found = std::ranges::find(small, map.GetReelWindowState(1).at(0));
  if (found == small.end()) throw framework::InvalidOperationError("Proto reel does not contains item.");
  const int place = int(found - small.begin());
  return {
      .offsets = {map.GetIndexOnReel(0), place, map.GetIndexOnReel(4)},
      .visibleState = {map.GetReelWindowState(0), {reel->items[size_t(place)]}, map.GetReelWindowState(4)}};
}

}  // namespace themes::cowboy
