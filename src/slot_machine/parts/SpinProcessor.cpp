/*
 * Carries one spin from its turn on the machine's queue to the point where all its results are
 * queued. Play leads to Begin, which sends the request first and then takes the bet and starts the
 * reels, so the answer and the reels run side by side. The answer is only stored; it is the stop
 * of the reels that leads on, to ShowResult or, without data, to GiveUp. ShowResult and Finish put
 * most of what the player sees on the parts' queue, so the order of their calls is the order on
 * the screen. Each way out completes the action, or the queue would wait for it.
 */
#include "SpinProcessor.h"

#include <set>

#include "SlotMachineParts.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/GlobalComponents.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "app/slot/SlotMachineExtension.h"
#include "app/slot/SlotSpinServices.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "framework/analytics/GameAnalytics.h"
#include "framework/log/Log.h"
#include "slot_machine/bonus/NoMoneyHandler.h"
#include "slot_machine/machine/SlotScreenEvents.h"

namespace slot_machine {

using app::CommandReply::Succeeds;
using app::SlotMachineExtension::GetBet;
using engine::IfAlive;
namespace ServiceProvider = app::ServiceProvider;

// A spin on the queue. It lasts until its reels have stopped; what it shows after that is queued behind it.
class SpinProcessor::Action : public app::ISpinAction, public std::enable_shared_from_this<Action> {
 public:
  Action(SpinProcessor& processor, Parameters spin)
      : spin(std::move(spin)), _processor(processor), _machine(&processor._machine) {}

  void Play() override {
    // Set before Begin, which may fail and complete the action within this very call. Set
    // afterwards, it would overwrite Done, and the action would stay in progress.
    _state = State::InProgress;
    _processor.Begin(shared_from_this());
  }
  // A machine that has gone counts as not in progress, so nobody waits for a spin that can't end
  // any more.
  bool InProgress() override { return _state == State::InProgress && _machine; }
  bool IsPended() const override { return _state == State::Pended; }
  void Complete() { _state = State::Done; }

  const Parameters spin;

 private:
  enum class State { Pended, InProgress, Done };

  SpinProcessor& _processor;  // lives as long as the machine
  engine::Ref<SlotMachineDriver> _machine;
  State _state = State::Pended;
};

std::shared_ptr<app::ISpinAction> SpinProcessor::CreateAction(Parameters spin) {
  // It must be owned by a shared pointer, since Play hands itself on through shared_from_this and
  // the callbacks keep it alive.
  return std::make_shared<Action>(*this, std::move(spin));
}

// --- Up to the stop of the reels

bool SpinProcessor::IsForFree(const app::ISlotMachineSpinParameters& spin) const {
  const auto quest = _machine.CurrentQuest();
  // The quest makes even an ordinary spin free, so its bet is 0 in StartReels and no coins are
  // needed in CanSpin.
  return spin.IsFreeSpin() || spin.IsReSpin() ||
         (quest && quest->Type() == app::SlotXQuestTypes::make_n_spins_for_free);
}

bool SpinProcessor::CanSpin(const app::ISlotMachineSpinParameters& spin) const {
  return IsForFree(spin) || _machine.GetUI().CanSpin(_machine);
}

void SpinProcessor::Begin(const Playing& action) {
  framework::Log::Trace("isAutospinSetting: {0}", _machine.IsAutoSpin());
  // Nothing has been sent or taken yet, so a spin that can't be paid ends here without a trace to
  // undo.
  if (!CanSpin(*action->spin)) return OfferCoins(action);
  // Held before the request goes out, because an error may come at once. OnReply and
  // OnNetworkError both let go of it.
  _asking.emplace(&_machine, app::HeldMachine::By::Server);
  const auto onReply = [this, spin = action->spin](const auto&) { OnReply(spin); };
  const auto onError = [this, action](const std::string& error) { OnNetworkError(action, error); };
  const auto send = [&] {
    const auto& provider = _machine.makeSpinExtraProvider;
    const auto extra = provider ? provider->GetExtra() : framework::JsonObject();
    // The callbacks hold a plain this, so IfAlive has to drop an answer that comes after the
    // machine has gone.
    action->spin->MakeRequest(extra, IfAlive(&_machine, onReply), IfAlive(&_machine, onError));
  };
  // The request can fail at once in two ways: by an exception, or by calling onError while it is
  // being made. The second check catches the latter, as the action is then done and its reels must
  // not start.
  if (Succeeds(send, onError) && action->InProgress())
    Succeeds([&] { StartReels(action); }, [&](const auto&) { GiveUp(action); });
}

// Who still has too few coins afterwards gets a bet that they pay for, if there is one. They haven't chosen
// it: once they have coins again, quests needn't suit it. They may also have left, and the machine be gone.
void SpinProcessor::OfferCoins(const Playing& action) const {
  _machine.SetAutoSpin(false);
  const engine::Ref<SlotMachineDriver> machine = &_machine;
  // The machine is checked first, since CanSpin reaches it through this, which is gone together
  // with it. The answer is worked out anew at each call, so coins that the player has got
  // meanwhile count.
  const auto cantSpin = [=, this] { return machine && !CanSpin(*action->spin); };
  _machine.ServerLock().Lock();  // the offers ask it, and the player is told of a long wait
  NoMoneyHandler::Current().HandleNoMoney(&_machine, cantSpin, [=, this] {
    if (machine) machine->ServerLock().Unlock();
    if (cantSpin() && _machine.GetUI().TryDecreaseBet(_machine)) _machine.SetUserChangeBet(false);
    action->Complete();
  });
}

void SpinProcessor::StartReels(const Playing& action) {
  const auto& spin = action->spin;
  ReportSpin();
  const auto& rules = *_machine.Configuration();
  auto strips = spin->Reels();
  // Strips that come with the spin win over those of the rules, which differ for free and ordinary
  // spins.
  if (!strips) strips = spin->IsFreeSpin() ? rules.reelsFreeSpin : rules.reels;
  if (spin->NeedControlReels()) _parts.reels.SwitchFor(spin->IsFreeSpin(), *strips);
  _machine.GetUI().DisableUI();
  _parts.wins.StopOneByOne();
  PlayStartSound(*spin);
  if (_machine.PlaysForCoins()) {
    // With a bet of 50, an ordinary spin pays 50 and a free one 0. A respin doesn't call Pay at
    // all, as it belongs to the spin that brought it.
    if (!spin->IsReSpin()) _parts.coins.Pay(IsForFree(*spin) ? 0 : GetBet(_machine));
    // End lets go of them, whether the spin has succeeded or not.
    _profiles = ServiceProvider::userServices->HoldProfiles();
  }
  _parts.stages.Events().OnSpinStart(spin);
  _machine.CurrentReels()->StartAnimation(
      spin, *strips, IfAlive(&_machine, [this, action] { OnReelsStopped(action); }), _machine.IsAutoSpin());
}

void SpinProcessor::ReportSpin() const {
  app::GlobalComponents::TrackFPSForCurrentScene("spin", 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
  framework::MusicVolumeAnalytics::OnSpin();
  app::InitializationFunnel::PostBreadcrumbWithSuccessAndDoneMark("slot.spin",
                                                                  _machine.GetWorld().scenes.Active().name);
}

void SpinProcessor::PlayStartSound(const app::ISlotMachineSpinParameters& spin) const {
  const auto& sounds = _parts.audioPlayer;
  if (!sounds) return;
  if (spin.IsFreeSpin())
    sounds->PlayStartFreeSpin();
  else
    sounds->PlayStartSpin(_machine.IsAutoSpin());
  // This sound comes on top of one of the two above, so a respin within free spins plays both.
  if (spin.IsReSpin()) sounds->PlayStartRespin();
}

void SpinProcessor::OnReply(const Parameters& spin) {
  _asking.reset();
  _machine.SetSpinParameters(spin);
  // Without the services only the common handler is skipped; the machine has its spin already.
  if (!ServiceProvider::IsInitialized()) return;
  if (auto* handler = ServiceProvider::slotSpinHandler.Find()) handler->ProcessSpin(*spin, _machine);
}

// The reels land where they stood. They haven't even started if the request failed at once.
void SpinProcessor::OnNetworkError(const Playing& action, const std::string& error) {
  _asking.reset();
  app::NetworkProblemByResponse::LogError(error);
  _machine.GetWorld().Raise(SlotScreenEvents::Current().SpinFailed, _machine, error);
  // Reels that turn are only told to stop: OnReelsStopped then finds that no data have arrived and
  // gives up. Giving up here as well would recover twice.
  if (_machine.CurrentReels()->InProgress())
    _machine.CurrentReels()->StopWithoutResult();
  else
    GiveUp(action);
}

void SpinProcessor::GiveUp(const Playing& action) {
  _parts.opening.Recover();
  End(action);
}

void SpinProcessor::End(const Playing& action) {
  _profiles = nullptr;
  action->Complete();
}

void SpinProcessor::OnReelsStopped(const Playing& action) {
  if (!action->spin->DataAreArrived()) return GiveUp(action);
  // The action ends only after ShowResult has queued everything, so nothing else on the machine's
  // queue can slip in between the reels and their result.
  if (Succeeds([&] { ShowResult(action->spin); }, [&](const auto&) { GiveUp(action); })) End(action);
}

// --- What has come of the spin

void SpinProcessor::ShowResult(const Parameters& spin) {
  // Free spins and respins keep the win so far, which lets a series add up to one sum.
  if (!spin->IsFreeSpin() && !spin->IsReSpin()) _machine.ResetWin();
  _parts.stages.ProcessSpin(spin);
  // Only a spin that nothing follows is celebrated here. The last free spin has CelebrateSeries
  // instead, and a last respin outside free spins does come through.
  if (!spin->IsFreeSpin() && !spin->NextReSpin() && spin->FreeSpinsLeft() == 0)
    _parts.queue.EnqueueIfNotNull(GetCelebration(_machine.emotionsController, [&](auto& emotions) {
      return emotions.OnShowSpinResult(_machine.GetUI().GetWin(*spin), GetBet(_machine), spin);
    }));
  _parts.queue.Enqueue(IfAlive(&_machine, [this, spin] { ShowWin(*spin); }));

  _parts.stages.Events().OnBeforePlayLinesAnimation(spin);
  _parts.wins.Enqueue(spin);
  _parts.stages.FinalizeSpin(spin, IfAlive(&_machine, &SlotMachineDriver::TransferWinCoinsToTotalAmount));

  // Ids 100 to 199 move only on machines that ask for it, ids 200 to 299 on all.
  if (_machine.animateBonusIconBeforeRespin) AnimateIconsOfRespin(*spin, 100);
  AnimateIconsOfRespin(*spin, 200);
  // Finish waits for the last respin of a chain, so free spins, coins and auto-spin are settled
  // once.
  if (spin->NextReSpin())
    _parts.series.MakeRespin(spin);
  else
    Finish(spin);
}

static bool HasBonusGame(const framework::JsonObject& extra) {
  // Only the end of the key counts, with its dot: "some.bonusGame" matches, and a bare "bonusGame"
  // doesn't.
  return extra &&
         std::ranges::any_of(extra, [](const auto& data) { return data.key.ends_with(".bonusGame"); });
}

// Free spins that a bonus game may have brought are told once it has been played.
void SpinProcessor::ShowWin(const app::ISlotMachineSpinParameters& spin) const {
  _machine.GetUI().SetupSpinResult(&_machine, spin.Reward());
  // An ordinary spin that brings 10 free spins shows 10 at once, but 0 if it also has a respin or
  // a bonus game to play first.
  const bool isOver = spin.IsFreeSpin() || (!spin.NextReSpin() && !HasBonusGame(spin.Spin()->extra));
  _machine.SetFreeSpinsLeft(isOver ? spin.FreeSpinsLeft() : 0);
}

// Icons of a hundred ids that start here move when at least three of them have brought the respin.
void SpinProcessor::AnimateIconsOfRespin(const app::ISlotMachineSpinParameters& spin, int firstId) const {
  if (spin.IsReSpin() || spin.IsFreeSpin() || !spin.NextReSpin()) return;
  std::set<int> ids;
  // It tells which items count and notes their ids on the way. With 100 as the first id, two icons
  // of 104 and one of 107 make three, and the set holds 104 and 107, so two animations run
  // together.
  const auto collect = [&](int id) {
    const bool isMeant = firstId <= id && id < firstId + 100;
    if (isMeant) ids.insert(id);
    return isMeant;
  };
  if (app::SlotMapExtension::GetCountItems(*spin.Spin(), collect) < 3) return;
  const auto icons = std::make_shared<app::SpinAnimationAtOnce>();
  for (const int id : ids) icons->Add(std::make_shared<app::AnimateIcons>(&_machine, &_machine, id, 0.3));
  _parts.queue.Enqueue(icons);
}

void SpinProcessor::Finish(const Parameters& spin) {
  _parts.series.CancelPendingSpin();  // this spin decides what follows
  const bool hasChoices = spin->Choice()->ContainsChoices();
  const bool isSeriesOver = spin->FreeSpinsLeft() <= 0;
  // The server's balance waits for the end of a series: with free spins left, neither place below
  // queues this. Otherwise it is queued exactly once, before the choices if there are any, else
  // after StartFreeSpinsIfNeed.
  const auto takeCoinsOver = IfAlive(&_machine, [this, spin] {
    if (_machine.PlaysForCoins()) _parts.coins.TakeOver(*spin);
  });

  // What the player picks comes on top of the balance that the spin has left.
  if (hasChoices && isSeriesOver) _parts.queue.Enqueue(takeCoinsOver);
  _parts.stages.MakeChoices(spin);
  // Queued before StartFreeSpinsIfNeed, which at the end of a series queues the change back to the
  // ordinary reels.
  if (spin->IsFreeSpin() && isSeriesOver) CelebrateSeries(spin);
  _parts.stages.Events().OnSpinEnd(spin->Spin(), spin);
  if (spin->IsReSpin()) _parts.stages.Events().OnEndAllRespins(spin->Spin(), spin);

  // StartFreeSpinsIfNeed queues the next free spin here, so the notifications have to go first or
  // they would come behind it.
  if (!hasChoices && !isSeriesOver) {
    ParseNotifications(*spin);
    _parts.series.StartFreeSpinsIfNeed(spin);
  } else {
    _parts.series.StartFreeSpinsIfNeed(spin);
    if (!hasChoices) _parts.queue.Enqueue(takeCoinsOver);
    ParseNotifications(*spin);
  }
  // It comes last, so the next auto-spin stands behind all that this spin has queued.
  _parts.series.StartAutoSpinIfNeed(*spin);
}

namespace {

// Celebrates what all free spins of a series have won together, or a jackpot that the last one has hit.
class CelebrationOfSeries : public app::IAction {
 public:
  CelebrationOfSeries(engine::Ref<SlotMachineDriver> machine, SpinProcessor::Parameters lastSpin)
      : _machine(std::move(machine)), _lastSpin(std::move(lastSpin)) {}

  void Play() override {
    // Read when its turn comes, not when it is queued: only by then has ShowWin set up the result
    // of the last spin.
    const int64_t reward = _machine->GetUI().GetWin();
    const int64_t bet = GetBet(*_machine);
    constexpr int betsInBigWin = 5;
    using app::NotificationsContainerExtensions::GetNotifications;
    // With a bet of 100, a series that won 500 gets the full celebration and one that won 499 the
    // plain one, unless a jackpot was hit.
    const bool isLarge =
        reward >= betsInBigWin * bet || !GetNotifications(_lastSpin.get(), "jackpotHit").empty();
    _action = GetCelebration(_machine->emotionsController, [&](auto& emotions) {
      return isLarge ? emotions.OnShowSpinResult(reward, bet, _lastSpin) : emotions.ShowWinEmotion(reward);
    });
    if (_action) _action->Play();
  }
  bool InProgress() override { return app::StillPlays(_action); }

 private:
  engine::Ref<SlotMachineDriver> _machine;
  SpinProcessor::Parameters _lastSpin;
  std::shared_ptr<app::IAction> _action;
};

}  // namespace

void SpinProcessor::CelebrateSeries(const Parameters& lastSpin) const {
  _parts.queue.Enqueue(std::make_shared<app::EmptyAnimation>(0.5));
  _parts.queue.Enqueue(std::make_shared<CelebrationOfSeries>(&_machine, lastSpin));
}

void SpinProcessor::ParseNotifications(const app::INotificationsContainer& news) const {
  // The machine's own parsers come first, each in a Guard of its own, and the common ones follow.
  for (const auto& parser : _machine.notificationsParsers)
    _machine.GetWorld().Guard([&] { _parts.queue.EnqueueIfNotNull(parser->TryParse(news, &_machine)); });
  if (!ServiceProvider::IsInitialized()) return;
  if (auto* others = ServiceProvider::slotSpinNotifications.Find())
    _parts.queue.EnqueueIfNotNull(others->CompositeParser().TryParse(news, &_machine));
}

}  // namespace slot_machine
