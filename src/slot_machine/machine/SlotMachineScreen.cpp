/*
 * Connects the machine's model to what is on the screen: the UI, the set of reels in use and the
 * animations of winning lines. Most animations go into the driver's queue and play in the order in
 * which they were added. The ones that can be cut short or asked about are also kept in fields,
 * and the state queries at the end read those fields. InitUI has to run before anything that calls
 * GetUI, and there must be at least one set of reels before CurrentReels is used.
 */
#include "SlotMachineScreen.h"

#include <set>

#include "SlotMachineExtension.h"
#include "app/slot/AnimateIcons.h"
#include "app/slot/SpinAnimationAtOnce.h"

namespace slot_machine {

using app::StateSwitcherState;
using app::SlotMachineExtension::GetBet;
using framework::InvalidOperationError;

static bool Plays(const std::shared_ptr<app::IAction>& action) { return action && action->InProgress(); }

// The field is emptied before Stop runs, so code that Stop calls back finds no animation here any
// more.
static void StopAndForget(std::shared_ptr<app::IStoppableAction>& action) {
  const auto stopped = std::exchange(action, nullptr);
  if (Plays(stopped)) stopped->Stop();
}

app::StateSwitcherState SlotMachineScreen::GameState() const {
  return stateSwitcher ? stateSwitcher->CurrentState() : StateSwitcherState::Slot;
}

void SlotMachineScreen::InitUI() {
  // A second call keeps the UI there is, so every load of the configuration may call this.
  if (_slotMachineUI) return;
  _slotMachineUI = CreateUI();
  if (!_slotMachineUI) throw InvalidOperationError("UI Not initialized because CreateUI returns null!");
  // The field is already set at this point, so GetUI works for whatever Init and SetupSlotMachine
  // call back.
  _slotMachineUI->Init(this);
  _slotMachineUI->SetupSlotMachine(this);
}

engine::Ref<ISlotMachineUI> SlotMachineScreen::CreateUI() {
  if (uIAggregator) return &uIAggregator->GetUI();
  return display ? &display->GetInterface() : nullptr;
}

ISlotMachineUI& SlotMachineScreen::GetUI() const {
  if (!_slotMachineUI) throw InvalidOperationError("Slot machine driver not properly initialized yet.");
  return *_slotMachineUI;
}

void SlotMachineScreen::SetBet(int bet) {
  // The model settles the bet first, because the UI reads it from the machine. GetUI throws before
  // InitUI, which is why the first bet of a session is set through SetCurrentBetForLine instead.
  SlotMachineModel::SetBet(bet);
  GetUI().SetupSlotMachine(this);
}

// --- Reels

engine::Ref<SlotMachineReels> SlotMachineScreen::CurrentReels() const {
  // Until the first switch the usual set stands in. An empty list makes at() throw, so
  // CanStopReels looks at the list first.
  return _currentReels ? _currentReels : reelsConfiguration.at(0);
}

engine::Ref<app::IReelItem> SlotMachineScreen::GetItem(const app::ItemLocation& location) const {
  return SlotMachineExtension::GetItem(*this, location);
}

std::vector<engine::Ref<app::IReelItem>> SlotMachineScreen::GetItems(
    const std::function<bool(const app::IReelItem&)>& predicate) const {
  return SlotMachineExtension::GetItems(*this, predicate);
}

const engine::Ref<SlotMachineReels>& SlotMachineScreen::FindReels(bool isFreeSpin) const {
  // A machine with a single set uses it for free spins too.
  return reelsConfiguration.at(isFreeSpin && reelsConfiguration.size() > 1 ? 1 : 0);
}

bool SlotMachineScreen::SwitchReelsCore(bool isFreeSpin) {
  return reelsConfiguration.size() >= 2 && SwitchReelsConfig(FindReels(isFreeSpin));
}

bool SlotMachineScreen::SwitchReelsConfig(const engine::Ref<SlotMachineReels>& reels) {
  // Callers take false to mean that the reels on show need no new setup.
  if (reels == CurrentReels()) return false;
  if (reelsSwitcher)
    _reelSwitch = _queue.Enqueue(reelsSwitcher->GetAction(reels->Owner().name));
  else
    for (const auto& each : reelsConfiguration) each->ActivateReels(each == reels);
  // With a switcher the visible change is still waiting in the queue, but the new set is current
  // from here on, so callers can fill its strips and icons right away.
  _currentReels = reels;
  _currentReels->SetAudioPlayer(audioPlayer);
  return true;
}

// --- Winning lines

void SlotMachineScreen::EnqueueShowWinningLines(const Parameters& parameters) {
  _events->OnBeforePlayLinesAnimation(parameters);
  const auto& payLines = CurrentReels()->payLines;
  const auto lines = parameters->GetWinningPayLines();
  if (payLines && lines.empty()) _queue.EnqueueIfNotNull(payLines->GetAdditionalIconsAnimation(*this));
  if (payLines && !lines.empty()) ShowLines(parameters);
  ProcessFinalizationStage(parameters);
  // This one is only prepared, not queued; ShowLinesOneByOne starts it later. With free spins left
  // or auto-spin on, another spin follows at once and would cut it off.
  if (payLines && !lines.empty() && parameters->FreeSpinsLeft() == 0 && !IsAutoSpin())
    _lineOneByOneAnimation = payLines->ShowAllWinningLinesOneByOne(
        lines, *this, GetPayLinesConfiguration(parameters->IsFreeSpin()));
}

void SlotMachineScreen::ShowLines(const Parameters& parameters) {
  const auto lines = parameters->GetWinningPayLines();
  // The last free spin is left out, since the whole series gets its own celebration afterwards,
  // and so is a spin whose respin is still to come.
  const bool isWithinSeries =
      parameters->IsFreeSpin() && !parameters->NextReSpin() && parameters->FreeSpinsLeft() > 0;
  _queue.EnqueueIfNotNull(GetCelebration(emotionsController, [&](auto& emotions) {
    const auto bigWin =
        isWithinSeries ? emotions.OnFreeSpinBigWin(parameters->FullSpinReward(), GetBet(*this)) : nullptr;
    return bigWin ? bigWin : emotions.OnAllOfOneKind(lines, ReelsCount());
  }));
  _allWinningLinesPlay = _queue.Enqueue(CurrentReels()->payLines->ShowAllWinningLines(
      lines, *this, GetPayLinesConfiguration(parameters->IsFreeSpin())));
}

void SlotMachineScreen::StopLinesAnimation(const std::function<void()>& onStopWinningLines) {
  if (!Plays(_allWinningLinesPlay)) return;
  StopAndForget(_allWinningLinesPlay);
  // The field is already empty here, so the callback can queue or show other lines.
  engine::Fire(onStopWinningLines);
}

void SlotMachineScreen::ShowLinesOneByOne() {
  // Calling this again while the lines play changes nothing; once they have finished, it starts
  // them anew.
  if (_lineOneByOneAnimation && !_lineOneByOneAnimation->InProgress()) _lineOneByOneAnimation->Play();
}

void SlotMachineScreen::StopLinesOneByOne() { StopAndForget(_lineOneByOneAnimation); }

std::vector<app::SlotWinningPayLine> SlotMachineScreen::GetLastWinningPayLines() const {
  const auto last = LastSpinParameters();
  return last && last->DataAreArrived() ? last->GetWinningPayLines() : std::vector<app::SlotWinningPayLine>();
}

void SlotMachineScreen::TryPlayIconAnimation(const app::ISlotMachineSpinParameters& parameters, int firstId) {
  // Only a paid spin that leads to a respin gets this, so the later respins of a chain don't
  // repeat it.
  if (parameters.IsReSpin() || parameters.IsFreeSpin() || !parameters.NextReSpin()) return;
  std::set<int> ids;
  const auto collect = [&](int id) {
    // With a firstId of 200, the ids 200 to 299 count and 300 doesn't.
    const bool isMeant = firstId <= id && id < firstId + 100;
    if (isMeant) ids.insert(id);
    return isMeant;
  };
  // The predicate notes the ids while the icons are counted, so one pass gives both. The set keeps
  // each id once, and an id that landed on several reels gets a single animation.
  if (app::SlotMapExtension::GetCountItems(*parameters.Spin(), collect) < 3) return;
  const auto icons = std::make_shared<app::SpinAnimationAtOnce>();
  for (const int id : ids) icons->Add(std::make_shared<app::AnimateIcons>(this, this, id, 0.3));
  _queue.Enqueue(icons);
}

bool SlotMachineScreen::ShowsAllWinningLines() const { return Plays(_allWinningLinesPlay); }
bool SlotMachineScreen::SwitchesReels() const { return Plays(_reelSwitch); }
bool SlotMachineScreen::ShowsLinesOneByOne() const { return Plays(_lineOneByOneAnimation); }

}  // namespace slot_machine
