/*
 * Decides when a slot offers the betting game, and shows the button for it. TryParse notes the win
 * of a spin, and OnSpinEnd or AddBonus makes the offer once spin and bonus together are large
 * enough. The offer is an action for the machine's queue, which shows the button and in automatic
 * play holds the machine until the player has had time for it. The button loads on its own, so the
 * offer is kept as a flag that either side can act on, and the next spin or the end of the event
 * clears it.
 */
#include "DoNSlotOffer.h"

#include <algorithm>

#include "DoNWindow.h"
#include "app/slot/Actions.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "app/slot/SlotMachineExtension.h"
#include "engine/Answer.h"
#include "slot_machine/bonus/IDoNBonusChooserParser.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"

namespace events::double_or_nothing {

using namespace engine;
using slot_machine::SlotMachineDriver;

REGISTER(DoNOpenWindowButton)
REGISTER(DoNSpinParser)
static const ui::PartOfPlace inSlot("Slot", "double-or-nothing/slot");

// --- The button

Task<> DoNOpenWindowButton::PlayInWindow() {
  // The flag stays set until the window has closed, so further presses do nothing. ShowButton
  // reads it to know when the machine may go on.
  if (std::exchange(_isWindowOpen, true)) co_return;
  HideButton();
  const Answer<> isClosed;
  DoNWindow::Open(isClosed.Success());
  co_await isClosed;
  _isWindowOpen = false;
}

// --- The offer

namespace {

// What the bonus games of all themes know of it.
class DoNBonusChooserParser : public slot_machine::IDoNBonusChooserParser {
 public:
  explicit DoNBonusChooserParser(Ref<DoNSpinParser> offer) : _offer(std::move(offer)) {}
  void OnChoose(int64_t reward) override {
    // The parser may outlive the slot that made it, and the reference is empty then.
    if (_offer) _offer->AddBonus(reward);
  }

 private:
  const Ref<DoNSpinParser> _offer;  // none after its slot
};

}  // namespace

void DoNSpinParser::OnCreate() { SlotMachineDriver::Join(*this); }

void DoNSpinParser::OnStart() {
  slot_machine::IDoNBonusChooserParser::SetCurrent(std::make_shared<DoNBonusChooserParser>(this));
  // Takes the offer back when the event ends in the middle of a spin. A change while it runs needs
  // nothing here.
  _change = TheEvent().OnChange.Connect([this] {
    if (!TheEvent().Running()) Hide();
  });
  // If the event starts later, ShowButton begins the loading when the first offer is due.
  if (TheEvent().Running()) _loading = Run(Load());
}

Task<> DoNSpinParser::Load() {
  const auto loaded = co_await ui::LoadPiece(&Owner(), button);
  if (loaded && !_button) _button = loaded->Get<DoNOpenWindowButton>();
  // The offer may have been made while the button was still loading. It is shown now, unless a new
  // spin has withdrawn it.
  if (_button && _isOffered) _button->ShowButton();
}

void DoNSpinParser::Hide() {
  _isOffered = false;
  if (_button) _button->HideButton();
}

bool DoNSpinParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // Both sums belong to one spin. Without the reset, an old bonus would count towards the next
  // win.
  _spinWin = _bonus = 0;
  app::NotificationsActionsAbstractParser::ForEachNotifWithType(
      *info.parameters, "eventDoubleSpinReward",
      [this](const framework::JsonObject& news) { _spinWin = news.GetInt64("reward"); });
  // Just takes notes and adds no action; the offer has to wait for the end of the spin.
  return false;
}

bool DoNSpinParser::OnSpinStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  Hide();
  return false;
}

bool DoNSpinParser::OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  // Free spins must not be interrupted, so an offer waits for the last of them.
  if (info.parameters->FreeSpinsLeft() > 0) return false;
  const auto offer = MakeOffer(*info.machine);
  if (offer) context.AppendAction(offer);
  return offer != nullptr;
}

// A bonus game reports its win outside the spin's own steps, so there is no context to append to.
// The offer goes straight into the machine's queue, if the scene has a machine.
void DoNSpinParser::AddBonus(int64_t reward) {
  _bonus += reward;
  const auto machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  if (const auto offer = machine ? MakeOffer(*machine) : nullptr) machine->Enqueue(offer);
}

std::shared_ptr<app::IAction> DoNSpinParser::MakeOffer(const app::ISlotMachine& machine) {
  constexpr int betsInBigWin = 5;
  const int64_t bet = app::SlotMachineExtension::GetBet(machine);
  // With a bet of 100 the limit is 500. A spin win of 300 gives no offer, but a bonus of 250 after
  // it makes 550 and does. The flag allows one offer until Hide clears it, though both paths may
  // ask.
  if (_isOffered || !TheEvent().Running() || std::ranges::count(slotExclude, machine.Name()) ||
      _spinWin + _bonus < betsInBigWin * bet)
    return nullptr;
  _isOffered = true;
  // Noted when the offer is made. While free spins are left the machine isn't held, even in
  // automatic play.
  const bool isInAutoSpin = machine.IsAutoSpin() && machine.FreeSpinsLeft() <= 0;
  return std::make_shared<app::CoroutineAction>([=, this] { return ShowButton(isInAutoSpin); }, this);
}

// The machine spins on once the player has left the window. It doesn't wait for a button that isn't there yet:
// that comes as soon as it is.
Task<> DoNSpinParser::ShowButton(bool isInAutoSpin) {
  // Starts the loading if it never began, or tries again if it ended without a button.
  if (!_button && !_loading.IsRunning()) _loading = Run(Load());
  // The action may run after the offer has been withdrawn, and must not bring the button back
  // then.
  if (!_button || !_isOffered) co_return;
  _button->ShowButton();
  if (!isInAutoSpin) co_return;
  // The player has this long to press. If the window is open by then, the wait below lasts until
  // it closes; it also ends when the button is gone, so the machine can't hang on it.
  co_await Seconds(waitTime);
  co_await Until([this] { return !_button || !_button->IsWindowOpen(); });
}

}  // namespace events::double_or_nothing
