/*
 * Queues what comes after a spin without the player's doing. A step on the queue creates a request
 * when its turn comes and hands a task to Pend, and the task waits until the machine can spin
 * before it makes the spin. There is at most one such wait, in _pendingSpin, and a newer one
 * replaces it. A series of free spins is told to the rest of the machine by OnFreeSpinsStart and
 * TellFreeSpinsEnd, and _isInFreeSpins is true between the two.
 */
#include "SpinSeries.h"

#include "SlotMachineParts.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "slot_machine/machine/SlotScreenEvents.h"

namespace slot_machine {

using app::SlotMachineState;
using engine::IfAlive;

SpinSeries::Parameters SpinSeries::CreateNextRequest() {
  // The announced count is used up by the first request, whichever way the test goes. After 10
  // announced spins the first call returns a free spin and leaves 0, and from then on the
  // machine's own count decides.
  const bool isFree = std::exchange(_freeSpinsLeft, 0) > 0 || _machine.FreeSpinsLeft() > 0;
  return isFree ? _machine.CreateFreespinRequest() : _machine.CreateSpinRequest();
}

void SpinSeries::Rest() {
  if (_machine.stateSwitcher) _machine.stateSwitcher->Switch(false);
  if (_machine.IsAutoSpin()) return;  // the next spin waits already
  if (_parts.audioPlayer) _parts.audioPlayer->StopSpin();
  _parts.wins.ShowOneByOne();
  // StartReels has disabled the UI; it stays so while free spins are left, since these go on by
  // themselves.
  if (_parts.ui && _machine.FreeSpinsLeft() <= 0) _parts.ui->EnableUI();
}

// --- Respins

void SpinSeries::MakeRespin(const Parameters& spin) {
  // Queued, not done at once, so it comes after the wins that this spin has put on the queue.
  _parts.queue.Enqueue(IfAlive(&_machine, [this] { _parts.wins.StopOneByOne(); }));
  const auto respin = spin->NextReSpin();
  // Built before anything is told or queued: it throws when the machine has no actions for such a
  // respin, and the spin is then given up.
  const auto action = GetRespinAction(respin);
  _parts.stages.Events().OnStartRespin(spin->Spin(), spin);
  _parts.queue.Enqueue(action);
  // An action that failed has left its spin unmade, and with it all that the server has paid and goes on
  // with.
  _parts.queue.Enqueue(IfAlive(&_machine, [this] {
    if (_parts.pump.PendedSpinsCount() == 0) _parts.opening.Recover();
  }));
  // Told in the same call as the start, before the respin has played. What a listener queues now
  // lands behind it.
  _parts.stages.Events().OnEndRespin(respin->Spin(), spin);
}

std::shared_ptr<app::IAction> SpinSeries::GetRespinAction(const Parameters& respin) const {
  const bool isFree = respin->IsFreeSpin();
  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  for (const auto& maker : isFree ? _machine.reSpinActionsForFreeSpin : _machine.reSpinActions)
    actions->AppendAction(maker->Create(&_machine, respin));
  if (actions->IsEmpty())
    throw framework::InvalidOperationError("Re spin actions not set. Slot:'" + _machine.Name() +
                                           "'. Free spin:" + (isFree ? "True" : "False"));
  return actions;
}

// --- Free spins

void SpinSeries::StartFreeSpinsIfNeed(const Parameters& spin) {
  framework::Log::Trace("Free spins left: {0} has choices {1}", spin->FreeSpinsLeft(),
                        spin->Choice()->ContainsChoices());
  // The last free spin ends the series; any other spin that brings none changes nothing.
  if (spin->FreeSpinsLeft() <= 0) {
    if (spin->IsFreeSpin()) EndFreeSpins(spin);
    return;
  }
  // Only a spin outside free spins opens a series. If it brings 8, the queue gets the reset of the
  // win with the count of 8, the scatter icons and the first free spin. A free spin with some left
  // just queues the next one.
  if (!spin->IsFreeSpin()) {
    const auto begin = [this, count = spin->FreeSpinsLeft()] {
      _machine.ResetWin();
      SetFreeSpinsLeft(count);
    };
    _parts.queue.Enqueue(IfAlive(&_machine, begin));
    _parts.queue.Enqueue(
        app::AnimateIcons::AnimateIconsCategory(&_machine, &_machine, _machine.ScatterItemId()));
    ShowFreeSpinEmotion();
    OnFreeSpinsStart();
  }
  EnqueueFreeSpin();
}

void SpinSeries::EnqueueFreeSpin() {
  _parts.queue.Enqueue(IfAlive(&_machine, [this] { Pend(PendSpin(_machine.CreateFreespinRequest())); }));
}

void SpinSeries::ShowFreeSpinEmotion() {
  // The flag keeps a second call from queuing the emotion again. OnFreeSpinsStart clears it for
  // the next series, so it has to be called after this.
  if (_machine.emotionsController && !std::exchange(_freeSpinEmotionEnqued, true))
    _machine.Run(EnqueueFreeSpinEmotion());
}

engine::Task<> SpinSeries::EnqueueFreeSpinEmotion() {
  const auto& emotions = _machine.emotionsController;
  // The emotion is queued only once the controller is ready, so a late one lands behind what was
  // queued meanwhile.
  co_await engine::Until([&] { return emotions->IsInited(); });
  _parts.queue.EnqueueIfNotNull(GetCelebration(emotions, [](auto& own) { return own.OnFreeSpinsStart(); }));
}

void SpinSeries::OnFreeSpinsStart() {
  _freeSpinEmotionEnqued = false;
  _isInFreeSpins = true;
  _parts.stages.Events().OnFreeSpinsStart();
  _machine.GetWorld().Raise(SlotScreenEvents::Current().FreeSpinsStarted, _machine);
}

void SpinSeries::SetFreeSpinsLeft(int count) {
  _freeSpinsLeft = count;
  if (!_parts.ui) return;
  _parts.ui->SetupSlotMachine(&_machine);
  _parts.ui->SetFreeSpins(count, _machine.freeSpinsSpecialTextKey);
}

void SpinSeries::TellFreeSpinsEnd(std::shared_ptr<const app::IExtraContainer> result,
                                  const Parameters& spin) {
  _isInFreeSpins = false;
  _machine.GetWorld().Raise(SlotScreenEvents::Current().FreeSpinsEnded, _machine);
  _parts.stages.Events().OnFreeSpinsEnd(std::move(result), spin);
}

void SpinSeries::EndLostFreeSpins(std::shared_ptr<const app::SlotState> state) {
  // Does nothing unless a start was told, so each end has its start. No free spin is at hand here,
  // so a fresh request stands in for the last one.
  if (_isInFreeSpins) TellFreeSpinsEnd(std::move(state), _machine.CreateSpinRequest());
}

void SpinSeries::EndFreeSpins(const Parameters& spin) {
  TellFreeSpinsEnd(spin->Spin(), spin);
  // The player has yet to see what the last one won.
  const auto goBack = [this] {
    // The winning lines stop only if SwitchFor says that it has switched.
    if (_parts.reels.SwitchFor(false, *_machine.Configuration()->reels)) _parts.wins.StopOneByOne();
  };
  _parts.queue.Enqueue(IfAlive(&_machine, goBack));
}

void SpinSeries::ContinueFreeSpins() {
  _parts.queue.Enqueue(IfAlive(&_machine, [this] { Pend(PendSavedFreeSpins()); }));
}

// --- Spins that wait until the machine can spin

void SpinSeries::StartAutoSpinIfNeed(const app::ISlotMachineSpinParameters& spin) {
  // Free spins go before auto-spins, and a spin that is pended already is enough.
  if (!_machine.IsAutoSpin() || spin.FreeSpinsLeft() > 0 || _parts.pump.PendedSpinsCount() > 0) return;
  const auto spinAgain = [this] { Pend(PendSpinOrCancelIfAutospinCancelled(_machine.CreateSpinRequest())); };
  _parts.queue.Enqueue(IfAlive(&_machine, spinAgain));
}

void SpinSeries::Pend(engine::Task<> spin) {
  // The old wait is stopped first; otherwise both could wake up and make a spin each.
  _pendingSpin.Stop();
  _pendingSpin = _machine.Run(std::move(spin));
}

bool SpinSeries::CanProcessSpin() const {
  const auto state = _machine.State();
  return state == SlotMachineState::Ready || state == SlotMachineState::StopableAutoSpin;
}

// The spin is taken by value, so the task still owns it after the wait.
engine::Task<> SpinSeries::PendSpin(Parameters spin) {
  co_await engine::Until([this] { return CanProcessSpin(); });
  // Another account has come meanwhile: the free spins were the last one's, and this one would pay.
  if (!_machine.LastSpinParameters() && _machine.FreeSpinsLeft() <= 0) {
    _machine.SetAutoSpin(false);
    co_return Rest();
  }
  _machine.MakeSpin(spin);
}

engine::Task<> SpinSeries::PendSpinOrCancelIfAutospinCancelled(Parameters spin) {
  co_await engine::Until([this] { return CanProcessSpin(); });
  if (_machine.IsAutoSpin())
    _machine.MakeSpin(spin);
  else
    Rest();  // while the machine came to rest, the next spin was still to come
}

engine::Task<> SpinSeries::PendSavedFreeSpins() {
  // Kept from before the wait, to tell afterwards whether the rules have been replaced.
  const auto rules = _machine.Configuration();
  co_await engine::Until([this] { return CanProcessSpin(); });
  // Newer rules tell anew what is left, and a spin that waited has gone on with the series.
  if (rules != _machine.Configuration() || _machine.LastSpinParameters()) co_return;
  ShowFreeSpinEmotion();
  OnFreeSpinsStart();
  _machine.Spin(false);
}

}  // namespace slot_machine
