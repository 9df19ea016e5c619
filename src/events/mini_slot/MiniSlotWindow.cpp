/*
 * Leads a window through its one spin by a state that decides which buttons are shown. OnUpdate
 * makes it ready once the machine and a prize are there, the parser brings the result to EndSpin,
 * and collecting sends the rewards flying before the window closes. A failed spin goes through
 * Recover back to waiting. Whatever is still in _rewards at closing is delivered by OnClosed.
 */
#include "MiniSlotWindow.h"

#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/Projects.h"
#include "app/slot/Actions.h"
#include "engine/World.h"
#include "events/kit/EventWindow.h"
#include "events/missions/MissionsPresenter.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/ShortNumber.h"

namespace events::mini_slot {

using namespace engine;
using app::ServiceProvider::userServices;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

REGISTER(MiniSlotMachineDriver)
REGISTER(MiniSlotIcon)
REGISTER(MiniSlotEndSpinExtraParser)
REGISTER_EVENT_WINDOW(MiniSlotWindow, "missions", MiniSlotWindow::Show())

Ref<app::ISlotGameCommands> MiniSlotMachineDriver::GetSlotGameInterface() {
  constexpr int REELS_COUNT = 3;
  if (!_miniSlotGameCommands)
    _miniSlotGameCommands = std::make_unique<MiniSlotGameCommands>(
        *app::ServiceProvider::serverConnection, [] { return userServices->UserData(); }, REELS_COUNT);
  return _miniSlotGameCommands.get();
}

// --- Icons

void MiniSlotIcon::SetValue(int64_t value) { label->SetText(value > 0 ? ui::ShortNumber(value) : ""); }

// Gives 0 when the event isn't running or the icon is no known reward; SetValue then leaves the
// label blank.
static int64_t RewardOfDay(ERewardTypes type) {
  if (!missions::TheEvent().Running()) return 0;
  const missions::MissionsConfig& now = missions::TheEvent().Now();
  switch (type) {
    case ERewardTypes::coins:
      return now.coinsReward;
    case ERewardTypes::exp:
      return now.expReward;
    case ERewardTypes::cards:
      return now.rewardInCollectionPacks;
  }
  return 0;
}

// One that turns has no number: how the sum is shared out is told when the reels stand.
void MiniSlotIcon::OnEnable() {
  const auto reels = Owner().FindAbove<slot_machine::SlotMachineReels>();
  SetValue(reels && reels->InProgress() ? 0 : RewardOfDay(ERewardTypes(ItemId())));
}

bool MiniSlotEndSpinExtraParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  const auto spin = std::dynamic_pointer_cast<const IMiniSlotSpinResult>(info.spin);
  if (!spin) return false;
  // The action holds a share of the spin, so the result still exists when the action runs after
  // this call.
  context.AppendAction(
      std::make_shared<app::AnonymousAction>(IfAlive(this, [this, spin] { window->EndSpin(*spin); })));
  return true;
}

// --- The window

void MiniSlotWindow::Fill(const ui::Nothing&) {
  _rewards.clear();
  Enter(State::Waiting);
  if (driver->HasConfiguration()) driver->UpdateConfiguration();
  _failure = slot_machine::SlotScreenEvents::Current().SpinFailed.Connect(
      [this](const app::ISlotMachine& machine, const std::string& error) {
        // The signal brings failures of other machines too.
        if (&machine != driver.Get()) return;
        app::IRewardsUI::ExplainFailure(error);
        _recovery = Run(Recover());
      });
}

// The comparisons rely on the order in which the states are declared. The spin button stays
// visible while the reels turn, but works only in Ready; the close button is there only before the
// spin.
void MiniSlotWindow::Enter(State state) {
  _state = state;
  spinButton->SetUsable(state == State::Ready);
  spinButton->Owner().SetActive(state < State::Won);
  collectButton->SetActive(state == State::Won);
  closeButton->SetActive(state < State::Spinning);
}

static bool HasPrize() { return missions::TheEvent().Running() && missions::TheEvent().Now().HasPrize(); }

void MiniSlotWindow::OnUpdate() {
  // Recover returns to Waiting before the config is fresh. Without the check on _recovery, an
  // outdated prize could make the window ready for a second claim.
  if (_state == State::Waiting && driver->IsReady() && !_recovery.IsRunning() && HasPrize())
    Enter(State::Ready);
  else if (_state == State::Ready && !HasPrize())
    Close();  // the day is over
}

void MiniSlotWindow::PressSpinBtn() {
  if (_state != State::Ready) return;
  // Set before the spin starts, so a second press returns above.
  Enter(State::Spinning);
  spinAnimator->SetTrigger("spin");
  if (leverStartSound) ui::AudioPlayer::PlayOneShot(leverStartSound);
  driver->Spin(false);
}

// The way out comes back once the reels stand: in a closed window they never would. Where only the answer got
// lost, the server has given the prize, and there is nothing more to do here.
Task<> MiniSlotWindow::Recover() {
  co_await Until([this] { return driver->IsReady(); });
  spinAnimator->SetTrigger("rest");
  Enter(State::Waiting);
  co_await missions::TheEvent().RefreshSoon();
  if (!HasPrize()) Close();
}

static ui::Rewards RewardOf(ERewardTypes type, int64_t count) {
  switch (type) {
    case ERewardTypes::coins:
      return {{app::ResourceType::Coins, count}};
    case ERewardTypes::cards:
      return {{app::ResourceType::CollectionPacks, count}};
    case ERewardTypes::exp:
      break;
  }
  return {};
}

void MiniSlotWindow::EndSpin(const IMiniSlotSpinResult& spin) {
  for (int reel = 0; reel < driver->ReelsCount(); ++reel) {
    // A reel without a fitting icon or amount is skipped. With no rewards at all the window still
    // reaches Won, and collecting merely closes it.
    const Ref<MiniSlotIcon> icon(dynamic_cast<MiniSlotIcon*>(driver->GetItem({reel, 0}).Get()));
    const std::vector<int64_t> values = spin.GetReelWindowValues(reel);
    if (!icon || values.empty()) continue;
    icon->SetValue(values[0]);
    _rewards.push_back({icon, ui::GivenRewards(RewardOf(ERewardTypes(icon->ItemId()), values[0]))});
  }
  spinAnimator->SetTrigger("win");
  Enter(State::Won);
}

void MiniSlotWindow::PressCollectBtn() {
  if (_state != State::Won) return;
  Enter(State::Taken);
  for (const auto& [icon, given] : _rewards) {
    // Experience has no entry in RewardOf, so its flight is started here by hand.
    if (ERewardTypes(icon->ItemId()) == ERewardTypes::exp)
      ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Xp, icon->Owner());
    given.Fly(icon->Owner());
    icon->SetValue(0);
  }
  // Emptied so that OnClosed doesn't deliver again what already flies.
  _rewards.clear();
  if (winPrizeSound) ui::AudioPlayer::PlayOneShot(winPrizeSound);
  Run(CloseLater());
}

Task<> MiniSlotWindow::CloseLater() {
  co_await Seconds(waitBeforeClose);
  missions::TheEvent().MarkAsOld();  // the window below mustn't offer the prize again
  Close();
}

bool MiniSlotWindow::TryClose() {
  if (_state < State::Spinning) return WindowOf::TryClose();
  // While the reels turn this does nothing, as only Won can be collected, and the window stays
  // open.
  PressCollectBtn();
  return true;
}

void MiniSlotWindow::OnClosed() {
  // Dropped first, so that a late failure can't start Recover in a closed window.
  _failure.Drop();
  for (const Reward& reward : _rewards) reward.given.Arrive();  // whoever closes it
  _rewards.clear();
  missions::TheEvent().RequestConfig();
}

}  // namespace events::mini_slot
