/*
 * Shows a button for a video in a slot when the player has too few coins for a number of smallest
 * bets. Join waits for the slot's interface and hands its presenter to Init; until then OnUpdate
 * does nothing. From then on the state of the machine decides when UpdateButton may show or hide
 * the view, and a press plays the video and opens the window of the ads afterwards.
 */
#include "UIVideoAdButton.h"

#include "app/player/UserServices.h"
#include "app/slot/SlotMachineExtension.h"
#include "lobby/tutorial/TutorialSystem.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"

namespace commerce {

using namespace engine;

REGISTER(UIVideoAdButton)
static const ui::PartOfPlace inSlot("Slot", "ads/slot-button");

// UpdateButton reports an offer when the view turns from inactive to active, so it has to start
// inactive.
void UIVideoAdButton::OnCreate() { buttonView->Owner().SetActive(false); }

Task<> UIVideoAdButton::Join() {
  const auto machine = slot_machine::SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  if (!machine || !machine->uIAggregator) co_return;
  co_await machine->uIAggregator->WaitForInitialization();
  // Set before Init, since CanShowButton uses it once there is a presenter.
  _ui = machine->uIAggregator->Instance()->Owner().Get<lobby::MainUI>();
  if (_ui) Init(&_ui->GetPresenter());
}

void UIVideoAdButton::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _slotVideoAdController = app::ServiceProvider::slotVideoAdController.Find();
  if (_slotVideoAdController) _slotVideoAdController->UpdateAdsConfig();
  // A spin may still win, so the button comes only once the machine is ready. It goes also while the machine
  // spins by itself, which is never ready then.
  _connections += _presenter->OnUpdate.Connect([this] {
    if (buttonView->Owner().IsActive()) UpdateButton();
  });
}

void UIVideoAdButton::OnUpdate() {
  if (!_presenter || !_presenter->SlotMachine()) return;
  const bool isReady = _presenter->SlotMachine()->IsReady();
  if (isReady) UpdateButton();
  buttonView->SetUsable(isReady && !_isPlaying);
  busyIndicator->SetActive(_isPlaying);
}

// Quests that cost no coins, or all of them, aren't to be disturbed.
bool UIVideoAdButton::CanShowButton() const {
  using enum app::SlotXQuestTypes;
  const auto& machine = _presenter->SlotMachine();
  // An available video also means that there is a configuration, which is read below without a
  // further check.
  if (!machine || !machine->HasConfiguration() || !_slotVideoAdController ||
      !_slotVideoAdController->IsVideoAvailable())
    return false;
  auto* player = app::ServiceProvider::userServices.Find();  // none while the game begins anew
  const app::UserSlots* slots = player ? player->Slots() : nullptr;
  const app::SlotAvailabilityInfo* slot = slots ? slots->GetSlotInfo(machine->Name()) : nullptr;
  if (!slot || slot->vipSlot) return false;
  const auto quest = machine->CurrentQuest();
  if (quest && (quest->Type() == make_n_spins_for_free || quest->Type() == make_n_spins_on_max_bet))
    return false;
  // Last, since it asks all tutorials.
  const int64_t fewCoins =
      app::SlotMachineExtension::GetMinBet(*machine) * _slotVideoAdController->Config()->minBetsCount;
  // With a smallest bet of 100 and a minBetsCount of 10, the button comes at 999 coins but not at
  // 1000.
  return _presenter->Money() < fewCoins && !_ui->IsTutorialBusy() && !lobby::TutorialSystem::IsBusy();
}

void UIVideoAdButton::UpdateButton() {
  SceneObject& view = buttonView->Owner();
  const bool isVisible = _isPlaying || CanShowButton();
  // Must come before SetActive, which would hide the change: one appearance is one offer, however
  // many frames it lasts.
  if (isVisible && !view.IsActive()) _slotVideoAdController->TrackOffer(Source());
  view.SetActive(isVisible);
}

void UIVideoAdButton::ShowVideo() {
  // Set before the call below, because ShowVideo may answer from within. Set afterwards, it would
  // stay true and block the button.
  if (std::exchange(_isPlaying, true)) return;
  // The window opens whether or not the video was watched.
  const auto end = [this](bool) {
    _isPlaying = false;
    _slotVideoAdController->ShowWindow(Source(), false);
  };
  _slotVideoAdController->ShowVideo(IfAlive(this, end), Source());
}

}  // namespace commerce
