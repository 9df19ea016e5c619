/*
 * Decides what happens after a spin has shown its result: choices, the player's balance,
 * notifications, the next free spin or the next auto-spin. FinalizeSpinOrStartNext puts these into
 * the queue in a fixed order, and the last step starts a task that waits until the machine can
 * spin. At most one such task is pending, because Pend stops the previous one. The free spins
 * still to come are known from the last spin, or from _freeSpinsLeft when a series is announced
 * before its first spin. Steps in the queue are wrapped in IfAlive, as the machine may be gone
 * when their turn comes.
 */
#include "SlotMachineSeries.h"

#include "SlotScreenEvents.h"
#include "app/player/UserServices.h"
#include "app/slot/ActionExtension.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "app/slot/SlotMachineExtension.h"
#include "app/slot/SlotSpinServices.h"
#include "app/slot/SpinAnimationInARow.h"
#include "framework/log/Log.h"
#include "slot_machine/actions/SlotMachineSpinParameters.h"

namespace slot_machine {

using app::SlotMachineState;
using app::SlotMachineExtension::GetBet;
namespace ServiceProvider = app::ServiceProvider;
using engine::IfAlive;
using framework::InvalidOperationError;
using framework::Log::Trace;

// Celebrates what all free spins of a series have won together.
class SlotMachineSeries::EmotionAfterFreeSpinsAction : public app::IAction {
 public:
  EmotionAfterFreeSpinsAction(engine::Ref<SlotMachineSeries> machine, Parameters parameters)
      : _machine(std::move(machine)), _parameters(std::move(parameters)) {}

  void Play() override {
    // Read when the action plays, not when it is queued, so that the display has counted the last
    // spin's win as well.
    const int64_t reward = _machine->GetUI().GetWin();
    const int64_t bet = GetBet(*_machine);
    constexpr int betsInBigWin = 5;
    _action = GetCelebration(_machine->emotionsController, [&](auto& emotions) {
      // With a total bet of 500, a series that won 2500 gets the big celebration and one that won
      // 2499 the plain one.
      return reward >= betsInBigWin * bet ? emotions.OnShowSpinResult(reward, bet, _parameters)
                                          : emotions.ShowWinEmotion(reward);
    });
    if (_action) _action->Play();
  }
  bool InProgress() override { return app::StillPlays(_action); }

 private:
  engine::Ref<SlotMachineSeries> _machine;
  Parameters _parameters;
  std::shared_ptr<app::IAction> _action;
};

void SlotMachineSeries::SetAutoSpin(bool on) {
  // The flag changes before the event fires, so listeners that ask IsAutoSpin get the new value.
  // Setting the same value again tells nobody.
  if (std::exchange(_autoSpin, on) != on) OnAutoSpinChange.Fire(on);
}

SlotMachineSeries::Parameters SlotMachineSeries::CreateSpinRequest() {
  return std::make_shared<SlotMachineSpinParameters>(this, _slotGameCommands, false);
}

SlotMachineSeries::Parameters SlotMachineSeries::CreateFreespinRequest() {
  return std::make_shared<SlotMachineSpinParameters>(this, _slotGameCommands, true);
}

SlotMachineSeries::Parameters SlotMachineSeries::CreateNextRequest() {
  // The announced count is used up by the first request: after SetFreeSpinsLeft(10) that request
  // is free, the field drops to 0, and FreeSpinsLeft decides for the following ones. The exchange
  // stands first so that it happens in either case.
  const bool isFree = std::exchange(_freeSpinsLeft, 0) > 0 || FreeSpinsLeft() > 0;
  return isFree ? CreateFreespinRequest() : CreateSpinRequest();
}

void SlotMachineSeries::SetFreeSpinsLeft(int count) {
  // The first count may come before the UI exists; it is remembered all the same.
  if (_slotMachineUI) {
    _slotMachineUI->SetupSlotMachine(this);
    _slotMachineUI->SetFreeSpins(count, freeSpinsSpecialTextKey);
  }
  _freeSpinsLeft = count;
}

void SlotMachineSeries::MakeRespin(const Parameters& parameters) {
  _queue.Enqueue(IfAlive(this, &SlotMachineSeries::StopLinesOneByOne));
  const auto respin = parameters->NextReSpin();
  // Built before the event goes out, so a machine without respin actions throws before listeners
  // hear of a respin.
  const auto action = GetRespinAction(respin);
  // Both events fire now, while the respin is only being queued. What their listeners enqueue
  // therefore plays just before and just after it.
  _events->OnStartRespin(parameters->Spin(), parameters);
  _queue.Enqueue(action);
  _events->OnEndRespin(respin->Spin(), parameters);
}

std::shared_ptr<app::IAction> SlotMachineSeries::GetRespinAction(const Parameters& respin) {
  // The respin's own flag picks the list, and its actions play one after another in the order of
  // that list.
  const auto& makers = respin->IsFreeSpin() ? reSpinActionsForFreeSpin : reSpinActions;
  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  for (const auto& maker : makers) actions->AppendAction(maker->Create(this, respin));
  if (actions->IsEmpty())
    throw InvalidOperationError("Re spin actions not set. Slot:'" + Name() +
                                "'. Free spin:" + (respin->IsFreeSpin() ? "True" : "False"));
  return actions;
}

void SlotMachineSeries::FinalizeSpinOrStartNext(const Parameters& parameters) {
  _pendingSpin.Stop();  // this one decides what follows
  const bool hasChoices = parameters->Choice()->ContainsChoices();
  const bool isSeriesOver = parameters->FreeSpinsLeft() <= 0;
  // The balance is taken over only when no free spins are left, so within a series it waits for
  // the last one. The parameters are captured by value, as the step runs long after this call.
  const auto applyProfile = IfAlive(this, [this, parameters] { ApplyUserProfile(*parameters); });

  // What the player picks comes on top of the balance that the spin has left.
  if (hasChoices && isSeriesOver) _queue.Enqueue(applyProfile);
  MakeChoices(parameters);
  // The celebration follows the choices in the queue, so what they add to the shown win is
  // counted.
  if (parameters->IsFreeSpin() && isSeriesOver) {
    _queue.Enqueue(std::make_shared<app::EmptyAnimation>(0.5));
    if (emotionsController) _queue.Enqueue(std::make_shared<EmotionAfterFreeSpinsAction>(this, parameters));
  }
  _events->OnSpinEnd(parameters->Spin(), parameters);
  if (parameters->IsReSpin()) _events->OnEndAllRespins(parameters->Spin(), parameters);

  // When the next free spin follows directly, notifications have to be queued ahead of it, or they
  // would wait behind that spin. In the other cases they come last, after the end of the series
  // and the new balance.
  if (!hasChoices && !isSeriesOver) {
    ParseNotifications(parameters);
    StartFreeSpinsIfNeed(parameters);
  } else {
    StartFreeSpinsIfNeed(parameters);
    if (!hasChoices) _queue.Enqueue(applyProfile);
    ParseNotifications(parameters);
  }
  // Queued behind everything above, so the next auto-spin begins only when all of it has been
  // shown.
  StartAutoSpinIfNeed(*parameters);
}

// ApplyUserProfile compares this number with the one at the end of the spin to learn whether the
// player's data changed in between.
void SlotMachineSeries::RememberUserVersion() { _userVersion = ServiceProvider::userServices->Version(); }

// A profile that was applied before doesn't know of the coins that the player has won or spent since; one
// that came before other news may lack them. A local machine answers with the running profile itself.
void SlotMachineSeries::ApplyUserProfile(const app::ISlotMachineSpinParameters& parameters) {
  const auto& user = ServiceProvider::userServices;
  const auto profile = parameters.GetUserProfile();
  // Profiles are compared by pointer. The exchange comes last, so it marks a profile only when it
  // is really about to be used; when OnCloseSlot comes after the normal end of a spin, it finds
  // the same pointer and does nothing.
  if (!profile || profile == user->UserData() || profile == std::exchange(_appliedProfile, profile)) return;
  // If version 7 was remembered and it is still 7, nothing else has happened and a copy of the
  // reply's profile is put in place. If it is 8 by now, the reply may be outdated and the server
  // is asked again.
  if (user->Version() == _userVersion)
    user->UpdateUserData(std::make_shared<app::SlotUserProfile>(*profile));
  else
    user->RefreshUserData();
}

void SlotMachineSeries::ApplyUserProfile() {
  if (const auto last = LastSpinParameters()) ApplyUserProfile(*last);
}

void SlotMachineSeries::OnCloseSlot() {
  if (State() != SlotMachineState::Ready) ApplyUserProfile();
}

void SlotMachineSeries::ParseNotifications(const Parameters& parameters) {
  for (const auto& parser : notificationsParsers)
    GetWorld().Guard([&] { _queue.EnqueueIfNotNull(parser->TryParse(*parameters, this)); });
  if (auto* others = ServiceProvider::slotSpinNotifications.Find())
    _queue.EnqueueIfNotNull(others->CompositeParser().TryParse(*parameters, this));
}

void SlotMachineSeries::StartFreeSpinsIfNeed(const Parameters& parameters) {
  Trace("Free spins left: {0} has choices {1}", parameters->FreeSpinsLeft(),
        parameters->Choice()->ContainsChoices());
  if (parameters->FreeSpinsLeft() <= 0) {
    // A paid spin without free spins ends here too, but it has no series to close.
    if (parameters->IsFreeSpin()) EndFreeSpins(parameters);
    return;
  }
  // Only the spin that won the series gets the introduction; free spins won during it just
  // continue. Resetting the win lets the display add up the series from zero, which
  // EmotionAfterFreeSpinsAction reads at the end.
  if (!parameters->IsFreeSpin()) {
    _queue.Enqueue(IfAlive(this, &SlotMachineSeries::ResetWin));
    _queue.Enqueue(app::AnimateIcons::AnimateIconsCategory(this, this, ScatterItemId()));
    ShowFreeSpinEmotion();
    OnFreeSpinsStart();
  }
  // The request is made only when the queue gets here, after the introduction and the
  // notifications.
  _queue.Enqueue(IfAlive(this, [this] { Pend(PendSpin(CreateFreespinRequest())); }));
}

void SlotMachineSeries::ShowFreeSpinEmotion() {
  // A theme may call this early; the regular call that follows then finds the flag set and adds no
  // second celebration. OnFreeSpinsStart clears the flag, so it has to come after this in each
  // series.
  if (emotionsController && !std::exchange(_freeSpinEmotionEnqued, true)) Run(EnqueueFreeSpinEmotion());
}

void SlotMachineSeries::OnFreeSpinsStart() {
  _freeSpinEmotionEnqued = false;
  _events->OnFreeSpinsStart();
  SlotScreenEvents::Current().FreeSpinsStarted.Fire(*this);
}

engine::Task<> SlotMachineSeries::EnqueueFreeSpinEmotion() {
  // The celebration joins the queue only once the controller is ready, behind anything queued in
  // the meantime.
  co_await engine::Until([this] { return emotionsController->IsInited(); });
  _queue.EnqueueIfNotNull(
      GetCelebration(emotionsController, [](auto& emotions) { return emotions.OnFreeSpinsStart(); }));
}

void SlotMachineSeries::EndFreeSpins(const Parameters& parameters) {
  SlotScreenEvents::Current().FreeSpinsEnded.Fire(*this);
  _events->OnFreeSpinsEnd(parameters);
  // The player has yet to see what the last one won.
  const auto goBack = [this] {
    // False when the machine has one set or already shows the usual one; its strips are then left
    // alone.
    if (!SwitchReelsCore(false)) return;
    CurrentReels()->SetupReels(*Configuration()->reels);
    StopLinesOneByOne();
  };
  _queue.Enqueue(IfAlive(this, goBack));
}

void SlotMachineSeries::StartFreeSpins(int count) {
  ShowFreeSpinEmotion();
  OnFreeSpinsStart();
  // The count must be there before the spin begins, since CreateNextRequest tells from it whether
  // the spin is free.
  SetFreeSpinsLeft(count);
  Spin(false);
}

void SlotMachineSeries::StartAutoSpinIfNeed(const app::ISlotMachineSpinParameters& parameters) {
  // Free spins go first, and a spin that already waits makes another one needless.
  if (!IsAutoSpin() || parameters.FreeSpinsLeft() > 0 || PendedSpinsCount() > 0) return;
  _queue.Enqueue(IfAlive(this, [this] { Pend(PendSpinOrCancelIfAutospinCancelled(CreateSpinRequest())); }));
}

bool SlotMachineSeries::CanProcessSpin() const {
  const auto state = State();
  return state == SlotMachineState::Ready || state == SlotMachineState::StopableAutoSpin;
}

void SlotMachineSeries::Pend(engine::Task<> spin) {
  // Two waiting tasks would both wake when the machine becomes ready and spin twice.
  _pendingSpin.Stop();
  _pendingSpin = Run(std::move(spin));
}

void SlotMachineSeries::ContinueFreeSpins() {
  _queue.Enqueue(IfAlive(this, [this] { Pend(BeginSavedFreeSpins()); }));
}

engine::Task<> SlotMachineSeries::BeginSavedFreeSpins() {
  // Kept to notice after the wait whether ApplyConfiguration has put other rules in place.
  const auto rules = Configuration();
  co_await engine::Until([this] { return CanProcessSpin(); });
  // Newer rules tell anew what is left; a spin that waited has gone on with the series.
  if (rules != Configuration() || LastSpinParameters()) co_return;
  ShowFreeSpinEmotion();
  OnFreeSpinsStart();
  Spin(false);
}

// The parameters come by value because the task outlives the call that starts it.
engine::Task<> SlotMachineSeries::PendSpin(Parameters parameters) {
  co_await engine::Until([this] { return CanProcessSpin(); });
  // Another account has come meanwhile: the free spins were the last one's, and this one would pay.
  if (!LastSpinParameters() && FreeSpinsLeft() <= 0) {
    SetAutoSpin(false);
    co_return OnSlotBecomeIdle();
  }
  MakeSpin(parameters);
}

engine::Task<> SlotMachineSeries::PendSpinOrCancelIfAutospinCancelled(Parameters parameters) {
  co_await engine::Until([this] { return CanProcessSpin(); });
  // Asked after the wait, as the player can turn auto-spin off during it.
  if (IsAutoSpin())
    MakeSpin(parameters);
  else
    OnSlotBecomeIdle();  // when it did, the next spin was still to come
}

}  // namespace slot_machine
