/*
 * Runs the small slot from the lever to the reward. PressSpinButton starts Spin, which lets the
 * machine turn its reels, shows the reward window if a result came, and then refreshes the event.
 * The machine's request goes through commands that pass it on to the event; the driver stores the
 * answer until the reels stand still. UpdateData redraws tabs and count, and sends a token flying
 * when spins were added.
 */
#include "HolidayEventsMiniSlot.h"

#include <algorithm>

#include "app/slot/SlotGameStringUtils.h"
#include "engine/During.h"
#include "engine/UntilOrAfter.h"
#include "engine/motion/Tween.h"
#include "events/mini_slot/MiniSlotGameCommands.h"
#include "ui/flights/SplineAnimation.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/widgets/Rows.h"

namespace events::holiday {

using namespace engine;
using mini_slot::MiniSlotGameCommands, mini_slot::MiniSlotSpin;

REGISTER(HolidayEventsMiniSlotMachineDriver)
REGISTER(HolidayEventsMiniSlotScreen)
REGISTER(HolidayEventsMiniSlotTab)
REGISTER(HolidayEventsRewardWindow)
REGISTER(HolidayEventsPayTable)
REGISTER(HolidayEventsMiniSlotController)

// --- The machine

namespace {

constexpr int reelsCount = 3;

// Positions in the paytable are the icons' ids: {0, 50, 0, 10} gives {1, 3}. Read once, when the
// commands are made, so a later paytable doesn't reach them.
std::vector<int> IconsThatPay() {
  const auto& amounts = TheEvent().Now().paytable;
  std::vector<int> icons;
  for (int icon = 0; icon < std::ssize(amounts); ++icon)
    if (amounts[size_t(icon)] > 0) icons.push_back(icon);
  return icons;
}

class HolidayEventsMiniSlotGameCommands : public MiniSlotGameCommands {
 public:
  using OnResult = std::function<void(const HolidayEventSpinResult& result)>;
  explicit HolidayEventsMiniSlotGameCommands(OnResult onResult)
      : MiniSlotGameCommands(*app::ServiceProvider::serverConnection, nullptr, reelsCount, IconsThatPay()),
        _onResult(std::move(onResult)) {}

  void SlotMakeSpin(const Spin&, OnSpin onSuccess, OnError onError) override {
    // Holds copies and not this, so a late answer still finds what it calls.
    const auto show = [onResult = _onResult, onSuccess](const HolidayEventSpinResult& result) {
      std::vector<MiniSlotSpin::Reward> icons;
      for (const IconInfo& icon : result.icons) icons.emplace_back(icon.id, icon.reward);
      // Checked before either callback fires, so a wrong count of icons stores no result.
      if (icons.size() != reelsCount) throw framework::ArgumentError("Each reel needs a reward", "reward");
      // The driver must have the result before the machine learns of success, or the reels could
      // end with nothing to hand over.
      Fire(onResult, result);
      Fire(onSuccess, CreateResponse(std::make_shared<const MiniSlotSpin>(reelsCount, icons), nullptr));
    };
    TheEvent().Spin(show, std::move(onError));
  }

 private:
  const OnResult _onResult;
};

}  // namespace

Ref<app::ISlotGameCommands> HolidayEventsMiniSlotMachineDriver::GetSlotGameInterface() {
  // Made at the first call and kept for later spins. IfAlive covers an answer that comes after the
  // driver is gone.
  if (!_commands)
    _commands = std::make_unique<HolidayEventsMiniSlotGameCommands>(
        IfAlive(this, [this](const HolidayEventSpinResult& result) { _result = result; }));
  return dynamic_cast<HolidayEventsMiniSlotGameCommands*>(_commands.get());
}

Task<std::optional<HolidayEventSpinResult>> HolidayEventsMiniSlotMachineDriver::SpinReels() {
  // Clears what a late answer may have left, so a failed spin ends with no result.
  _result.reset();
  const auto spin = Spin(false);
  co_await Until([=, this] { return !spin->IsPended() && !spin->InProgress() && IsReady(); });
  co_return std::exchange(_result, std::nullopt);
}

// --- Tabs

void HolidayEventsMiniSlotTab::ShowData(int index, const HolidayEventMultiply& tab) {
  _index = index;
  multiplierLabel->SetText(std::to_string(tab.multiplier) + "x");
  spinsCountLabel->SetText(std::to_string(tab.spins));
  const bool isSelected = index == TheEvent().CurrentTab();
  selected->SetActive(isSelected);
  available->SetActive(!isSelected && tab.spins > 0);
  unavailable->SetActive(!isSelected && tab.spins < 1);
}

// --- What was won

// As the tab's factor finds it at 0, and multiplied at 1.
void HolidayEventsRewardWindow::ShowRewards(const HolidayEventSpinResult& result, float part) {
  ui::ShowRows(rewardsGrid->Owner(), *model, result.rewards->All(), [&](ui::RewardView& view, auto reward) {
    // Works on a copy of the reward: 600 at ×3 begins as 200 and ends as 600. The multiplier must
    // not be 0.
    reward.value = Mix(reward.value / result.multiplier, reward.value, part);
    view.Show(reward);
  });
}

Task<> HolidayEventsRewardWindow::Show(HolidayEventSpinResult result) {
  _isCollected = false;
  multiplierLabel->SetText(std::to_string(result.multiplier) + "x");
  panel->SetActive(true);
  ShowRewards(result, 0);
  animator->SetTrigger("inner");
  if (result.multiplier > 1) {
    // An early Collect cuts this wait and the count below short; the full amounts are still set
    // before the window goes.
    co_await UntilOrAfter(openAnimationLength, [this] { return _isCollected; });
    animator->SetTrigger("mult");
    const Tween count = Tween::Run(*this, 1, [=, this](float part) { ShowRewards(result, part); });
    co_await Until([=, this] { return _isCollected || !count.IsPlaying(); });
    count.Kill();
    ShowRewards(result, 1);
  }
  co_await Until([this] { return _isCollected; });
  ui::AudioPlayer::PlayOneShot(winPrizeSound);
  result.rewards->Fly(*button);
  animator->SetTrigger("outer");
  co_await Seconds(closeAnimationLength);
  panel->SetActive(false);
}

// Closing means collecting: Show then plays its end, and the panel stays active until that is
// over.
bool HolidayEventsRewardWindow::TryClose() {
  if (!panel->IsActive()) return false;
  Collect();
  return true;
}

void HolidayEventsPayTable::ShowData() {
  constexpr float middle = -0.425f;
  const auto& amounts = TheEvent().Now().paytable;
  for (size_t icon = 0; icon < std::min(labels.size(), amounts.size()); ++icon) {
    labels[icon]->SetText(
        ResourceOf(int(icon)) == app::ResourceType::X2Exp
            ? app::SlotGameStringUtils::TimeToFormatString(int(amounts[icon]), true, 2, false, true)
            : ui::Number(amounts[icon]));
    // Hides the whole entry of an icon that pays nothing, before Reposition lays out the rest.
    labels[icon]->Owner().Parent()->SetActive(amounts[icon] > 0);
  }
  prizes->Reposition();
  // Rows beyond the first: 7 prizes in 3 columns give 6 / 3 = 2, and the grid moves by half of two
  // cell heights to stay centred.
  const auto rows = (int(prizes->Items().size()) - 1) / prizes->columns;
  prizes->Owner().transform.SetPosition(Vector2{0, middle + prizes->cellHeight * float(rows) / 2});
}

void HolidayEventsPayTable::Open() {
  if (!TheEvent().Running()) return;
  ShowData();
  panel->SetActive(true);
}

bool HolidayEventsPayTable::TryClose() {
  const bool wasOpen = panel->IsActive();
  Close();
  return wasOpen;
}

// --- The lever

void HolidayEventsMiniSlotController::UpdateData() {
  const HolidayEventsConfig& now = TheEvent().Now();
  for (size_t tab = 0; tab < std::min(tabs.size(), now.multipliers.size()); ++tab)
    tabs[tab]->ShowData(int(tab), now.multipliers[tab]);
  const int spins = now.CountSpins();
  // The first call has no earlier count and takes the new one, so nothing flies. Going from 3 to 8
  // starts a flight; another update at 8 leaves the label alone until it lands, while a drop to 7
  // is written at once.
  const int before = std::exchange(_spins, spins).value_or(spins);
  if (before < spins)
    _flight = Run(FlyNewSpins());
  else if (before > spins || !_flight.IsRunning())
    spinsLabel->SetText(std::to_string(spins));
}

Task<> HolidayEventsMiniSlotController::FlyNewSpins() {
  constexpr double flight = 0.8;
  SceneObject& token = newSpins->Clone(Owner());
  token.SetActive(true);
  const auto place = [](const SceneObject& object) { return object.transform.WorldPosition().Flat(); };
  co_await ui::SplineAnimation::Animate(token, place(*newSpinsStart), place(*counter), flight, true, true);
  token.Destroy();
  handleAnimator->SetTrigger("SpinsIncome");
  // Read at landing, so a count that changed during the flight is right.
  spinsLabel->SetText(std::to_string(*_spins));
}

void HolidayEventsMiniSlotController::PressSpinButton() {
  if (_isSpinning || !machine->IsReady() || TheEvent().IsBusy()) return;
  ui::AudioPlayer::PlayOneShot(leverStartSound);
  const bool canSpin = TheEvent().CurrentTabSpins() > 0;
  handleAnimator->SetTrigger(canSpin ? "spin" : "wrong");
  if (canSpin) Run(Spin());
}

Task<> HolidayEventsMiniSlotController::Spin() {
  const During spinning(_isSpinning);
  const auto result = co_await machine->SpinReels();
  if (result) co_await rewardWindow->Show(*result);
  // Done after a failed spin too. It isn't awaited, so _isSpinning ends without it.
  Run(TheEvent().Refresh());
}

}  // namespace events::holiday
