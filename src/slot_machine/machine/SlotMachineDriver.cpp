/*
 * Hands nearly all work to the objects in SlotMachineParts, which share this driver through the
 * reference they get, and keeps the auto-spin flag itself. Spin asks the series for a request, and
 * MakeSpin turns it into an action and puts that in the queue; OnUpdate drives the pump, which the
 * queued actions pass through. OnStart runs the opening, and GetUI throws for as long as the parts
 * have no UI. State puts locks, wins, reels and the pump together into one answer for the spin
 * button.
 */
#include "SlotMachineDriver.h"

#include "SlotMachineExtension.h"
#include "app/services/ISlotGameInterface.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "slot_machine/actions/SlotMachineSpinParameters.h"
#include "slot_machine/parts/SlotMachineParts.h"
#include "slot_machine/sound/AudioPlayerDefaultWrapper.h"

namespace slot_machine {

REGISTER(SlotMachineDriver)

using app::SlotMachineState;
using framework::InvalidOperationError;

// The parts get a reference to a driver that is still being built, so their constructors can't
// count on overrides of its virtual methods.
SlotMachineDriver::SlotMachineDriver() : _parts(std::make_unique<SlotMachineParts>(*this)) {}
// Defined here because the header only declares SlotMachineParts, and unique_ptr needs the whole
// type to delete it.
SlotMachineDriver::~SlotMachineDriver() = default;

engine::Ref<SlotMachineDriver> SlotMachineDriver::FindSlotMachineInScene(const engine::SceneObject& scene) {
  auto machines = scene.FindAll<SlotMachineDriver>();
  // Goes before the count, so that a small machine beside the slot doesn't make the answer
  // ambiguous: one that plays for coins and two that don't still give one.
  std::erase_if(machines, [](const auto& machine) { return !machine->PlaysForCoins(); });
  if (machines.size() > 1) framework::Log::Error("More than one slot machine in single scene.");
  return machines.size() == 1 ? machines.front() : nullptr;
}

template <class Plugin>
static void JoinSlot(Plugin& plugin, std::vector<engine::Ref<Plugin>> SlotMachineDriver::*plugins) {
  // Looks in the scene of the plug-in's owner, then adds the plug-in to the list that the member
  // pointer names. One template thus serves the three overloads of Join.
  if (const auto slot = SlotMachineDriver::FindSlotMachineInScene(*plugin.Owner().Scene()))
    ((*slot).*plugins).emplace_back(&plugin);
  else
    framework::Log::Error(plugin.Owner().name + " has no slot to join");
}
void SlotMachineDriver::Join(app::ExtraSpinActionsParserAbstract& plugin) {
  JoinSlot(plugin, &SlotMachineDriver::spinStageActions);
}
void SlotMachineDriver::Join(app::NotificationsActionsAbstractParser& parser) {
  JoinSlot(parser, &SlotMachineDriver::notificationsParsers);
}
void SlotMachineDriver::Join(AbstractChooseBetWindow& window) {
  JoinSlot(window, &SlotMachineDriver::chooseBetWindows);
}

void SlotMachineDriver::OnStart() { Run(_parts->opening.Open()); }
void SlotMachineDriver::OnUpdate() {
  if (_parts->pump.Update()) _parts->series.Rest();
}

void SlotMachineDriver::Enqueue(std::shared_ptr<app::IAction> action) {
  _parts->pump.Enqueue(std::move(action));
}
bool SlotMachineDriver::IsBusy() const { return _parts->pump.IsBusy(); }

// What the spin button may do.
SlotMachineState SlotMachineDriver::State() const {
  // The first check that applies wins, so the order matters: a lock hides all the rest. Auto-spin
  // doesn't count during free spins; with both on, stopable is Stopable and not StopableAutoSpin.
  if (!HasConfiguration() || IsLocked()) return SlotMachineState::Unstopable;
  const bool spinsByItself = IsAutoSpin() && !IsFreeSpin();
  const auto stopable = spinsByItself ? SlotMachineState::StopableAutoSpin : SlotMachineState::Stopable;
  if (_parts->wins.ShowsAll()) return stopable;
  if (_parts->reels.IsSwitching()) return SlotMachineState::Unstopable;
  // Wins shown one by one don't hold up the next spin: once nothing is queued, the button is Ready
  // though the show goes on.
  if (_parts->wins.ShowsOneByOne()) return IsBusy() ? stopable : SlotMachineState::Ready;
  // The check for an empty list comes first, so that a machine without reels isn't asked for its
  // current ones.
  if (spinsByItself || (!reelsConfiguration.empty() && CurrentReels()->CanStop())) return stopable;
  return IsBusy() ? SlotMachineState::Unstopable : SlotMachineState::Ready;
}

app::StateSwitcherState SlotMachineDriver::GameState() const {
  return stateSwitcher ? stateSwitcher->CurrentState() : app::StateSwitcherState::Slot;
}

// --- Spins

std::shared_ptr<app::ISpinAction> SlotMachineDriver::Spin(bool withAutoSpin) {
  // Thrown before the flag is touched, so a refused spin leaves auto-spin as it was.
  if (IsLocked()) throw InvalidOperationError("Machine is locked");
  SetAutoSpin(withAutoSpin);
  return MakeSpin(_parts->series.CreateNextRequest());
}

std::shared_ptr<app::ISpinAction> SlotMachineDriver::MakeSpin(Parameters parameters) {
  return _parts->queue.Enqueue(_parts->spins.CreateAction(std::move(parameters)));
}

void SlotMachineDriver::Stop() {
  StopLinesAnimation({});
  CurrentReels()->Stop();
  // Read before the flag is cleared, since the decision below depends on what it was.
  const bool wasAutoSpin = IsAutoSpin();
  SetAutoSpin(false);
  // Respins and free spins that wait were won.
  const auto last = LastSpinParameters();
  const bool hasRespin = last && last->NextReSpin();
  // Waiting spins go only if auto-spin asked for them. With two free spins left, or a respin still
  // to come, they stay and play on.
  if (wasAutoSpin && !hasRespin && FreeSpinsLeft() <= 0) _parts->pump.DropPendedSpins();
}

void SlotMachineDriver::SetAutoSpin(bool on) {
  // Listeners hear of real changes only; setting the same value twice raises the event once at
  // most.
  if (std::exchange(_isAutoSpin, on) != on) GetWorld().Raise(OnAutoSpinChange, on);
}

// The single steps in their order, with the count set before the first free spin is queued.
// Auto-spin ends here, so it doesn't go on by itself after the series.
void SlotMachineDriver::StartFreeSpins(int count) {
  ShowFreeSpinEmotion();
  OnFreeSpinsStart();
  SetFreeSpinsLeft(count);
  SetAutoSpin(false);
  _parts->series.EnqueueFreeSpin();
}

void SlotMachineDriver::ShowFreeSpinEmotion() { _parts->series.ShowFreeSpinEmotion(); }
void SlotMachineDriver::OnFreeSpinsStart() { _parts->series.OnFreeSpinsStart(); }
void SlotMachineDriver::SetFreeSpinsLeft(int count) { _parts->series.SetFreeSpinsLeft(count); }

// --- What the player sees

engine::Ref<SlotMachineReels> SlotMachineDriver::CurrentReels() const { return _parts->reels.Current(); }
bool SlotMachineDriver::SwitchReelsConfig(const engine::Ref<SlotMachineReels>& reels) {
  return _parts->reels.Switch(reels);
}

engine::Ref<app::IReelItem> SlotMachineDriver::GetItem(const app::ItemLocation& location) const {
  return SlotMachineExtension::GetItem(*this, location);
}

std::vector<engine::Ref<app::IReelItem>> SlotMachineDriver::GetItems(
    const std::function<bool(const app::IReelItem&)>& predicate) const {
  return SlotMachineExtension::GetItems(*this, predicate);
}

void SlotMachineDriver::StopLinesAnimation(const std::function<void()>& onStopWinningLines) {
  if (_parts->wins.StopAll()) engine::Fire(onStopWinningLines);
}
void SlotMachineDriver::StopAnimationOneByOneLine() { _parts->wins.StopOneByOne(); }

ISlotMachineUI& SlotMachineDriver::GetUI() const {
  if (!_parts->ui) throw InvalidOperationError("Slot machine driver not properly initialized yet.");
  return *_parts->ui;
}

void SlotMachineDriver::SetBet(int bet) {
  // The model takes the bet first, so that the display is set up with the new one.
  SlotMachineModel::SetBet(bet);
  GetUI().SetupSlotMachine(this);
}

const std::shared_ptr<IAudioPlayerWrapper>& SlotMachineDriver::GetAudioPlayer() const {
  return _parts->audioPlayer;
}

// --- The server's word

void SlotMachineDriver::UpdateConfiguration() { _parts->opening.LoadRules(); }
void SlotMachineDriver::CheckConfiguration() { _parts->opening.CheckRules(); }
void SlotMachineDriver::ParseNotifications(const app::INotificationsContainer& news) {
  _parts->spins.ParseNotifications(news);
}

void SlotMachineDriver::ApplyUserProfile() {
  // Before the first spin there is nothing to take over, and the call does nothing.
  if (const auto last = LastSpinParameters()) _parts->coins.TakeOver(*last);
}

void SlotMachineDriver::OnCloseSlot() {
  if (State() != SlotMachineState::Ready) ApplyUserProfile();
}

// --- What another kind of machine may change

engine::Task<> SlotMachineDriver::Init() { return _parts->opening.JoinGame(); }

engine::Ref<app::ISlotGameCommands> SlotMachineDriver::GetSlotGameInterface() {
  return &app::ServiceProvider::slotGameInterface->Get<app::ISlotGameCommands>();
}

engine::Ref<ISlotMachineUI> SlotMachineDriver::CreateUI() {
  // The aggregator goes before a display in the scene; with neither, the result is null.
  if (uIAggregator) return &uIAggregator->GetUI();
  return display ? &display->GetInterface() : nullptr;
}

std::shared_ptr<IAudioPlayerWrapper> SlotMachineDriver::CreateAudioPlayerWrapper() {
  return std::make_shared<AudioPlayerDefaultWrapper>();
}

SlotMachineDriver::Parameters SlotMachineDriver::CreateSpinRequest() {
  return std::make_shared<SlotMachineSpinParameters>(this, GetSlotGameInterface(), false);
}

SlotMachineDriver::Parameters SlotMachineDriver::CreateFreespinRequest() {
  // The last argument is what sets a free spin's request apart from an ordinary one.
  return std::make_shared<SlotMachineSpinParameters>(this, GetSlotGameInterface(), true);
}

}  // namespace slot_machine
