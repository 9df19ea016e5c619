#include "SlotMachineDriver.h"

#include <algorithm>
#include <set>

#include "SlotMachineExtension.h"
#include "SlotScreenEvents.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/AskUntilAnswered.h"
#include "app/services/Game.h"
#include "app/services/GlobalComponents.h"
#include "app/services/ISlotGameInterface.h"
#include "app/slot/ActionExtension.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "app/slot/SlotSpinServices.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "app/slot/SpinAnimationInARow.h"
#include "app/slot_list/SlotPreloader.h"
#include "framework/analytics/GameAnalytics.h"
#include "framework/analytics/TrackGameEvent.h"
#include "slot_machine/actions/SlotMachineSpinParameters.h"
#include "slot_machine/bonus/NoMoneyHandler.h"

namespace slot_machine {

REGISTER(SlotMachineDriver)

using app::SlotMachineState;
using app::StateSwitcherState;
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

// Celebrates what all free spins of a series have won together.
class SlotMachineDriver::EmotionAfterFreeSpinsAction : public app::IAction {
 public:
  EmotionAfterFreeSpinsAction(engine::Ref<SlotMachineDriver> machine, Parameters parameters)
      : _machine(std::move(machine)), _parameters(std::move(parameters)) {}

  void Play() override {
    const int64_t reward = _machine->_slotMachineUI->GetWin();
    const int64_t bet = GetBet(*_machine);
    auto& emotions = *_machine->emotionsController;
    constexpr int betsInBigWin = 5;
    _action = reward >= betsInBigWin * bet ? emotions.OnShowSpinResult(reward, bet, _parameters)
                                           : emotions.ShowWinEmotion(reward);
    if (_action) _action->Play();
  }
  bool InProgress() override { return app::StillPlays(_action); }

 private:
  engine::Ref<SlotMachineDriver> _machine;
  Parameters _parameters;
  std::shared_ptr<app::IAction> _action;
};

// Keeps the machine from spinning, also when the task that has it is cut short.
struct SlotMachineDriver::Hold {
  explicit Hold(app::ILock& machineLock) : lock(machineLock) { lock.Lock(); }
  ~Hold() { lock.Unlock(); }
  app::ILock& lock;
};

static constexpr double secondsToNextTry = 2;  // of a request without which the machine can't go on

static bool Plays(const std::shared_ptr<app::IAction>& action) { return action && action->InProgress(); }

static void StopAndForget(std::shared_ptr<app::IStoppableAction>& action) {
  const auto stopped = std::exchange(action, nullptr);
  if (Plays(stopped)) stopped->Stop();
}

engine::Ref<SlotMachineDriver> SlotMachineDriver::FindSlotMachineInScene(const engine::SceneObject& scene) {
  const auto machines = scene.FindAll<SlotMachineDriver>();
  if (machines.size() > 1) framework::Log::Error("More than one slot machine in single scene.");
  return machines.size() == 1 ? machines.front() : nullptr;
}

app::StateSwitcherState SlotMachineDriver::GameState() const {
  return stateSwitcher ? stateSwitcher->CurrentState() : StateSwitcherState::Slot;
}

// --- Opening the slot

void SlotMachineDriver::OnStart() { Run(Open()); }

engine::Task<> SlotMachineDriver::Open() {
  Trace("[Game] Start: {0}", slotName);
  ServiceProvider::Initialize();
  co_await ServiceProvider::WaitForInitialization();
  Init();
  UpdateConfiguration();
  if (uIAggregator) co_await uIAggregator->WaitWhileLoadingCompletes();
  if (stateSwitcher) stateSwitcher->Switch(false);
  app::GlobalComponents::TrackFPSForCurrentScene("", 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
}

void SlotMachineDriver::Init() {
  app::InitializationFunnel::PostBreadcrumb("slot.loaded", GetWorld().scenes.Active().name);
  if (audioPlayer) audioPlayer->PlayIntro();
  const auto& user = ServiceProvider::userServices;
  user->RefreshUserData();
  _connections += user->OnUserChanged.Connect([this](const auto&) { UpdateConfiguration(); });
  framework::TrackGameEvent::LogShowScreen(slotName);
  auto& screen = SlotScreenEvents::Current();
  _connections += screen.WindowOpened.Connect([this] { SetAutoSpin(false); });
  screen.Opened.Fire(*this);
  if (auto* features = ServiceProvider::featureManagersContainer.Find()) features->MarkAsDirty();
  if (auto* preloader = ServiceProvider::slotPreloader.Find()) preloader->PreloadNextSlot(true);
  UpdateSlotGameCommands();
}

engine::Ref<app::ISlotGameCommands> SlotMachineDriver::GetSlotGameInterface() {
  if (!ServiceProvider::IsInitialized()) return nullptr;
  return &ServiceProvider::slotGameInterface->Get<app::ISlotGameCommands>();
}

void SlotMachineDriver::UpdateConfiguration() {
  _loading.Stop();
  _loading = Run(LoadConfiguration());
}

// Tries until the server answers: without its rules and its state there is no machine.
engine::Task<> SlotMachineDriver::LoadConfiguration() {
  using Data = std::shared_ptr<app::SlotConfigurationResult>;
  constexpr int triesBeforeComplaint = 3;

  const Hold hold(MachineLock());
  for (int tries = 1;; ++tries) {
    const engine::Answer<Data> answer;
    const auto succeed = [success = answer.Success()](bool, const Data& data) { success(data); };
    const auto fail = [failure = answer.Failure()](const std::string& error) {
      app::NetworkProblemByResponse::LogError(error);
      failure();
    };
    _slotGameCommands->GetSlotConfiguration(slotName, _currentQuest, !HasConfiguration(), succeed, fail);
    if (const auto data = co_await answer) {
      co_await WaitForUI((*data)->currentQuest);
      // What still turns needs the strips on which it started.
      co_await engine::Until([this] { return !CurrentReels()->InProgress(); });
      co_return ApplyConfiguration(*data);
    }
    if (tries == triesBeforeComplaint) SlotScreenEvents::Current().Unopened.Fire(*this);
    co_await engine::Seconds(secondsToNextTry);
  }
}

// The quest decides which display it is.
engine::Task<> SlotMachineDriver::WaitForUI(std::shared_ptr<app::ISlotXQuest> quest) {
  if (!uIAggregator) co_return;
  uIAggregator->SetQuest(localTest ? app::Game::CurrentQuest() : quest);
  co_await uIAggregator->WaitWhileLoadingCompletes();
}

void SlotMachineDriver::ApplyConfiguration(std::shared_ptr<app::SlotConfigurationResult> data) {
  const bool isFirst = !HasConfiguration();
  if (!localTest) app::Game::ResetQuestInfo();
  HideLoading();
  StopLinesOneByOne();
  if (slotConfigModifier) slotConfigModifier->ModifyConfig(*data);
  SetConfiguration(data);
  SetSpinParameters(nullptr);  // the server's state is newer than the last spin
  ApplyConfigActionsBeforeReels(*data);
  ShowState(*data);
  if (isFirst) SetCurrentBetForLine(data->configuration->lastBet);
  ApplyQuest(*data);
  if (_currentQuest && _currentQuest->Type() == app::SlotXQuestTypes::make_n_spins_on_max_bet) {
    SetMaxBet();
    SetUserChangeBet(false);
  }
  ValidateBet();
  InitUI();
  SetFreeSpinsLeft(data->state->freeSpinsLeft);
  _slotMachineUI->UpdateCurrentQuest(_currentQuest);
  InitChooseBetWindow(*data);
  ApplyConfigActions(*data, CreateSpinRequest());
  StartFreeSpinsFromStartIfNeeded(*data);
}

void SlotMachineDriver::HideLoading() {
  if (!stateSwitcher) throw InvalidOperationError("The slot's scene has no state switcher");
  if (stateSwitcher->CurrentState() != StateSwitcherState::Loading) return;
  _queue.Enqueue(stateSwitcher->HideLoading(additionalLoadingShowTime));
  app::InitializationFunnel::PostBreadcrumb("slot.show", GetWorld().scenes.Active().name);
}

// The reels as the player left them.
void SlotMachineDriver::ShowState(const app::SlotConfigurationResult& data) {
  const bool isFree = data.state->isFreeSpinResult && data.state->freeSpinsLeft > 0;
  SwitchReelsCore(isFree);
  CurrentReels()->SetupReels(isFree ? *data.configuration->reelsFreeSpin : *data.configuration->reels);
  CurrentReels()->SetupState(*data.state);
  CurrentReels()->SetAudioPlayer(audioPlayer);
}

void SlotMachineDriver::InitUI() {
  if (_slotMachineUI) return;
  _slotMachineUI = CreateUI();
  if (!_slotMachineUI) throw InvalidOperationError("UI Not initialized because CreateUI returns null!");
  _slotMachineUI->Init(this);
  _slotMachineUI->SetupSlotMachine(this);
}

engine::Ref<ISlotMachineUI> SlotMachineDriver::CreateUI() {
  if (uIAggregator) return &uIAggregator->GetUI();
  return display ? &display->GetInterface() : nullptr;
}

ISlotMachineUI& SlotMachineDriver::GetUI() const {
  if (!_slotMachineUI) throw InvalidOperationError("Slot machine driver not properly initialized yet.");
  return *_slotMachineUI;
}

void SlotMachineDriver::InitChooseBetWindow(const app::SlotConfigurationResult& data) {
  if (!chooseBetWindow || std::exchange(_isBetWindowInited, true)) return;
  const auto bets = data.configuration->BetsWindowBets();
  if (data.state->freeSpinsLeft > 0 || data.choices->ContainsChoices() || bets.empty())
    return chooseBetWindow->Close();
  const ShowChooseBetWindowAction::Offer offer{bets, PayLinesCount(), data.configuration->jackpotData};
  _queue.Enqueue(std::make_shared<ShowChooseBetWindowAction>(
      chooseBetWindow, offer, IfAlive(this, &SlotMachineDriver::SetCurrentBetForLine)));
}

void SlotMachineDriver::ApplyQuest(const app::SlotConfigurationResult& data) {
  if (localTest)
    _currentQuest = app::Game::CurrentQuest();
  else
    SlotMachineDriverBase::ApplyQuest(data);
}

void SlotMachineDriver::StartFreeSpinsFromStartIfNeeded(const app::SlotConfigurationResult& data) {
  if (data.state->freeSpinsLeft <= 0) {
    if (!IsBusy()) _slotMachineUI->EnableUI();
    return;
  }
  const auto start = [this, configuration = data.configuration] {
    if (configuration != Configuration() || MachineLock().IsLocked()) return;  // a newer one starts them
    if (PendedSpinsCount() > 0) return;                                        // the series goes on already
    _pendingSpin.Stop();
    BeginFreeSpins();
    Spin(false);
  };
  _queue.Enqueue(IfAlive(this, start));
  _slotMachineUI->DisableUI();
}

// Nobody knows what became of the last spin but the server.
engine::Task<> SlotMachineDriver::Recover() {
  const Hold hold(MachineLock());
  SetAutoSpin(false);
  _pendingSpin.Stop();
  SlotMachineDriverBase::Stop();
  co_await ServiceProvider::userServices->RefreshUserData();
  UpdateConfiguration();
}

// --- One spin, up to the stop of its reels

std::shared_ptr<app::ISpinAction> SlotMachineDriver::Spin(bool withAutoSpin) {
  if (MachineLock().IsLocked()) throw InvalidOperationError("Machine is locked");
  SetAutoSpin(withAutoSpin);
  const bool isFree = std::exchange(_freeSpinsLeft, 0) > 0 || FreeSpinsLeft() > 0;
  return MakeSpin(isFree ? CreateFreespinRequest() : CreateSpinRequest());
}

std::shared_ptr<app::ISpinAction> SlotMachineDriver::MakeSpin(Parameters parameters) {
  return _queue.Enqueue(std::make_shared<SpinAction>(this, std::move(parameters)));
}

SlotMachineDriver::Parameters SlotMachineDriver::CreateSpinRequest() {
  return std::make_shared<SlotMachineSpinParameters>(this, _slotGameCommands, false);
}

SlotMachineDriver::Parameters SlotMachineDriver::CreateFreespinRequest() {
  return std::make_shared<SlotMachineSpinParameters>(this, _slotGameCommands, true);
}

void SlotMachineDriver::SetAutoSpin(bool on) {
  if (std::exchange(_autoSpin, on) != on) OnAutoSpinChange.Fire(on);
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
  const auto machine =
      SlotMachineDriver::FindSlotMachineInScene(engine::World::Current().scenes.Active());
  if (machine && machine->slotName == slotName) machine->UpdateConfiguration();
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
  const auto extra = makeSpinExtraProvider ? makeSpinExtraProvider->GetExtra() : framework::JsonObject();
  MachineLock().Lock();
  const auto onReply = [this, parameters = action->parameters](const auto&) { OnReply(parameters); };
  const auto onError = [this, action](const std::string& error) { OnNetworkError(action, error); };
  const auto send = [&] { action->parameters->MakeRequest(extra, IfOpen(onReply), IfOpen(onError)); };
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
  if (!parameters->IsReSpin()) _userVersion = ServiceProvider::userServices->Version();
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
  StopAndForget(_allWinningLinesPlay);
  CurrentReels()->Stop();
  SetAutoSpin(false);
  // Respins and free spins that wait were won.
  const auto last = LastSpinParameters();
  const bool hasRespin = last && last->NextReSpin();
  if (!hasRespin && FreeSpinsLeft() <= 0) SlotMachineDriverBase::Stop();
}

// --- What it has won

void SlotMachineDriver::ShowResult(const Parameters& parameters) {
  if (!parameters->IsFreeSpin() && !parameters->IsReSpin()) _slotMachineUI->ResetWin();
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
  if (emotionsController && !parameters->NextReSpin() && parameters->FreeSpinsLeft() == 0 &&
      !parameters->IsFreeSpin())
    _queue.EnqueueIfNotNull(
        emotionsController->OnShowSpinResult(_slotMachineUI->GetWin(*parameters), GetBet(*this), parameters));
  _queue.Enqueue(IfAlive(this, [this, parameters] { ApplySpinResult(*parameters); }));
}

void SlotMachineDriver::ApplySpinResult(const app::ISlotMachineSpinParameters& parameters) {
  _slotMachineUI->SetupSpinResult(this, parameters.Reward());
  const bool isOver = !parameters.NextReSpin() || parameters.IsFreeSpin();
  SetFreeSpinsLeft(isOver ? parameters.FreeSpinsLeft() : 0);
}

void SlotMachineDriver::SetFreeSpinsLeft(int count) {
  if (_slotMachineUI) {
    _slotMachineUI->SetupSlotMachine(this);
    _slotMachineUI->SetFreeSpins(count, freeSpinsSpecialTextKey);
  }
  _freeSpinsLeft = count;
}

void SlotMachineDriver::EnqueueShowWinningLines(const Parameters& parameters) {
  _events->OnBeforePlayLinesAnimation(parameters);
  const auto& payLines = CurrentReels()->payLines;
  const auto lines = parameters->GetWinningPayLines();
  if (payLines && lines.empty()) _queue.EnqueueIfNotNull(payLines->GetAdditionalIconsAnimation(*this));
  if (payLines && !lines.empty()) ShowLines(parameters);
  ProcessFinalizationStage(parameters);
  if (payLines && !lines.empty() && parameters->FreeSpinsLeft() == 0 && !IsAutoSpin())
    _lineOneByOneAnimation = payLines->ShowAllWinningLinesOneByOne(
        lines, *this, GetPayLinesConfiguration(parameters->IsFreeSpin()));
}

void SlotMachineDriver::ShowLines(const Parameters& parameters) {
  const auto lines = parameters->GetWinningPayLines();
  if (emotionsController) {
    std::shared_ptr<app::IAction> emotion;
    if (parameters->IsFreeSpin() && !parameters->NextReSpin() && parameters->FreeSpinsLeft() > 0)
      emotion = emotionsController->OnFreeSpinBigWin(parameters->FullSpinReward(), GetBet(*this));
    if (!emotion) emotion = emotionsController->OnAllOfOneKind(lines, ReelsCount());
    _queue.EnqueueIfNotNull(emotion);
  }
  _allWinningLinesPlay = _queue.Enqueue(CurrentReels()->payLines->ShowAllWinningLines(
      lines, *this, GetPayLinesConfiguration(parameters->IsFreeSpin())));
}

// Three or more of a hundred that starts here have brought the respin.
void SlotMachineDriver::TryPlayIconAnimation(const app::ISlotMachineSpinParameters& parameters, int firstId) {
  if (parameters.IsReSpin() || parameters.IsFreeSpin() || !parameters.NextReSpin()) return;
  std::set<int> ids;
  const auto collect = [&](int id) {
    const bool isMeant = firstId <= id && id < firstId + 100;
    if (isMeant) ids.insert(id);
    return isMeant;
  };
  if (app::SlotMapExtension::GetCountItems(*parameters.Spin(), collect) < 3) return;
  const auto icons = std::make_shared<app::SpinAnimationAtOnce>();
  for (const int id : ids) icons->Add(std::make_shared<app::AnimateIcons>(this, this, id, 0.3));
  _queue.Enqueue(icons);
}

void SlotMachineDriver::OnBeforeFinalizationStage() { _slotMachineUI->TransferWinCoinsToTotalAmount(); }

void SlotMachineDriver::StopLinesAnimation(const std::function<void()>& onStopWinningLines) {
  if (!Plays(_allWinningLinesPlay)) return;
  StopAndForget(_allWinningLinesPlay);
  engine::Fire(onStopWinningLines);
}

void SlotMachineDriver::StopLinesOneByOne() { StopAndForget(_lineOneByOneAnimation); }

std::vector<app::SlotWinningPayLine> SlotMachineDriver::GetLastWinningPayLines() const {
  const auto last = LastSpinParameters();
  return last && last->DataAreArrived() ? last->GetWinningPayLines() : std::vector<app::SlotWinningPayLine>();
}

// --- What follows from it

void SlotMachineDriver::MakeRespin(const Parameters& parameters) {
  _queue.Enqueue(IfAlive(this, &SlotMachineDriver::StopLinesOneByOne));
  const auto respin = parameters->NextReSpin();
  const auto action = GetRespinAction(respin);
  _events->OnStartRespin(parameters->Spin(), parameters);
  _queue.Enqueue(action);
  _events->OnEndRespin(respin->Spin(), parameters);
}

std::shared_ptr<app::IAction> SlotMachineDriver::GetRespinAction(const Parameters& respin) {
  const auto& makers = respin->IsFreeSpin() ? reSpinActionsForFreeSpin : reSpinActions;
  const auto actions = std::make_shared<app::SpinAnimationInARow>();
  for (const auto& maker : makers) actions->AppendAction(maker->Create(this, respin));
  if (actions->IsEmpty())
    throw InvalidOperationError("Re spin actions not set. Slot:'" + slotName +
                                "'. Free spin:" + (respin->IsFreeSpin() ? "True" : "False"));
  return actions;
}

void SlotMachineDriver::FinalizeSpinOrStartNext(const Parameters& parameters) {
  _pendingSpin.Stop();  // this one decides what follows
  const bool hasChoices = parameters->Choice()->ContainsChoices();
  const bool isSeriesOver = parameters->FreeSpinsLeft() <= 0;
  const auto applyProfile = IfAlive(this, [this, parameters] { ApplyUserProfile(*parameters); });

  // What the player picks comes on top of the balance that the spin has left.
  if (hasChoices && isSeriesOver) _queue.Enqueue(applyProfile);
  MakeChoices(parameters);
  if (parameters->IsFreeSpin() && isSeriesOver) {
    _queue.Enqueue(std::make_shared<app::EmptyAnimation>(0.5));
    if (emotionsController) _queue.Enqueue(std::make_shared<EmotionAfterFreeSpinsAction>(this, parameters));
  }
  _events->OnSpinEnd(parameters->Spin(), parameters);
  if (parameters->IsReSpin()) _events->OnEndAllRespins(parameters->Spin(), parameters);

  if (!hasChoices && !isSeriesOver) {
    ParseNotifications(parameters);
    StartFreeSpinsIfNeed(parameters);
  } else {
    StartFreeSpinsIfNeed(parameters);
    if (!hasChoices) _queue.Enqueue(applyProfile);
    ParseNotifications(parameters);
  }
  StartAutoSpinIfNeed(*parameters);
}

// One that was applied before has changed with the player's coins since. One that came before other news may
// lack them.
void SlotMachineDriver::ApplyUserProfile(const app::ISlotMachineSpinParameters& parameters) {
  const auto& user = ServiceProvider::userServices;
  const auto profile = parameters.GetUserProfile();
  if (!profile || profile == user->UserData()) return;
  if (user->Version() == _userVersion)
    user->UpdateUserData(profile);
  else
    user->RefreshUserData();
}

void SlotMachineDriver::ApplyUserProfile() {
  if (const auto last = LastSpinParameters()) ApplyUserProfile(*last);
}

void SlotMachineDriver::OnCloseSlot() {
  if (State() != SlotMachineState::Ready) ApplyUserProfile();
}

void SlotMachineDriver::ParseNotifications(const Parameters& parameters) {
  for (const auto& parser : notificationsParsers)
    _queue.EnqueueIfNotNull(parser->TryParse(*parameters, this));
  if (auto* others = ServiceProvider::slotSpinNotifications.Find())
    _queue.EnqueueIfNotNull(others->CompositeParser().TryParse(*parameters, this));
}

void SlotMachineDriver::StartFreeSpinsIfNeed(const Parameters& parameters) {
  Trace("Free spins left: {0} has choices {1}", parameters->FreeSpinsLeft(),
        parameters->Choice()->ContainsChoices());
  if (parameters->FreeSpinsLeft() <= 0) {
    if (parameters->IsFreeSpin()) EndFreeSpins(parameters);
    return;
  }
  if (!parameters->IsFreeSpin()) {
    _queue.Enqueue(IfAlive(this, [this] { _slotMachineUI->ResetWin(); }));
    _queue.Enqueue(app::AnimateIcons::AnimateIconsCategory(this, this, ScatterItemId()));
    BeginFreeSpins();
  }
  _queue.Enqueue(IfAlive(this, [this] { _pendingSpin = Run(PendSpin(CreateFreespinRequest())); }));
}

void SlotMachineDriver::BeginFreeSpins() {
  if (emotionsController) Run(EnqueueFreeSpinEmotion());
  _events->OnFreeSpinsStart();
  SlotScreenEvents::Current().FreeSpinsStarted.Fire(*this);
}

engine::Task<> SlotMachineDriver::EnqueueFreeSpinEmotion() {
  co_await engine::Until([this] { return emotionsController->IsInited(); });
  _queue.EnqueueIfNotNull(emotionsController->OnFreeSpinsStart());
}

void SlotMachineDriver::EndFreeSpins(const Parameters& parameters) {
  SlotScreenEvents::Current().FreeSpinsEnded.Fire(*this);
  _events->OnFreeSpinsEnd(parameters);
  // The player has yet to see what the last one won.
  const auto goBack = [this] {
    if (!SwitchReelsCore(false)) return;
    CurrentReels()->SetupReels(*Configuration()->reels);
    StopLinesOneByOne();
  };
  _queue.Enqueue(IfAlive(this, goBack));
}

void SlotMachineDriver::StartFreeSpins(int count) {
  BeginFreeSpins();
  SetFreeSpinsLeft(count);
  Spin(false);
}

void SlotMachineDriver::StartAutoSpinIfNeed(const app::ISlotMachineSpinParameters& parameters) {
  if (!IsAutoSpin() || parameters.FreeSpinsLeft() > 0 || PendedSpinsCount() > 0) return;
  const auto spinAgain = [this] {
    _pendingSpin = Run(PendSpinOrCancelIfAutospinCancelled(CreateSpinRequest()));
  };
  _queue.Enqueue(IfAlive(this, spinAgain));
}

bool SlotMachineDriver::CanProcessSpin() const {
  const auto state = State();
  return state == SlotMachineState::Ready || state == SlotMachineState::StopableAutoSpin;
}

engine::Task<> SlotMachineDriver::PendSpin(Parameters parameters) {
  co_await engine::Until([this] { return CanProcessSpin(); });
  MakeSpin(parameters);
}

engine::Task<> SlotMachineDriver::PendSpinOrCancelIfAutospinCancelled(Parameters parameters) {
  co_await engine::Until([this] { return CanProcessSpin(); });
  if (IsAutoSpin()) MakeSpin(parameters);
}

void SlotMachineDriver::OnSlotBecomeIdle() {
  if (stateSwitcher) stateSwitcher->Switch(false);
  if (IsAutoSpin()) return;  // the next spin waits already
  if (audioPlayer) audioPlayer->StopSpin();
  if (_lineOneByOneAnimation && !_lineOneByOneAnimation->InProgress()) _lineOneByOneAnimation->Play();
  if (_slotMachineUI && FreeSpinsLeft() <= 0) _slotMachineUI->EnableUI();
}

// --- Reels

engine::Ref<SlotMachineReels> SlotMachineDriver::CurrentReels() const {
  return _currentReels ? _currentReels : reelsConfiguration.at(0);
}

engine::Ref<app::IReelItem> SlotMachineDriver::GetItem(const app::ItemLocation& location) const {
  return SlotMachineExtension::GetItem(*this, location);
}

std::vector<engine::Ref<app::IReelItem>> SlotMachineDriver::GetItems(
    const std::function<bool(const app::IReelItem&)>& predicate) const {
  return SlotMachineExtension::GetItems(*this, predicate);
}

bool SlotMachineDriver::SwitchReelsCore(bool isFreeSpin) {
  if (reelsConfiguration.size() < 2) return false;
  const auto before = CurrentReels();
  SwitchReelsConfig(reelsConfiguration[isFreeSpin ? 1 : 0]);
  return CurrentReels() != before;
}

void SlotMachineDriver::SwitchReelsConfig(const engine::Ref<SlotMachineReels>& reels) {
  if (reels == CurrentReels()) return;
  if (reelsSwitcher)
    _reelSwitch = _queue.Enqueue(reelsSwitcher->GetAction(reels->Owner().name));
  else
    for (const auto& each : reelsConfiguration) each->ActivateReels(each == reels);
  _currentReels = reels;
  _currentReels->SetAudioPlayer(audioPlayer);
}

bool SlotMachineDriver::ShowsAllWinningLines() const { return Plays(_allWinningLinesPlay); }
bool SlotMachineDriver::SwitchesReels() const { return Plays(_reelSwitch); }
bool SlotMachineDriver::ShowsLinesOneByOne() const { return Plays(_lineOneByOneAnimation); }

}  // namespace slot_machine
