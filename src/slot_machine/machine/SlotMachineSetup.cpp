/*
 * Opens the machine: waits for the services, loads the rules and the saved state from the server,
 * and puts both on the screen. Open calls Init once, while UpdateConfiguration runs again after a
 * change of user and from Recover. LoadConfiguration holds the machine's lock until an answer has
 * passed IsPlayable and ApplyConfiguration has used it. ApplyConfiguration then fills the model,
 * the reels, the bet, the quest and the UI, in that order, since each step reads what the earlier
 * ones have set. Saved free spins are continued at the very end.
 */
#include "SlotMachineSetup.h"

#include "SlotScreenEvents.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/Game.h"
#include "app/services/GlobalComponents.h"
#include "app/services/ISlotGameInterface.h"
#include "app/slot_list/SlotPreloader.h"
#include "engine/Answer.h"
#include "framework/analytics/TrackGameEvent.h"

namespace slot_machine {

using app::StateSwitcherState;
namespace ServiceProvider = app::ServiceProvider;
using engine::IfAlive;
using framework::InvalidOperationError;
using framework::Log::Trace;

// Keeps the machine from spinning, also when the task that has it is cut short.
struct Hold {
  explicit Hold(app::ILock& machineLock) : lock(machineLock) { lock.Lock(); }
  ~Hold() { lock.Unlock(); }
  app::ILock& lock;
};

void SlotMachineSetup::OnStart() { Run(Open()); }

engine::Task<> SlotMachineSetup::Open() {
  Trace("[Game] Start: {0}", slotName);
  ServiceProvider::Initialize();
  co_await ServiceProvider::WaitForInitialization();
  // Init comes after the wait because it uses the user services, and before the loading because
  // that needs the game commands.
  Init();
  UpdateConfiguration();
  // The loading runs as a task of its own, so this waits for the display and not for the server's
  // rules.
  if (uIAggregator) co_await uIAggregator->WaitWhileLoadingCompletes();
  if (stateSwitcher) stateSwitcher->Switch(false);
  app::GlobalComponents::TrackFPSForCurrentScene("", 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
}

void SlotMachineSetup::Init() {
  app::InitializationFunnel::PostBreadcrumb("slot.loaded", GetWorld().scenes.Active().name);
  if (audioPlayer) audioPlayer->PlayIntro();
  const auto& user = ServiceProvider::userServices;
  user->RefreshUserData();
  const auto update = [this](const auto&) { UpdateConfiguration(); };
  // Another user has another state and other bets, so everything is loaded anew. The handlers
  // capture this, hence their connections are kept with the machine.
  _connections += user->OnUserChanged.Connect(update);
  _connections += user->OnUserInitialized.Connect(update);  // after a change of account
  framework::TrackGameEvent::LogShowScreen(slotName);
  auto& screen = SlotScreenEvents::Current();
  _connections += screen.WindowOpened.Connect([this] { SetAutoSpin(false); });
  screen.Opened.Fire(*this);
  if (auto* features = ServiceProvider::featureManagersContainer.Find()) features->MarkAsDirty();
  if (auto* preloader = ServiceProvider::slotPreloader.Find()) preloader->PreloadNextSlot(true);
  UpdateSlotGameCommands();
}

engine::Ref<app::ISlotGameCommands> SlotMachineSetup::GetSlotGameInterface() {
  // Before the services are ready there is nothing to ask, and the caller gets null.
  if (!ServiceProvider::IsInitialized()) return nullptr;
  return &ServiceProvider::slotGameInterface->Get<app::ISlotGameCommands>();
}

void SlotMachineSetup::UpdateConfiguration() {
  // Only the latest load may be applied. Stopping the earlier one also ends its Hold, so the lock
  // isn't left behind.
  _loading.Stop();
  _loading = Run(LoadConfiguration());
}

// Tries until the server answers: without its rules and its state there is no machine.
engine::Task<> SlotMachineSetup::LoadConfiguration() {
  using Data = std::shared_ptr<app::SlotConfigurationResult>;
  constexpr int triesBeforeComplaint = 3;
  constexpr double secondsToNextTry = 2;

  // Held across all tries and waits, up to the end of ApplyConfiguration, so no spin can start on
  // half-applied rules.
  const Hold hold(MachineLock());
  for (int tries = 1;; ++tries) {
    const engine::Answer<Data> answer;
    const auto succeed = [success = answer.Success()](bool, const Data& data) { success(data); };
    const auto fail = [failure = answer.Failure()](const std::string& error) {
      app::NetworkProblemByResponse::LogError(error);
      failure();
    };
    _slotGameCommands->GetSlotConfiguration(slotName, _currentQuest, !HasConfiguration(), succeed, fail);
    const auto data = co_await answer;
    // A failed request gives no data and an unusable answer fails the check; both lead to the same
    // pause and another try.
    if (data && IsPlayable(**data)) {
      // The display is made before the wait for the reels, because the reels are filled right
      // after that wait.
      co_await WaitForUI((*data)->currentQuest);
      // What still turns needs the strips on which it started.
      co_await engine::Until([this] { return !CurrentReels()->InProgress(); });
      co_return ApplyConfiguration(*data);
    }
    // Compared for equality so that it fires once in a load: after the third failure, with two
    // pauses of two seconds behind it. The tries go on after that.
    if (tries == triesBeforeComplaint) SlotScreenEvents::Current().Unopened.Fire(*this);
    co_await engine::Seconds(secondsToNextTry);
  }
}

static bool IsInFreeSpins(const app::SlotState& state) {
  // Both parts matter. A paid spin that has just won 10 free spins still shows the usual reels,
  // and so does a last free spin with none left.
  return state.isFreeSpinResult && state.freeSpinsLeft > 0;
}

// Rules with icons that the reels don't have are as good as no answer.
bool SlotMachineSetup::IsPlayable(app::SlotConfigurationResult& data) const {
  const auto check = [&] {
    // The modifier changes the data in place, so the check sees the same rules that
    // ApplyConfiguration gets later.
    if (slotConfigModifier) slotConfigModifier->ModifyConfig(data);
    for (const bool isFreeSpin : {false, true}) {
      const auto& strips = *(isFreeSpin ? data.configuration->reelsFreeSpin : data.configuration->reels);
      for (int reel = 0; reel < strips.Count(); ++reel)
        FindReels(isFreeSpin)
            ->RequireIcons(reel, strips.GetReel(reel)->GetItems(0, strips.GetReel(reel)->Count()));
    }
    // The saved window is checked against the set that ShowState will pick for it, by the same
    // condition.
    for (int reel = 0; reel < data.state->ReelCount(); ++reel)
      FindReels(IsInFreeSpins(*data.state))->RequireIcons(reel, data.state->GetReelWindowState(reel));
  };
  return app::CommandReply::Succeeds(check, nullptr);
}

// The quest decides which display it is.
engine::Task<> SlotMachineSetup::WaitForUI(std::shared_ptr<app::ISlotXQuest> quest) {
  if (!uIAggregator) co_return;
  uIAggregator->SetQuest(localTest ? app::Game::CurrentQuest() : quest);
  co_await uIAggregator->WaitWhileLoadingCompletes();
  uIAggregator->GetUI();  // makes it: it may bring plug-ins that come before the reels
}

void SlotMachineSetup::ApplyConfiguration(std::shared_ptr<app::SlotConfigurationResult> data) {
  // Asked before SetConfiguration, which is what makes the answer change.
  const bool isFirst = !HasConfiguration();
  if (!localTest) app::Game::ResetQuestInfo();
  HideLoading();
  StopLinesOneByOne();
  SetConfiguration(data);
  // An empty last spin also tells the waiting tasks, such as PendSpin, that a new state has come.
  SetSpinParameters(nullptr);  // the server's state is newer than the last spin
  ApplyConfigActionsBeforeReels(*data);
  ShowState(*data);
  // The server's last bet counts only on the first load. Later loads keep what the player has
  // chosen, and ValidateBet below checks it against the new list.
  if (isFirst) SetCurrentBetForLine(data->configuration->lastBet);
  ApplyQuest(*data);
  // This quest asks for the highest bet, so the bet is raised and then locked against the player.
  if (_currentQuest && _currentQuest->Type() == app::SlotXQuestTypes::make_n_spins_on_max_bet) {
    SetMaxBet();
    SetUserChangeBet(false);
  }
  ValidateBet();
  // The bet and the quest are settled by now, so the UI starts with the right values. The lines
  // below use _slotMachineUI directly and can't come before this.
  InitUI();
  SetFreeSpinsLeft(data->state->freeSpinsLeft);
  _slotMachineUI->UpdateCurrentQuest(_currentQuest);
  InitChooseBetWindow(*data);
  ApplyConfigActions(*data, CreateSpinRequest());
  StartFreeSpinsFromStartIfNeeded(*data);
}

void SlotMachineSetup::HideLoading() {
  // A missing switcher is an error here even when nothing has to be hidden, although GameState can
  // do without one.
  if (!stateSwitcher) throw InvalidOperationError("The slot's scene has no state switcher");
  // A later load finds the slot already open, so the loading screen is hidden and reported only
  // the first time.
  if (stateSwitcher->CurrentState() != StateSwitcherState::Loading) return;
  _queue.Enqueue(stateSwitcher->HideLoading(additionalLoadingShowTime));
  app::InitializationFunnel::PostBreadcrumb("slot.show", GetWorld().scenes.Active().name);
}

// The reels as the player left them.
void SlotMachineSetup::ShowState(const app::SlotConfigurationResult& data) {
  const bool isFree = IsInFreeSpins(*data.state);
  // The result doesn't matter: the strips and icons are new even when the set stays the same.
  SwitchReelsCore(isFree);
  CurrentReels()->SetupReels(isFree ? *data.configuration->reelsFreeSpin : *data.configuration->reels);
  CurrentReels()->SetupState(*data.state);
  // SwitchReelsConfig hands over the player only when the set changes, so the first set gets it
  // here.
  CurrentReels()->SetAudioPlayer(audioPlayer);
}

void SlotMachineSetup::InitChooseBetWindow(const app::SlotConfigurationResult& data) {
  // The flag is set on the first load whatever comes of it, so a window closed because of free
  // spins isn't offered by a later load.
  if (!chooseBetWindow || std::exchange(_isBetWindowInited, true)) return;
  const auto bets = data.configuration->BetsWindowBets();
  // Free spins or choices left from the last visit come first, and without bets there is nothing
  // to offer.
  if (data.state->freeSpinsLeft > 0 || data.choices->ContainsChoices() || bets.empty())
    return chooseBetWindow->Close();
  const ShowChooseBetWindowAction::Offer offer{bets, PayLinesCount(), data.configuration->jackpotData};
  // SetBet needs the UI, which InitUI has made by this time.
  _queue.Enqueue(std::make_shared<ShowChooseBetWindowAction>(chooseBetWindow, offer,
                                                             IfAlive(this, &SlotMachineSetup::SetBet)));
}

void SlotMachineSetup::ApplyQuest(const app::SlotConfigurationResult& data) {
  if (localTest)
    _currentQuest = app::Game::CurrentQuest();
  else
    SlotMachineDriverBase::ApplyQuest(data);
}

void SlotMachineSetup::StartFreeSpinsFromStartIfNeeded(const app::SlotConfigurationResult& data) {
  if (data.state->freeSpinsLeft <= 0) {
    // A busy machine leaves the UI as it is, as enabling it would let the player in halfway
    // through that work.
    if (!IsBusy()) _slotMachineUI->EnableUI();
    return;
  }
  // The player can't start a paid spin while the saved free spins wait for their turn.
  _slotMachineUI->DisableUI();
  ContinueFreeSpins();
}

// Nobody knows what became of the last spin but the server.
engine::Task<> SlotMachineSetup::Recover() {
  const Hold hold(MachineLock());
  SetAutoSpin(false);
  // A spin that still waits would otherwise start as soon as the lock is released.
  CancelPendingSpin();
  SlotMachineDriverBase::Stop();
  // The balance is awaited before the rules and the state are loaded, so the machine reopens with
  // the server's figure.
  co_await ServiceProvider::userServices->RefreshUserData();
  UpdateConfiguration();
}

}  // namespace slot_machine
