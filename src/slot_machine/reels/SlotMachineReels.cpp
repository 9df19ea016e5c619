/*
 * Runs a spin of all reels from its start to the callback that reports its end, and sets the reels
 * up at rest. StartAnimation makes a ReelSpin for each visual reel that takes part and runs a
 * SpinReel task for it. That task lets the reel turn, waits for the data, holds it in suspense if
 * needed, puts the result into its windows and stops it. The tasks share two counters: one finds
 * the last reel to finish, the other the first and last reel in suspense.
 */
#include "SlotMachineReels.h"

#include <algorithm>

#include "app/slot/ActionExtension.h"
#include "app/slot/DebugExtensions.h"
#include "engine/World.h"

namespace slot_machine {

REGISTER(SlotMachineReels)

using engine::Ref;
using engine::Task;
using engine::Until;

void SlotMachineReels::OnCreate() { _intrigueReels.resize(reels.size()); }

// The tasks of the reels have ended, and with them all that would have ended their sounds.
void SlotMachineReels::OnDisable() {
  if (_audioPlayer) {
    _audioPlayer->StopSpin();
    _audioPlayer->StopIntrigueChannel();
  }
  // The callback is dropped without a call, so a spin that is broken off here doesn't report its
  // end.
  _animationsInProgress = _animationsWithIntrigueInProgress = 0;
  _onReelAnimationsComplete = {};
  _intrigueReels.assign(reels.size(), false);
}

// --- The spin

void SlotMachineReels::StartAnimation(Parameters parameters, const app::SlotReels& strips,
                                      std::function<void()> onReelAnimationsComplete, bool autospin) {
  if (intrigueIconsAnimation) intrigueIconsAnimation->StartAnimation();
  _forceStop = _isResultLost = false;
  const float stopDelay = reelsStopDelay * (parameters->IsFreeSpin() || autospin ? autospinDurationCoef : 1);
  std::vector<ReelSpin> spins;
  for (const auto& reel : visualReels) {
    // The delays count the reels that turn, not their places: if the second of three is skipped,
    // the third starts after one delay.
    ReelSpin spin{
        parameters, reel, {}, reelsStartDelay * double(spins.size()), stopDelay * double(spins.size()),
        autospin};
    if (!parameters->NeedSpinReel(spin.ReelNumber())) continue;
    for (const int number : spin.Visual().GetReelNumbers()) spin.strips.push_back(strips.GetReel(number));
    spins.push_back(std::move(spin));
  }
  if (spins.empty()) return onReelAnimationsComplete();
  _onReelAnimationsComplete = std::move(onReelAnimationsComplete);
  // Set before the first task runs, as a reel that ends at once already counts down.
  _animationsInProgress = int(spins.size());
  for (auto& spin : spins) Run(SpinReel(std::move(spin)));
}

// Whatever goes wrong with a reel, in the end it shows the result, and the machine goes on.
Task<> SlotMachineReels::SpinReel(ReelSpin spin) {
  const auto turn = Run(Turn(spin));
  co_await turn;
  if (turn.WasCutShort() || !spin.Visual().IsAtRest()) co_await Run(JumpToResult(spin));
  // The member is emptied before the call, so that the callback may start the next spin and store
  // a new one.
  if (--_animationsInProgress == 0) std::exchange(_onReelAnimationsComplete, {})();
}

Task<> SlotMachineReels::Turn(ReelSpin spin) {
  if (spin.waitStart > 0) co_await engine::Seconds(spin.waitStart);
  const auto movement = ChooseAnimation(spin);
  const auto animation = movement->Create(spin.Visual(), spin.ReelNumber(), *this);
  animation->Play();
  co_await WaitForResult(spin, animation->InProgress());
  if (!_isResultLost) {
    co_await Run(KeepInSuspense(spin));
    GetWorld().Guard([&] { ShowResult(spin); });  // after an error the reel stops where it stood before
  }

  const auto* ownMovement = dynamic_cast<SlotReelSpinAnimation*>(movement.Get());
  const float stopDuration = ownMovement ? ownMovement->GetStopAnimationDuration() : 0;
  // Only a movement that knows its stopping time can light the icons early. The lights then run
  // beside the stop, 0.2 seconds before its end: after 0.3 of 0.5 seconds, or at once if the stop
  // takes less than 0.2.
  const bool lightsWhileStopping = !HasToStop() && stopDuration > 0;
  if (lightsWhileStopping) Run(LightIntrigueIconsAfter(stopDuration - 0.2, spin));
  co_await app::ActionExtension::StopAndWaitForCompletion(animation);
  if (_isResultLost) co_return;
  for (const auto& listener : eventsListeners) listener->OnReelStop(spin.parameters, spin.Visual());
  if (!HasToStop() && !lightsWhileStopping) LightIntrigueIcons(spin);
}

Task<> SlotMachineReels::JumpToResult(ReelSpin spin) {
  co_await Until([&] { return _isResultLost || spin.parameters->DataAreArrived(); });
  if (!_isResultLost) GetWorld().Guard([&] { ShowResult(spin); });
  // Reached with a lost result or after an error too; the reel then rests on what its windows
  // hold.
  spin.Visual().Rest();
}

Ref<IReelSpinAnimation> SlotMachineReels::ChooseAnimation(const ReelSpin& spin) const {
  // The movement of this spin goes before that of the reel, and the common one comes last.
  if (auto ofThisSpin = spin.parameters->GetReelAnimation(spin.ReelNumber())) return ofThisSpin;
  const auto ofThisReel = spin.Visual().SpinAnimation();
  return ofThisReel ? ofThisReel : spinAnimation;
}

// Without a result the reel turns on. A reel that doesn't move at all needs no time to do so.
Task<> SlotMachineReels::WaitForResult(ReelSpin spin, bool isTurning) {
  const double begin = GetWorld().Now().game;
  co_await Until([&] { return _isResultLost || spin.parameters->DataAreArrived(); });
  const double turned = GetWorld().Now().game - begin;
  // The wait for the data counts as turning: of 2 seconds with data after 0.5, 1.5 are left; with
  // data after 3 the rest is -1, which ends at once. The stop delay comes on top, so that the
  // reels stop one after another, except in a re-spin.
  if (isTurning) co_await WaitUnlessStopped(GetSpinDuration(*spin.parameters, spin.autospin) - turned);
  if (!spin.parameters->IsReSpin()) co_await WaitUnlessStopped(spin.waitStop);
}

Task<> SlotMachineReels::WaitUnlessStopped(double seconds) {
  const double end = GetWorld().Now().game + seconds;
  co_await Until([&] { return HasToStop() || GetWorld().Now().game >= end; });
}

void SlotMachineReels::ShowResult(const ReelSpin& spin) {
  const auto numbers = spin.Visual().GetReelNumbers();
  for (size_t i = 0; i < numbers.size(); ++i) {
    const auto result = spin.parameters->TryGetSpinResultForReel(numbers[i]);
    const auto& parameters = *spin.parameters;
    if (!result)
      throw framework::InvalidOperationError(
          std::string("Data is arrived, but spin result unavailable. Invalid implementation of class:") +
          typeid(parameters).name());
    // An id without an icon has to fail here, before the strip and the window of this reel change.
    // The strips were collected in the order of GetReelNumbers, so i fits both.
    RequireIcons(numbers[i], result->reelItems);
    GetReel(numbers[i]).SetReelData(spin.strips[i]);
    spin.Visual().SetupItems(result->reelItems, result->indexOnReel, int(i));
  }
}

float SlotMachineReels::GetSpinDuration(const app::ISlotMachineSpinParameters& parameters,
                                        bool autospin) const {
  // A re-spin's own duration isn't scaled for autospin; if it is 0, the usual one applies.
  if (parameters.IsReSpin() && reSpinDuration > 0) return reSpinDuration;
  return spinDuration * (parameters.IsFreeSpin() || autospin ? autospinDurationCoef : 1);
}

// --- Suspense

int SlotMachineReels::GetIntrigue(const app::ISlotMachineSpinParameters& parameters, int reelNumber) const {
  const bool isListed = std::ranges::count(parameters.Spin()->intrigueReels, reelNumber) > 0;
  return isListed || !onlyListedReelsThrill ? parameters.GetIntrigue(reelNumber) : 0;
}

// A player's stop doesn't shorten the suspense.
Task<> SlotMachineReels::KeepInSuspense(ReelSpin spin) {
  const int count = GetIntrigue(*spin.parameters, spin.ReelNumber());
  if (count < 1) co_return;
  GetWorld().Guard([&] { BeginSuspense(spin); });
  const float usual =
      spinDuration * (spin.parameters->IsFreeSpin() || spin.autospin ? autospinDurationCoef : 1);
  // The usual turning time is taken off: a count of 2 at 3 seconds each, less 2, leaves 4. A
  // negative rest ends at once.
  const double end = GetWorld().Now().game + intrugueTime * float(count) - usual;
  co_await Until([&] { return _isResultLost || GetWorld().Now().game >= end; });
  EndSuspense(spin.ReelNumber());
}

void SlotMachineReels::BeginSuspense(const ReelSpin& spin) {
  // The flag and the count come before the sound and the listeners, so that EndSuspense has the
  // right state to take back if one of those throws. Reels can be in suspense at the same time:
  // the first starts the sound and the last stops it.
  _intrigueReels.at(size_t(spin.ReelNumber())) = true;
  if (_animationsWithIntrigueInProgress++ == 0) {
    const bool isShort = GetIntrigue(*spin.parameters, ReelsCount() - 1) == 1;
    if (_audioPlayer) _audioPlayer->PlayStartIntrigue(isShort);
    for (const auto& listener : intrigueEventsListeners) listener->OnIntrigueStart();
  }
  if (intrigueFXManager) intrigueFXManager->Play(spin.ReelNumber());
}

void SlotMachineReels::EndSuspense(int reelNumber) {
  _intrigueReels.at(size_t(reelNumber)) = false;
  if (--_animationsWithIntrigueInProgress == 0 && _audioPlayer) _audioPlayer->StopIntrigueChannel();
  if (intrigueFXManager) intrigueFXManager->Stop(reelNumber);
}

void SlotMachineReels::LightIntrigueIcons(const ReelSpin& spin) {
  if (!intrigueIconsAnimation) return;
  for (const int number : spin.Visual().GetReelNumbers())
    intrigueIconsAnimation->PlayIntrigueIcons(visualReels, *spin.parameters, number);
}

Task<> SlotMachineReels::LightIntrigueIconsAfter(double seconds, ReelSpin spin) {
  if (seconds > 0) co_await engine::Seconds(seconds);
  LightIntrigueIcons(spin);
}

// --- At rest

void SlotMachineReels::SetupReels(const app::SlotReels& strips) {
  // More strips than reels fail in GetReel; with fewer, the remaining reels keep theirs.
  for (int number = 0; number < strips.Count(); ++number) GetReel(number).SetReelData(strips.GetReel(number));
}

void SlotMachineReels::SetupState(const app::SlotMap& map) {
  app::DebugExtensions::Trace(map);
  if (map.ReelCount() != ReelsCount()) throw framework::InvalidOperationError("Reel count mismatch.");
  const auto thinner = spinAnimation ? spinAnimation->GetThinner() : nullptr;
  for (int number = 0; number < ReelsCount(); ++number) {
    GetReel(number).SetupItems(map.GetReelWindowState(number), map.GetIndexOnReel(number));
    if (thinner)
      thinner->SetupNotThinnableRegion(number, map.GetIndexOnReel(number), GetReel(number).WindowSize());
  }
  // Only after the windows are all set, since one visual may draw several of them. A null thinner
  // is passed on too and replaces an earlier one.
  for (const auto& reel : visualReels) {
    reel->GetVisual().reelThinner = thinner;
    reel->GetVisual().Rest();
  }
}

void SlotMachineReels::ActivateReels(bool active) {
  if (_isActive == active) return;
  _isActive = active;
  for (const auto& object : objectsForThisState) object->SetActive(active);
}

void SlotMachineReels::RequireIcons(int reelNumber, const std::vector<int>& ids) const {
  IReelItemFactory& icons = GetReel(reelNumber).Factory();
  for (const int id : ids) icons.GetItemHeight(id);
}

SlotReelWindow& SlotMachineReels::GetReel(int reelNumber) const {
  if (reelNumber < 0) throw framework::OutOfRangeError("Less than zero", "reelNumber");
  if (reelNumber >= ReelsCount())
    throw framework::OutOfRangeError("Greater or equal than Count: " + std::to_string(ReelsCount()),
                                     "reelNumber");
  return *reels[size_t(reelNumber)];
}

VisualReel::Place SlotMachineReels::GetReelWindowVisual(int reelNumber) const {
  // One visual may draw several reels, so each is asked for the number; the place stays empty if
  // none has it.
  for (const auto& reel : visualReels)
    if (const auto place = reel->GetVisual(reelNumber)) return place;
  return {};
}

}  // namespace slot_machine
