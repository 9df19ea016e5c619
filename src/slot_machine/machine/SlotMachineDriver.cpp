#include "SlotMachineDriver.h"

#include "SlotMachineExtension.h"
#include "SlotScreenEvents.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/AskUntilAnswered.h"
#include "app/services/GlobalComponents.h"
#include "app/slot/SlotSpinServices.h"
#include "framework/analytics/GameAnalytics.h"
#include "slot_machine/bonus/NoMoneyHandler.h"

namespace slot_machine {

REGISTER(SlotMachineDriver)

using app::SlotMachineExtension::GetBet;
namespace ServiceProvider = app::ServiceProvider;
using app::CommandReply::Succeeds;
using engine::IfAlive;
using framework::InvalidOperationError;
using framework::Log::Trace;

// A spin on the queue. It lasts until its reels have stopped; what it shows after that is queued behind it.
class SlotMachineDriver::SpinAction : public app::ISpinAction,
                                      public std::enable_shared_from_this<SpinAction> {
 public:
  SpinAction(engine::Ref<SlotMachineDriver> machine, Parameters parameters)
      : parameters(std::move(parameters)), _machine(std::move(machine)) {}

  void Play() override {
    _state = State::InProgress;
    _machine->ProcessSpin(shared_from_this());
  }
  bool InProgress() override { return _state == State::InProgress && _machine; }
  bool IsPended() const override { return _state == State::Pended; }
  void Complete() { _state = State::Done; }

  const Parameters parameters;

 private:
  enum class State { Pended, InProgress, Done };

  engine::Ref<SlotMachineDriver> _machine;
  State _state = State::Pended;
};

engine::Ref<SlotMachineDriver> SlotMachineDriver::FindSlotMachineInScene(const engine::SceneObject& scene) {
  const auto machines = scene.FindAll<SlotMachineDriver>();
  if (machines.size() > 1) framework::Log::Error("More than one slot machine in single scene.");
  return machines.size() == 1 ? machines.front() : nullptr;
}

// --- Up to the stop of the reels

std::shared_ptr<app::ISpinAction> SlotMachineDriver::Spin(bool withAutoSpin) {
  if (MachineLock().IsLocked()) throw InvalidOperationError("Machine is locked");
  SetAutoSpin(withAutoSpin);
  return MakeSpin(CreateNextRequest());
}

std::shared_ptr<app::ISpinAction> SlotMachineDriver::MakeSpin(Parameters parameters) {
  return _queue.Enqueue(std::make_shared<SpinAction>(this, std::move(parameters)));
}

bool SlotMachineDriver::IsQuestForFree() const {
  return _currentQuest && _currentQuest->Type() == app::SlotXQuestTypes::make_n_spins_for_free;
}

bool SlotMachineDriver::CanSpin(const app::ISlotMachineSpinParameters& parameters) const {
  return parameters.IsFreeSpin() || parameters.IsReSpin() || IsQuestForFree() ||
         _slotMachineUI->CanSpin(*this);
}

// The server may have carried the spin out only after the player left and opened the slot again.
static void CatchUp(const std::string& slotName) {
  auto* user = ServiceProvider::userServices.Find();
  if (!user) return;
  user->RefreshUserData();
  for (const auto& machine : engine::World::Current().Root().FindAll<SlotMachineDriver>())
    if (machine->slotName == slotName) machine->UpdateConfiguration();
}

auto SlotMachineDriver::IfOpen(auto callback) {
  return [machine = engine::Ref<SlotMachineDriver>(this), name = slotName, callback](const auto& answer) {
    if (machine)
      callback(answer);
    else
      CatchUp(name);
  };
}

void SlotMachineDriver::ProcessSpin(const std::shared_ptr<SpinAction>& action) {
  Trace("isAutospinSetting: {0}", IsAutoSpin());
  if (!CanSpin(*action->parameters)) return OfferCoins(action);
  MachineLock().Lock();
  const auto onReply = [this, parameters = action->parameters](const auto&) { OnReply(parameters); };
  const auto onError = [this, action](const std::string& error) { OnNetworkError(action, error); };
  const auto send = [&] {
    const auto extra = makeSpinExtraProvider ? makeSpinExtraProvider->GetExtra() : framework::JsonObject();
    action->parameters->MakeRequest(extra, IfOpen(onReply), IfOpen(onError));
  };
  if (Succeeds(send, onError) && action->InProgress())
    Succeeds([&] { StartReels(action); }, [&](const auto&) { GiveUp(action); });
}

void SlotMachineDriver::OfferCoins(const std::shared_ptr<SpinAction>& action) {
  SetAutoSpin(false);
  const auto cantSpin = [machine = engine::Ref<SlotMachineDriver>(this), action] {
    return machine && !machine->CanSpin(*action->parameters);
  };
  NoMoneyHandler::Current().HandleNoMoney(this, cantSpin, [action] { action->Complete(); });
}

void SlotMachineDriver::StartReels(const std::shared_ptr<SpinAction>& action) {
  const auto& parameters = action->parameters;
  ReportSpin();
  auto reels = parameters->Reels();
  if (!reels) reels = parameters->IsFreeSpin() ? Configuration()->reelsFreeSpin : Configuration()->reels;
  if (parameters->NeedControlReels() && SwitchReelsCore(parameters->IsFreeSpin()))
    CurrentReels()->SetupReels(*reels);
  _slotMachineUI->DisableUI();
  StopLinesOneByOne();
  PlayStartSound(*parameters);
  DecrementMoneyIfNeeded(*parameters);
  if (!parameters->IsReSpin()) RememberUserVersion();
  _events->OnSpinStart(parameters);
  CurrentReels()->StartAnimation(parameters, *reels,
                                 IfAlive(this, [this, action] { OnReelsStopped(action); }), IsAutoSpin());
}

void SlotMachineDriver::ReportSpin() const {
  app::GlobalComponents::TrackFPSForCurrentScene("spin", 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
  framework::MusicVolumeAnalytics::OnSpin();
  app::InitializationFunnel::PostBreadcrumbWithSuccessAndDoneMark("slot.spin",
                                                                  GetWorld().scenes.Active().name);
}

void SlotMachineDriver::PlayStartSound(const app::ISlotMachineSpinParameters& parameters) {
  if (!audioPlayer) return;
  if (parameters.IsFreeSpin())
    audioPlayer->PlayStartFreeSpin();
  else
    audioPlayer->PlayStartSpin(IsAutoSpin());
  if (parameters.IsReSpin()) audioPlayer->PlayStartRespin();
}

void SlotMachineDriver::DecrementMoneyIfNeeded(const app::ISlotMachineSpinParameters& parameters) {
  if (parameters.IsFreeSpin() || parameters.IsReSpin() || IsQuestForFree()) return;
  ServiceProvider::userServices->DecreaseMoney(GetBet(*this));
}

void SlotMachineDriver::OnReply(const Parameters& parameters) {
  MachineLock().Unlock();
  SetSpinParameters(parameters);
  if (auto* handler = ServiceProvider::slotSpinHandler.Find()) handler->ProcessSpin(*parameters, *this);
}

// The reels land where they stood. They haven't even started if the request failed at once.
void SlotMachineDriver::OnNetworkError(const std::shared_ptr<SpinAction>& action, const std::string& error) {
  MachineLock().Unlock();
  app::NetworkProblemByResponse::LogError(error);
  GetWorld().Raise(SlotScreenEvents::Current().SpinFailed, *this, error);
  if (CurrentReels()->InProgress())
    CurrentReels()->StopWithoutResult();
  else
    GiveUp(action);
}

void SlotMachineDriver::GiveUp(const std::shared_ptr<SpinAction>& action) {
  Run(Recover());
  action->Complete();
}

void SlotMachineDriver::OnReelsStopped(const std::shared_ptr<SpinAction>& action) {
  if (!action->parameters->DataAreArrived()) return GiveUp(action);
  if (Succeeds([&] { ShowResult(action->parameters); }, [&](const auto&) { GiveUp(action); }))
    action->Complete();
}

void SlotMachineDriver::Stop() {
  StopLinesAnimation({});
  CurrentReels()->Stop();
  SetAutoSpin(false);
  // Respins and free spins that wait were won.
  const auto last = LastSpinParameters();
  const bool hasRespin = last && last->NextReSpin();
  if (!hasRespin && FreeSpinsLeft() <= 0) SlotMachineDriverBase::Stop();
}

// --- What the spin has won

void SlotMachineDriver::ShowResult(const Parameters& parameters) {
  if (!parameters->IsFreeSpin() && !parameters->IsReSpin()) ResetWin();
  ProcessSpinHandlers(parameters);
  EnqueueShowWinningLines(parameters);
  if (animateBonusIconBeforeRespin) TryPlayIconAnimation(*parameters, 100);
  TryPlayIconAnimation(*parameters, 200);
  if (parameters->NextReSpin())
    MakeRespin(parameters);
  else
    FinalizeSpinOrStartNext(parameters);
}

void SlotMachineDriver::ProcessSpinHandlers(const Parameters& parameters) {
  ProcessSpinStage(parameters);
  if (!parameters->NextReSpin() && parameters->FreeSpinsLeft() == 0 && !parameters->IsFreeSpin())
    _queue.EnqueueIfNotNull(GetCelebration(emotionsController, [&](auto& emotions) {
      return emotions.OnShowSpinResult(_slotMachineUI->GetWin(*parameters), GetBet(*this), parameters);
    }));
  _queue.Enqueue(IfAlive(this, [this, parameters] { ApplySpinResult(*parameters); }));
}

void SlotMachineDriver::ApplySpinResult(const app::ISlotMachineSpinParameters& parameters) {
  _slotMachineUI->SetupSpinResult(this, parameters.Reward());
  const bool isOver = !parameters.NextReSpin() || parameters.IsFreeSpin();
  SetFreeSpinsLeft(isOver ? parameters.FreeSpinsLeft() : 0);
}

void SlotMachineDriver::OnSlotBecomeIdle() {
  if (stateSwitcher) stateSwitcher->Switch(false);
  if (IsAutoSpin()) return;  // the next spin waits already
  if (audioPlayer) audioPlayer->StopSpin();
  ShowLinesOneByOne();
  if (_slotMachineUI && FreeSpinsLeft() <= 0) _slotMachineUI->EnableUI();
}

}  // namespace slot_machine
