/*
 * Shows a machine's balance, bet, win and free spins, and turns presses into calls to the machine.
 * Init wires the changes of the user's data, the bet and the locale to the Show methods, while the
 * machine's state is polled in OnUpdate. Starts go through the SlotMachineUIController on the same
 * object; stops go straight to the driver. The balance and the win are kept in _money and _win,
 * and ShowCount runs their labels to them. Init has to come before calls that read the machine,
 * such as EnableUI.
 */
#include "SlotDisplay.h"

#include <algorithm>
#include <cmath>

#include "app/connection/CommandReply.h"
#include "app/player/UserServices.h"
#include "app/slot/SlotMachineExtension.h"
#include "framework/texts/LocaleExtension.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "slot_machine/pay_table/PayTableWindow.h"

namespace slot_machine {

REGISTER(SlotDisplay)

using app::SlotMachineState;
using app::SlotMachineExtension::GetBet;
using framework::Locale;
using framework::LocaleExtension::GetNumberToText;

// With a bet of 200, a gain of 1000 reaches this and 999 doesn't.
static constexpr double betsInBigWin = 5;

void SlotDisplay::Init(Machine machine) {
  _machine = std::move(machine);
  _sounds = &Owner().Add<engine::AudioSource>();
  const auto show = [this](const app::SlotUserProfile& user) { ShowMoney(user.money); };
  const auto& user = app::ServiceProvider::userServices;
  _connections += user->OnUserDataChanged.Connect(show);
  _connections += user->OnUserChanged.Connect(show);
  _connections += user->OnUserInitialized.Connect(show);  // after a change of account
  _connections += _machine->OnBetChange.Connect([this] { ShowBet(); });
  // The event carries its machine, so a failure of another one isn't shown here.
  _connections += SlotScreenEvents::Current().SpinFailed.Connect(
      [this](const app::ISlotMachine& machine, const std::string& error) {
        if (&machine == _machine.Get()) ShowFailure(error);
      });
  _connections += Locale::OnLocaleSwitch().Connect([this] { ShowNumbers(); });
  // ShowNumbers shows this field and doesn't ask the service, so it is filled first.
  _money = Money();
  // The sizes are read before the first ShowCount, which sets the labels from them: a size still
  // at 0 would leave no letters to see.
  _moneyCount.size = balance->size;
  _winCount.size = winLabel->size;
  SetWin(0);
  ShowNumbers();
}

// --- Buttons

static void Enable(const engine::Ref<engine::SceneObject>& button, bool isOn) {
  button->Get<engine::TouchItem>()->SetEnabled(isOn);
  button->Get<engine::SpriteRenderer>()->grey = isOn ? 0 : 0.85f;
}

static void ShowPicture(const engine::Ref<engine::SceneObject>& button,
                        const engine::Ref<engine::Sprite>& picture) {
  button->Get<engine::SpriteRenderer>()->sprite = picture;
}

// One button for both: a ready machine starts, one that is Unstopable ignores the press, and in
// the other states it stops.
void SlotDisplay::Spin() {
  if (!_machine) return;
  const auto state = _machine->State();
  if (state == SlotMachineState::Ready)
    Owner().Get<SlotMachineUIController>()->GetInterface().TryStartSpin(false);
  else if (state != SlotMachineState::Unstopable)
    CallStop();
}

// Free spins aren't paid for with coins, so while some are left an empty balance is no reason to
// warn.
void SlotDisplay::WarnIfPoor() {
  if (_machine->FreeSpinsLeft() <= 0 && Money() < GetBet(*_machine)) noCoins->SetActive(true);
}

void SlotDisplay::ShowFailure(const std::string& error) {
  failure->SetText(app::CommandReply::Explain(error));
  failure->Owner().Parent()->SetActive(true);
}

// Stop belongs to the driver and not to ISlotMachine. The cast to a reference throws for a machine
// of another kind.
void SlotDisplay::CallStop() { dynamic_cast<SlotMachineDriver&>(*_machine).Stop(); }

void SlotDisplay::ToggleAutoSpin() {
  if (!_machine) return;
  if (_machine->IsAutoSpin())
    CallStop();
  else
    Owner().Get<SlotMachineUIController>()->GetInterface().TryStartSpin(true);
}

void SlotDisplay::OpenPayTable() {
  if (!_machine) throw framework::InvalidOperationError("Machine is not assigned");
  PayTableWindow::Show(PayTableWindowInfo(*_machine));
}

void SlotDisplay::IncreaseBet() { ChangeBet(&app::ISlotMachine::IncreaseBet); }
void SlotDisplay::DecreaseBet() { ChangeBet(&app::ISlotMachine::DecreaseBet); }
void SlotDisplay::SetMaxBet() { ChangeBet(&app::ISlotMachine::SetMaxBet); }

// The three bet buttons share this check, so a press does nothing without a machine or while it
// isn't ready. The label follows through OnBetChange.
void SlotDisplay::ChangeBet(void (app::ISlotMachine::*change)()) {
  if (CanChangeBet()) ((*_machine).*change)();
}

void SlotDisplay::EnableUI(bool enable) {
  _isEnabled = enable;
  ShowBetButtons();
}

// At either end of the list the neighbouring bet is no lower or no higher than the present one,
// and its button goes off.
void SlotDisplay::ShowBetButtons() {
  const int bet = _machine->CurrentBetForLine();
  Enable(lessButton, _isEnabled && _machine->GetPrevBetForLine() < bet);
  Enable(moreButton, _isEnabled && _machine->GetNextBetForLine() > bet);
  Enable(maxButton, _isEnabled && !_machine->IsMaxBet());
}

void SlotDisplay::OnUpdate() {
  if (!_machine) return;
  const auto state = _machine->State();
  const bool isAutoSpin = _machine->IsAutoSpin();
  // _state is empty at first, so the first update with a machine draws the buttons whatever its
  // state.
  if (_state != state || _isAutoSpin != isAutoSpin) ShowState(state, isAutoSpin);
  trouble->SetEnabled(_machine->MachineLock().IsLocked());
}

void SlotDisplay::ShowState(SlotMachineState state, bool isAutoSpin) {
  _state = state;
  // Warns only as auto-spin goes from on to off; the exchange gives the old value while it stores
  // the new one.
  if (std::exchange(_isAutoSpin, isAutoSpin) && !isAutoSpin) WarnIfPoor();
  const bool isReady = state == SlotMachineState::Ready;
  spinLabel->SetKey(isReady ? "slot_spin" : "slot_stop");
  ShowPicture(spinButton, isReady ? spinPicture : stopPicture);
  Enable(spinButton, state != SlotMachineState::Unstopable);
  ShowPicture(autoButton, isAutoSpin ? autoOnPicture : autoPicture);
  // Stays on during auto-spin even if the spin can't be stopped, so that the player can still end
  // the series.
  Enable(autoButton, isAutoSpin || isReady);
}

// --- Numbers

void SlotDisplay::ShowCount(Count& count, const engine::Ref<engine::TextMesh>& label, int64_t value,
                            double seconds) {
  // A run that is still going would write to the same label in turn with the new one.
  count.running.Kill();
  // The count is held by reference and used after this method returns, so it has to be a member
  // and not a local.
  const auto set = [this, &count, label](int64_t now) {
    count.shown = now;
    label->SetText(GetNumberToText(Locale::CurrentLocale(), now));
    // Back to full size before measuring, or the text would shrink further at each step. With a
    // numberWidth of 4, a text 5 wide gets 0.8 of its size, and one 3 wide keeps it.
    label->size = count.size;
    label->size *= std::min(1.f, numberWidth / label->LocalBounds().Size().x);
  };
  if (seconds <= 0) return set(value);
  count.running = engine::Tween::Value<int64_t>(
      *this, [&count] { return count.shown; }, set, value, seconds);
}

void SlotDisplay::ShowNumbers() {
  ShowCount(_moneyCount, balance, _money, 0);
  ShowCount(_winCount, winLabel, _win, 0);
  ShowBet();
}

void SlotDisplay::ShowBet() {
  if (!_machine->HasConfiguration()) return;
  bet->SetText(GetNumberToText(Locale::CurrentLocale(), GetBet(*_machine)));
  ShowBetButtons();
}

int64_t SlotDisplay::Money() const { return app::ServiceProvider::userServices->Money(); }

// A bet is gone at once, and the last win with it.
void SlotDisplay::ShowMoney(int64_t money) {
  // From 500 to 450 the balance jumps and the win is hidden; from 450 to 700 it runs for 0.8
  // seconds.
  const bool isTaken = money < std::exchange(_money, money);
  if (isTaken) winLabel->Owner().SetActive(false);
  ShowCount(_moneyCount, balance, money, isTaken ? 0 : 0.8);
}

void SlotDisplay::SetWin(int64_t win) {
  // Only the growth is celebrated: from 100 to 120 it is 20. A reset to 0 gives no positive gain,
  // so the label is hidden and set at once.
  const int64_t gained = win - std::exchange(_win, win);
  winLabel->Owner().SetActive(win > 0);
  if (gained > 0) Celebrate(gained);
  // A fifth of a second for each bet gained, within limits: 1 bet runs for 0.6 seconds, 10 bets
  // for 2, and 20 bets for 2.5.
  ShowCount(_winCount, winLabel, win, gained > 0 ? std::clamp(BetsIn(gained) / 5, 0.6, 2.5) : 0);
}

double SlotDisplay::BetsIn(int64_t coins) const {
  // A bet of 0 counts as 1, which keeps the division defined.
  return double(coins) / double(std::max<int64_t>(GetBet(*_machine), 1));
}

void SlotDisplay::Celebrate(int64_t gained) {
  const double bets = BetsIn(gained);
  // A slot with celebrations has greeted a big win already.
  const bool isBig = bets >= betsInBigWin && !dynamic_cast<SlotMachineDriver&>(*_machine).emotionsController;
  _sounds->PlayOneShot(*(isBig ? bigWin : smallWin));
  // A gain of half a bet springs 4 coins, one of 10 bets 60, and from 14 bets on it stays at 80.
  coins->Burst(std::clamp(int(bets * 6), 4, 80));
  if (isBig) coinRain->Burst(std::clamp(int(bets * 4), 20, 160));
  auto& place = winLabel->Owner();
  place.transform.SetScale(isBig ? 1.7f : 1.35f);
  engine::Tween::Scale(place, 1, isBig ? 1 : 0.5).SetEase(engine::Ease::OutBack);
}

// A series begins with a flourish, and ends with a celebration of all that it has won.
void SlotDisplay::SetFreeSpins(int freeSpinsLeft, const std::string&) {
  const int before = std::exchange(_freeSpinsLeft, freeSpinsLeft);
  freeSpinsPlace->SetActive(freeSpinsLeft > 0);
  freeSpins->SetText(std::to_string(freeSpinsLeft));
  // Also true when a running series is extended, as from 3 to 13.
  if (freeSpinsLeft > before) {
    _sounds->PlayOneShot(*freeSpinsWon);
    freeSpinsPlace->transform.SetScale(0.2f);
    engine::Tween::Scale(*freeSpinsPlace, 1, 0.6).SetEase(engine::Ease::OutBack);
  }
  // Celebrates _win as it stands, so the last spin's reward has to be added before the count
  // reaches 0. Setting 0 again does nothing, as before is 0 by then.
  if (before > 0 && freeSpinsLeft <= 0 && _win > 0) Celebrate(_win);
}

}  // namespace slot_machine
