/*
 * Shows a slot machine's numbers and buttons and passes button presses on to the machine. Init
 * ties the display to the machine and the user services, whose events then push changes of money
 * and bet. OnUpdate polls the machine's state instead, and redraws the spin button only when it
 * differs from the one shown. Money and win both go through ShowCount, which either jumps or runs
 * to the new number. Init has to come before SetWin with a win, ShowBet or CallStop, as these use
 * the machine without asking whether it is set.
 */
#include "SlotDisplay.h"

#include <algorithm>
#include <cmath>

#include "SlotMachineDriverBase.h"
#include "app/SlotMachineExtension.h"
#include "app/UserServices.h"
#include "framework/StringUtils.h"

namespace slot_machine {

REGISTER(SlotDisplay)

using app::SlotMachineState;
using app::SlotMachineExtension::GetBet;
using framework::StringUtils::FormatNumber;

void SlotDisplay::Init(Machine machine) {
  _machine = std::move(machine);
  _sounds = &Owner().Add<engine::AudioSource>();
  const auto show = [this](const app::SlotUserProfile& user) { ShowMoney(user.money); };
  const auto& user = app::ServiceProvider::userServices;
  _connections += user->OnUserDataChanged.Connect(show);
  _connections += user->OnUserChanged.Connect(show);
  _connections += _machine->OnBetChange.Connect([this] { ShowBet(); });
  // With the present amount already counted as shown, the next call sees no rise, and the balance
  // appears at once instead of running up from 0.
  _moneyCount.shown = Money();
  ShowMoney(Money());
  ShowBet();
  SetWin(0);
}

// --- Buttons

void SlotDisplay::Spin() {
  if (!_machine) return;
  const auto state = _machine->State();
  if (state == SlotMachineState::Ready)
    Owner().Get<SlotMachineUIController>()->GetInterface().TryStartSpin(false);
  else if (state != SlotMachineState::Unstopable)
    CallStop();
}

void SlotDisplay::CallStop() { dynamic_cast<SlotMachineDriverBase&>(*_machine).Stop(); }

void SlotDisplay::ToggleAutoSpin() {
  if (!_machine) return;
  if (_machine->IsAutoSpin())
    CallStop();
  else
    Owner().Get<SlotMachineUIController>()->GetInterface().TryStartSpin(true);
}

void SlotDisplay::IncreaseBet() { ChangeBet(&app::ISlotMachine::IncreaseBet); }
void SlotDisplay::DecreaseBet() { ChangeBet(&app::ISlotMachine::DecreaseBet); }
void SlotDisplay::SetMaxBet() { ChangeBet(&app::ISlotMachine::SetMaxBet); }

// The member pointer lets the three bet buttons share one check: without a machine, or while it is
// not ready, a press does nothing.
void SlotDisplay::ChangeBet(void (app::ISlotMachine::*change)()) {
  if (CanChangeBet()) ((*_machine).*change)();
}

void SlotDisplay::EnableUI(bool enable) {
  for (const auto& button : betButtons) {
    button->SetEnabled(enable);
    if (const auto picture = button->Owner().Get<engine::SpriteRenderer>())
      picture->grey = enable ? 0 : 0.85f;
  }
}

void SlotDisplay::OnUpdate() {
  if (!_machine) return;
  const auto state = _machine->State();
  // _state is empty at first, so the first update with a machine draws the buttons whatever the
  // state is.
  if (_state != state) ShowState(state);
}

void SlotDisplay::ShowState(SlotMachineState state) {
  _state = state;
  const bool canStop = state == SlotMachineState::Stopable || state == SlotMachineState::StopableAutoSpin;
  spinLabel->SetText(canStop ? "STOP" : "SPIN");
  spinButton->sprite = canStop ? stopPicture : spinPicture;
  spinButton->grey = state == SlotMachineState::Unstopable ? 0.6f : 0;
  autoLabel->color = _machine->IsAutoSpin() ? engine::Color{1, 0.9f, 0.3f} : engine::Color{};
}

// --- Numbers

void SlotDisplay::ShowCount(Count& count, const engine::Ref<engine::TextMesh>& label, int64_t value,
                            double seconds) {
  // An earlier run must end first, or two tweens would write different numbers to the same label.
  count.running.Kill();
  const auto set = [&count, label](int64_t now) {
    count.shown = now;
    label->SetText(FormatNumber(now));
  };
  if (seconds <= 0) return set(value);
  // The run starts from the number on screen, so a run that is cut short goes on without a jump.
  count.running = engine::Tween::Value<int64_t>(
      *this, [&count] { return count.shown; }, set, value, seconds);
}

void SlotDisplay::ShowBet() {
  // Until there is a configuration the label keeps its text; SetupSlotMachine calls this again.
  if (_machine->HasConfiguration()) bet->SetText(FormatNumber(GetBet(*_machine)));
}

int64_t SlotDisplay::Money() const { return app::ServiceProvider::userServices->Money(); }

// What is taken is gone at once.
void SlotDisplay::ShowMoney(int64_t money) {
  // From 500 to 800 the number runs for 0.8 seconds; from 800 to 500 it jumps.
  ShowCount(_moneyCount, balance, money, money > _moneyCount.shown ? 0.8 : 0);
}

void SlotDisplay::SetWin(int64_t win) {
  // The exchange stores the new win and yields the old one: 50 followed by 120 gains 70, while a
  // reset to 0 gives a negative gain, so nothing is celebrated.
  const int64_t gained = win - std::exchange(_win, win);
  winLabel->Owner().SetActive(win > 0);
  if (gained > 0) Celebrate(gained);
  ShowCount(_winCount, winLabel, win, gained > 0 ? 1 : 0);
}

void SlotDisplay::Celebrate(int64_t gained) {
  // A bet below 1 counts as 1, which avoids a division by zero. A gain of 300 at a bet of 50 is 6
  // bets: the big sound and 36 coins. Half a bet still gives 4 coins, and 14 bets stop at 80.
  const double bets = double(gained) / double(std::max<int64_t>(GetBet(*_machine), 1));
  constexpr double betsInBigWin = 5;
  const auto& sound = bets >= betsInBigWin ? bigWin : smallWin;
  if (sound) _sounds->PlayOneShot(*sound);
  if (coins) coins->Burst(std::clamp(int(bets * 6), 4, 80));
  auto& place = winLabel->Owner();
  place.transform.SetScale(1.35f);
  engine::Tween::Scale(place, 1, 0.5).SetEase(engine::Ease::OutBack);
}

void SlotDisplay::SetFreeSpins(int freeSpinsLeft, const std::string&) {
  freeSpinsPlace->SetActive(freeSpinsLeft > 0);
  freeSpins->SetText(std::to_string(freeSpinsLeft));
}

}  // namespace slot_machine
