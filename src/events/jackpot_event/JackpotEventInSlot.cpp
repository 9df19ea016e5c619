/*
 * Brings the event into a slot through three components. JackpotEventInSlot loads the event's
 * piece and, when the jackpots are gone, gives the player a fitting bet again.
 * JackpotEventBigHintController keeps the row of bells up to date and folds it around free spins,
 * while JackpotEventIconChanger swaps icons on the rolling reels. They share no state with each
 * other: each finds the slot machine in its scene and asks TheEvent() whether that slot has
 * jackpots.
 */
#include "JackpotEventInSlot.h"

#include "app/slot/Actions.h"
#include "engine/World.h"
#include "slot_machine/actions/IDuels.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "slot_machine/spinning/SlotReelRollAnimation.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"

namespace events::jackpot_event {

using namespace engine;
using slot_machine::SlotMachineDriver;
using slot_machine::SlotScreenEvents;

REGISTER(JackpotEventInSlot)
REGISTER(JackpotEventBigHintController)
REGISTER(JackpotEventIconChanger)
static const ui::PartOfPlace inSlot("Slot", "jackpot-event/slot");

void JackpotEventInSlot::OnStart() {
  Run(Load());
  Run(TakeBackBets());
}

// It may begin while the player is here.
Task<> JackpotEventInSlot::Load() {
  co_await Until([] { return TheEvent().Running(); });
  co_await ui::LoadPiece(&Owner(), piece);
}

// The bet may be one that only the event had, or that the player would pay for nothing but its jackpots.
Task<> JackpotEventInSlot::TakeBackBets() {
  const auto machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  if (!machine) co_return;
  // Without this wait the loop below would end at once in a slot that the event reaches later, and
  // last would be empty.
  co_await Until([=] { return TheEvent().HasJackpots(machine->Name()); });
  JackpotEvent::State last;
  // Keeps the newest state from while the jackpots were there. BetWhenOver needs its bets, and by
  // the end the event may have let go of it.
  for (; TheEvent().HasJackpots(machine->Name()); co_await NextFrame()) last = TheEvent().GetState();
  // During a quest the bet is left alone.
  if (machine->CurrentQuest()) co_return;
  // The change queues up with the machine's other actions, and the current bet is read only when
  // its turn comes.
  machine->Enqueue(std::make_shared<app::AnonymousAction>(IfAlive(
      &*machine, [machine, last] { machine->SetBet(last->BetWhenOver(machine->CurrentBetForLine())); })));
}

// --- The bells

void JackpotEventBigHintController::OnStart() {
  _machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  if (_machine && TheEvent().HasJackpots(_machine->Name()))
    Run(FollowMachine());
  else
    Owner().SetActive(false);
}

// Until a duel is over its scores hang there.
Task<> JackpotEventBigHintController::FollowMachine() {
  // The bet can't be judged before the machine has its configuration.
  co_await Until([this] {
    return _machine->HasConfiguration() && slot_machine::IDuels::Current().BetsOf(_machine->Name()).empty();
  });
  if (_machine->CurrentQuest()) co_return Owner().SetActive(false);
  const auto update = [this] { UpdateBells(); };
  // The bells change with the event's state, with each second's growth and with the bet, so all
  // three lead to the same update.
  _connections += TheEvent().OnChange.Connect(update);
  _connections += TheEvent().OnJackpotUpdate.Connect(update);
  _connections += _machine->OnBetChange.Connect(update);
  auto& screen = SlotScreenEvents::Current();
  // Remembers whether the bells were down. The |= keeps that when free spins start again while
  // they are already folded away.
  _connections += screen.FreeSpinsStarted.Connect([this](app::ISlotMachine&) {
    _openAfterFreeSpins |= mainHint->DesiredStateOpen();
    Fold(false);
  });
  // Opens the bells if they were down before, or if the player has opened them in the meantime.
  _connections += screen.FreeSpinsEnded.Connect([this](app::ISlotMachine&) {
    Fold(std::exchange(_openAfterFreeSpins, false) || mainHint->DesiredStateOpen());
  });
  // The player may come in amid free spins. With 3 left the bells start folded away and come down
  // afterwards.
  _openAfterFreeSpins = _machine->FreeSpinsLeft() > 0;
  Fold(!_openAfterFreeSpins);
  UpdateBells();
}

void JackpotEventBigHintController::UpdateBells() {
  if (!bells->ShowJackpotsOf(_machine->Name())) {
    // Nothing connects again after this, as FollowMachine starts only from OnStart: once gone, the
    // bells stay away for this visit.
    _connections.Clear();
    return Owner().SetActive(false);
  }
  const bool canWin = _machine->IsJackpotBet(_machine->CurrentBetForLine());
  for (const auto& view : bells->views) view->SetEnabled(canWin);
}

void JackpotEventBigHintController::Fold(bool down) {
  if (down)
    mainHint->Open();
  else
    mainHint->Close();
  openArrow->SetActive(!down);
  closeArrow->SetActive(down);
}

void JackpotEventBigHintController::SwitchHint() { Fold(!mainHint->DesiredStateOpen()); }

void JackpotEventBigHintController::Ring(Tier tier) {
  if (const auto view = bells->Find(tier)) view->Ring();
}

// --- The icon

// A theme may change icons, too: the event's comes behind that.
void JackpotEventIconChanger::OnStart() {
  _machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  if (!_machine || !TheEvent().HasJackpots(_machine->Name())) return;
  for (const auto& reels : _machine->reelsConfiguration)
    for (const auto& roll :
         reels->Owner().FindAll<slot_machine::SlotReelRollAnimation>(SceneObject::Among::All)) {
      // Each animation gets an aggregator of its own, since the handler it had before may differ
      // from the others'.
      auto& all = Owner().Add<slot_machine::ReelItemSubstitutionAggregator>();
      if (roll->reelItemSubstitution) all.handlers.push_back(roll->reelItemSubstitution);
      all.handlers.emplace_back(this);
      roll->reelItemSubstitution = &all;
    }
}

int JackpotEventIconChanger::TryFindSubstituteForItem(int itemId) {
  // The two icons trade places: with the defaults, 300 turns into 8 whatever the bet, and 8 into
  // 300 only while the conditions below hold. They are checked at each call, so a new bet or the
  // event's end counts at once.
  if (itemId == jackpotIconId) return iconToChange;
  const bool canWin = itemId == iconToChange && !_machine->CurrentQuest() && !_machine->IsFreeSpin() &&
                      TheEvent().HasJackpots(_machine->Name()) &&
                      _machine->IsJackpotBet(_machine->CurrentBetForLine());
  return canWin ? jackpotIconId : itemId;
}

}  // namespace events::jackpot_event
