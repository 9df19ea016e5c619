/*
 * Takes a machine from its loaded scene to a playable state and renews its rules later on.
 * LoadRules asks the server until a usable answer comes, while CheckRules asks once and drops a
 * failure. Both go through TakeOver, which waits for the display and for the reels to stop before
 * Apply puts the rules on the machine. Loads and checks share one task handle, so they don't run
 * side by side.
 */
#include "SlotMachineOpening.h"

#include "SlotMachineParts.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/Game.h"
#include "app/services/GlobalComponents.h"
#include "app/slot/HeldMachine.h"
#include "app/slot_list/SlotPreloader.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/analytics/TrackGameEvent.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "ui/windows/WindowManager.h"

namespace slot_machine {

using app::HeldMachine;
using engine::IfAlive;
namespace ServiceProvider = app::ServiceProvider;

engine::Task<> SlotMachineOpening::Open() {
  framework::Log::Trace("[Game] Start: {0}", _machine.slotName);
  co_await _machine.Init();
  // Only starts the loading; the wait for the display below goes on alongside it.
  LoadRules();
  if (_machine.uIAggregator) co_await _machine.uIAggregator->WaitWhileLoadingCompletes();
  if (_machine.stateSwitcher) _machine.stateSwitcher->Switch(false);
  app::GlobalComponents::TrackFPSForCurrentScene("", 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
}

engine::Task<> SlotMachineOpening::JoinGame() {
  ServiceProvider::Initialize();
  // The user services are needed right below, so nothing else may come before this wait.
  co_await ServiceProvider::WaitForInitialization();
  app::InitializationFunnel::PostBreadcrumb("slot.loaded", _machine.GetWorld().scenes.Active().name);
  PlayIntro();
  const auto& user = ServiceProvider::userServices;
  user->RefreshUserData();
  const auto update = [this](const auto&) { _machine.UpdateConfiguration(); };
  _connections += user->OnUserChanged.Connect(update);
  _connections += user->OnUserInitialized.Connect(update);  // after a change of account
  framework::TrackGameEvent::LogShowScreen(_machine.slotName);
  auto& windows = ui::WindowManager::Current();
  _connections += windows.OnFirstWindowShow.Connect([this] { _machine.SetAutoSpin(false); });
  auto& screen = SlotScreenEvents::Current();
  _connections += screen.CelebrationSkipped.Connect([this] { _parts.wins.SkipAll(); });
  _machine.GetWorld().Raise(screen.Opened, _machine);
  // Spins change much, so the next lobby asks anew, whoever has asked meanwhile.
  _connections += app::Game::OnSceneLoadBegin().Connect([](const auto&) {
    if (auto* features = ServiceProvider::featureManagersContainer.Find()) features->MarkAsDirty();
  });
  if (auto* preloader = ServiceProvider::slotPreloader.Find()) preloader->PreloadNextSlot(true);
}

void SlotMachineOpening::PlayIntro() const {
  if (!_machine.audioSettings) return;
  _parts.audioPlayer = _machine.CreateAudioPlayerWrapper();
  _parts.audioPlayer->SetSettings(_machine.audioSettings);
  _parts.audioPlayer->PlayIntro();
}

// --- Rules

void SlotMachineOpening::LoadRules() {
  // Stops a running check as well, so an older answer can't be applied after a newer one.
  _loading.Stop();
  _loading = _machine.Run(Load());
}

engine::Task<> SlotMachineOpening::Load() {
  // Lives until the coroutine ends, so it covers both the asking and the taking over.
  const HeldMachine held(&_machine);
  co_await TakeOver(co_await AskForRules());
}

void SlotMachineOpening::CheckRules() {
  // Gives way to a load or check that is under way, whereas LoadRules replaces it.
  if (!_loading.IsRunning()) _loading = _machine.Run(Check());
}

// The machine isn't held while the server is asked, so the player may spin meanwhile. In that case
// the answer is dropped, not applied over the spin.
engine::Task<> SlotMachineOpening::Check() {
  const Rules rules = co_await AskOnce();
  if (!rules || _machine.IsBusy()) co_return;  // a spin that is just about to begin is newer, too
  const HeldMachine held(&_machine);
  co_await TakeOver(rules);
}

engine::Task<> SlotMachineOpening::TakeOver(Rules rules) {
  if (_machine.localTest) rules->currentQuest = app::Game::CurrentQuest();
  // A finished quest stays when the server no longer sends one; a new quest from the server
  // replaces it.
  if (IsQuestEnding() && !rules->currentQuest) rules->currentQuest = _machine.CurrentQuest();
  co_await WaitForUI(rules->currentQuest);
  // What still turns needs the strips on which it started.
  co_await engine::Until([this] { return !_machine.CurrentReels()->InProgress(); });
  // Apply has no waits of its own, so the reels that were found at rest don't start between its
  // steps.
  Apply(rules);
}

// Tries until the server answers: without its rules and its state there is no machine.
engine::Task<SlotMachineOpening::Rules> SlotMachineOpening::AskForRules() {
  constexpr int triesBeforeComplaint = 2;
  constexpr double secondsToNextTry = 2;

  // Ends with the answer, while the hold in Load goes on until the rules are applied.
  const HeldMachine held(&_machine, HeldMachine::By::Server);
  for (int tries = 1;; ++tries) {
    if (const Rules rules = co_await AskOnce()) co_return rules;
    // Equal, not greater: the event is raised once. If all tries fail, the first is followed by a
    // wait of 2 seconds, the second raises Unopened, and the third and later ones go on quietly
    // every 2 seconds.
    if (tries == triesBeforeComplaint)
      _machine.GetWorld().Raise(SlotScreenEvents::Current().Unopened, _machine);
    co_await engine::Seconds(secondsToNextTry);
  }
}

// Nothing when it fails, or when the player has spun meanwhile.
engine::Task<SlotMachineOpening::Rules> SlotMachineOpening::AskOnce() {
  // Turns the two callbacks into one value to wait for; it is empty after a failure.
  const engine::Answer<Rules> answer;
  _machine.GetSlotGameInterface()->GetSlotConfiguration(
      _machine.slotName, _machine.CurrentQuest(), !_machine.HasConfiguration(),
      [success = answer.Success()](bool, const Rules& rules) { success(rules); },
      [failure = answer.Failure()](const std::string& error) {
        app::NetworkProblemByResponse::LogError(error);
        failure();
      });
  const auto rules = co_await answer;
  // Unplayable rules become null like a failed request, so AskForRules tries again and Check gives
  // up.
  co_return rules && IsPlayable(**rules) ? *rules : nullptr;
}

// It is done, and the player is yet to see that.
bool SlotMachineOpening::IsQuestEnding() const {
  return _machine.CurrentQuest() && _machine.CurrentQuest()->IsFinished();
}

// Both conditions count. With 10 free spins left but isFreeSpinResult false, the icons come from a
// paid spin and belong to the usual strips; after the last free spin, with 0 left, the usual set
// is shown again.
static bool IsInFreeSpins(const app::SlotState& state) {
  return state.isFreeSpinResult && state.freeSpinsLeft > 0;
}

// Rules with icons that the reels don't have are as good as no answer.
bool SlotMachineOpening::IsPlayable(app::SlotConfigurationResult& rules) const {
  // Returns nothing, so a throw is its only way to reject the rules.
  const auto check = [&] {
    // Changes the rules in place and before the check, so what is checked is also what Apply gets.
    if (_machine.slotConfigModifier) _machine.slotConfigModifier->ModifyConfig(rules);
    for (const bool isFreeSpin : {false, true}) {
      const auto& strips = *(isFreeSpin ? rules.configuration->reelsFreeSpin : rules.configuration->reels);
      for (int reel = 0; reel < strips.Count(); ++reel) {
        const auto strip = strips.GetReel(reel);
        _parts.reels.Get(isFreeSpin)->RequireIcons(reel, strip->GetItems(0, strip->Count()));
      }
    }
    // The window is checked against the set that ShowState will pick, by the same test.
    for (int reel = 0; reel < rules.state->ReelCount(); ++reel)
      _parts.reels.Get(IsInFreeSpins(*rules.state))
          ->RequireIcons(reel, rules.state->GetReelWindowState(reel));
  };
  return app::CommandReply::Succeeds(check, nullptr);
}

// The quest decides which display it is.
engine::Task<> SlotMachineOpening::WaitForUI(std::shared_ptr<app::ISlotXQuest> quest) {
  const auto& display = _machine.uIAggregator;
  if (!display) co_return;
  display->SetQuest(quest);
  co_await display->WaitWhileLoadingCompletes();
  display->GetUI();  // makes it: it may bring plug-ins that come before the reels
}

void SlotMachineOpening::Apply(const Rules& rules) {
  // Both flags have to be read before SetConfiguration replaces what they compare with.
  // wasHighestBet stays false for new rules, where an old highest bet means nothing.
  const bool isNew = !_machine.HasConfiguration() || rules->currentQuest != _machine.CurrentQuest();
  const bool wasHighestBet = !isNew && _machine.IsMaxBet();
  if (!_machine.localTest) app::Game::ResetQuestInfo();
  HideLoading();
  _parts.wins.StopOneByOne();
  _machine.SetConfiguration(rules);
  _machine.SetSpinParameters(nullptr);  // the server's state is newer than the last spin
  _parts.stages.ApplyConfigBeforeReels(*rules);
  ShowState(*rules);
  SetupBet(*rules, isNew, wasHighestBet);
  // Has to come before the next line, which dereferences the display; with the first rules there
  // is none yet.
  SetupUI();
  auto& display = *_parts.ui;
  _machine.SetFreeSpinsLeft(rules->state->freeSpinsLeft);
  display.UpdateCurrentQuest(_machine.CurrentQuest());
  OfferBets(*rules);
  if (rules->state->freeSpinsLeft <= 0) _parts.series.EndLostFreeSpins(rules->state);
  _parts.stages.ApplyConfig(*rules, _machine.CreateSpinRequest());
  // Free spins go on by themselves, so the display is disabled first. Otherwise it is enabled only
  // when the machine has nothing to do.
  if (rules->state->freeSpinsLeft > 0) {
    display.DisableUI();
    _parts.series.ContinueFreeSpins();
  } else if (!_machine.IsBusy()) {
    display.EnableUI();
  }
}

void SlotMachineOpening::HideLoading() const {
  const auto& screen = _machine.stateSwitcher;
  if (!screen) throw framework::InvalidOperationError("The slot's scene has no state switcher");
  // Later rules find the cover gone and stop here. The first time its removal is queued, so the
  // rest of Apply still sets up the slot beneath it.
  if (screen->CurrentState() != app::StateSwitcherState::Loading) return;
  _parts.queue.Enqueue(screen->HideLoading(_machine.additionalLoadingShowTime));
  app::InitializationFunnel::PostBreadcrumb("slot.show", _machine.GetWorld().scenes.Active().name);
}

void SlotMachineOpening::SetupUI() const {
  // The display is made once; later rules reuse it.
  if (_parts.ui) return;
  _parts.ui = _machine.CreateUI();
  if (!_parts.ui) throw framework::InvalidOperationError("UI Not initialized because CreateUI returns null!");
  _parts.ui->Init(&_machine);
  _parts.ui->SetupSlotMachine(&_machine);
}

// The reels as the player left them.
void SlotMachineOpening::ShowState(const app::SlotConfigurationResult& rules) const {
  const bool isFree = IsInFreeSpins(*rules.state);
  const auto& strips = *(isFree ? rules.configuration->reelsFreeSpin : rules.configuration->reels);
  _parts.reels.SwitchFor(isFree, strips);
  auto& reels = *_parts.reels.Current();
  // SwitchFor leaves the strips alone when there is only one set or the right one is shown
  // already, so they are set here in any case, and before the state that is laid on them.
  reels.SetupReels(strips);
  reels.SetupState(*rules.state);
  reels.SetAudioPlayer(_parts.audioPlayer);
}

// --- Bet

// The next quest in the same slot has a bet of its own. Later rules leave the player theirs: they may come
// just before a tap on SPIN. Only where the highest bet counts, it stays the highest after a new level.
void SlotMachineOpening::SetupBet(const app::SlotConfigurationResult& rules, bool isNew,
                                  bool wasHighest) const {
  if (isNew) _machine.SetCurrentBetForLine(rules.configuration->lastBet);
  const auto quest = _machine.CurrentQuest();
  if ((isNew || wasHighest) && quest && quest->Type() == app::SlotXQuestTypes::make_n_spins_on_max_bet) {
    _machine.SetMaxBet();
    _machine.SetUserChangeBet(false);
  }
  // Comes last and for all rules, since a bet that the player has kept may not fit the new ones.
  _machine.ValidateBet();
}

void SlotMachineOpening::OfferBets(const app::SlotConfigurationResult& rules) {
  const auto& windows = _machine.chooseBetWindows;
  // The flag is set by the first rules that find windows, even if nothing may be offered then: a
  // machine that opens amid free spins closes its windows and doesn't offer bets later. An empty
  // list doesn't use up the chance.
  if (windows.empty() || std::exchange(_hasOfferedBets, true)) return;
  const auto bets = rules.configuration->BetsWindowBets();
  const auto& jackpots = rules.configuration->jackpotData;
  bool mayOffer = rules.state->freeSpinsLeft <= 0 && !rules.choices->ContainsChoices() && !bets.empty();
  for (const auto& window : windows) {
    _machine.GetWorld().Guard([&] {
      if (!mayOffer || !window->Suits(jackpots)) return window->Close();
      // The first window that suits gets the offer, and the ones after it are closed. With three
      // windows of which the second and third suit, only the second is queued.
      mayOffer = false;
      const ShowChooseBetWindowAction::Offer offer{bets, _machine.PayLinesCount(), jackpots};
      _parts.queue.Enqueue(std::make_shared<ShowChooseBetWindowAction>(
          window, offer, IfAlive(&_machine, &SlotMachineDriver::SetBet)));
    });
  }
}

// --- Trouble

void SlotMachineOpening::Recover() { _machine.Run(LoadCoinsAndRules()); }

// Auto spin, the pending spin and the waiting ones are stopped before the first wait, so none of
// them starts while the coins are on their way. The rules are asked for only after the coins have
// come.
engine::Task<> SlotMachineOpening::LoadCoinsAndRules() {
  const HeldMachine held(&_machine, HeldMachine::By::Server);
  _machine.SetAutoSpin(false);
  _parts.series.CancelPendingSpin();
  _parts.pump.DropPendedSpins();
  // A machine that doesn't play for coins gets by without the user services here.
  if (_machine.PlaysForCoins()) co_await ServiceProvider::userServices->RefreshUserData();
  _machine.UpdateConfiguration();
}

}  // namespace slot_machine
