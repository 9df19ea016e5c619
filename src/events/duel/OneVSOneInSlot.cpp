/*
 * Leads a duel through a slot's scene, from the fee board through the search and the battle to the
 * result. OneVSOneSlotController keeps the order: FollowDuels waits for a wish or a running duel,
 * Challenge tries to get a new one started, and Fight shows it, whether new or resumed. The boards
 * hold no duel of their own but read it from the event's presenter. OnUpdate runs beside these
 * tasks and reads the flags that they set, _wantsDuel and _isIdle.
 */
#include "OneVSOneInSlot.h"

#include <algorithm>

#include "app/player/UserServices.h"
#include "app/slot/Actions.h"
#include "app/slot/HeldMachine.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "lobby/tutorial/Tutor.h"
#include "slot_machine/actions/IDuels.h"
#include "slot_machine/actions/IJackpotEvent.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/MessageBox.h"

namespace events::duel {

using namespace engine;
using app::ServiceProvider::userServices;
using framework::Locale;
using slot_machine::SlotMachineDriver;

REGISTER(OneVSOneChooseFeeWindow)
REGISTER(OneVsOneBattleWindow)
REGISTER(OneVSOneInSlotBtn)
REGISTER(OneVSOneViews)
REGISTER(OneVSOneSlotController)
static const ui::PartOfPlace inSlot("Slot", "duel/slot");

// --- The fee

Task<bool> OneVSOneChooseFeeWindow::Choose(int lines) {
  // An answer left from the last time would end the wait below at once.
  _answer.reset();
  _lines = lines;
  FillFees();
  Update();
  Owner().SetActive(true);
  // The wait also ends when the event is no longer offered. There is no answer then, and that
  // counts as a no.
  co_await Until([this] { return _answer || !TheEvent().IsOffered(); });
  Owner().SetActive(false);
  co_return _answer.value_or(false);
}

void OneVSOneChooseFeeWindow::FillFees() {
  for (const auto& label : _labels) label->Destroy();
  _labels.clear();
  for (const int64_t fee : TheEvent().Now().entryFees) {
    SceneObject& label = feeLabel->Clone(*fees);
    // Fee n stands at n * cellWidth within the strip: with a width of 3, the third label is at 6.
    // PlaceOfFees moves the whole strip to -6 for that fee, which brings its label to the middle.
    label.transform.SetPosition({cellWidth * float(_labels.size()), 0, 0});
    label.SetActive(true);
    ITextView::On(label)->SetText(ui::ShortNumber(fee));
    _labels.push_back(&label);
  }
  const Vector3 place = fees->transform.Position();
  fees->transform.SetPosition({PlaceOfFees(), place.y, place.z});
}

float OneVSOneChooseFeeWindow::PlaceOfFees() const {
  // A negative index counts as 0 here, so the strip stays at its first fee.
  return -cellWidth * float(std::max(TheEvent().CurrentFeeIndex(), 0));
}

void OneVSOneChooseFeeWindow::Change(int step) {
  TheEvent().ChooseFee(TheEvent().CurrentFeeIndex() + step);
  Tween::MoveX(*fees, PlaceOfFees(), moveFeesDuration).SetEase(Ease::OutBack);
  Update();
}

void OneVSOneChooseFeeWindow::Update() {
  const int index = TheEvent().CurrentFeeIndex();
  // One arrow goes at either end, which keeps Change from stepping out of the list: with four
  // fees, the left one is hidden at index 0 and the right one at index 3.
  leftButton->SetActive(index > 0);
  rightButton->SetActive(index + 1 < std::ssize(_labels));
  winCoinsLabel->SetText(ui::Number(TheEvent().WillWinCoins()));
  const int64_t bet = TheEvent().TotalBetOfNext(userServices->Money(), _lines);
  betLabel->SetText(bet > 0 ? ui::TextWith("one_bet", {{"bet", ui::Number(bet)}}) : "");
}

// Who has paid must be able to spin.
void OneVSOneChooseFeeWindow::StartMatching() {
  const int64_t money = userServices->Money(), bet = TheEvent().TotalBetOfNext(money, _lines);
  // What is left after the fee must cover the next bet, and at least one coin for each line. With
  // 1000 coins, a fee of 800 and a next bet of 250, only 200 remain, so the board stays open and a
  // message tells why.
  if (money - TheEvent().CurrentFee() >= std::max<int64_t>(bet, _lines)) {
    _answer = true;
    return;
  }
  ui::MessageBox::Tell(Locale::GetText("one_no_coins_title"), Locale::GetText("one_no_coins_message"));
}

// --- The battle

void OneVsOneBattleWindow::Open(std::string slotName) {
  _slotName = std::move(slotName);
  // There must be a duel in this slot: the pointer isn't checked here. Fight has looked at the
  // duel just before it calls.
  const OneVSOneTourney& duel = *TheEvent().ActiveIn(_slotName);
  const int64_t both = duel.user.score + duel.opponent.score;
  // Scores of 300 for the user and 100 for the opponent give 100 / 400 = 0.25. Before anybody has
  // scored, the pucks stand level at 0.5, which also avoids a division by zero.
  _targetShare = both > 0 ? float(duel.opponent.score) / float(both) : 0.5f;
  MovePucks(_targetShare);
  rewardLabel->SetText(ui::Number(duel.reward));
  Owner().SetActive(true);
  UpdateProgress();
}

void OneVsOneBattleWindow::UpdateProgress() {
  const OneVSOneTourney* const duel = TheEvent().ActiveIn(_slotName);
  // Calls may come while the board is closed or after the duel has gone; there is nothing to draw
  // then.
  if (!duel || !IsActiveAndEnabled()) return;
  timer->StartTimer(duel->endIn);
  timer->Owner().SetActive(true);
  const int64_t user = duel->user.score, opponent = duel->opponent.score;
  userView->Show(duel->user, user > opponent);
  oponentView->Show(duel->opponent, opponent > user);
  const float share = user == opponent ? 0.5f : float(opponent) / (float(user) + float(opponent));
  // The share is compared with the target, not with where the pucks are, so an update with
  // unchanged scores neither restarts a running move nor plays the hit again.
  if (std::exchange(_targetShare, share) == share) return;
  ui::AudioPlayer::PlayOneShot(hitSound);
  _move.Kill();
  // The move starts from the share shown now, so a move that was cut short goes on without a jump.
  _move = Tween::Run(*this, progressChangeTime,
                     [this, from = _share, share](float part) { MovePucks(from + (share - from) * part); });
  // Who falls behind feels it.
  const bool wasAhead = _share < 0.5f, isAhead = share < 0.5f;
  // An even share counts as not being ahead. Going from 0.5 to 0.4 shakes the opponent's tower,
  // and going from 0.4 back to 0.5 shakes the user's.
  if (wasAhead == isAhead) return;
  const auto& tower = isAhead ? oponentTower : userTower;
  Tween::Run(*tower, 0.6,
             [tower](float part) { tower->transform.SetAngle(8 * (1 - part) * std::sin(part * 30)); });
}

void OneVsOneBattleWindow::MovePucks(float oponentShare) {
  _share = oponentShare;
  const auto move = [this](SceneObject& tower, float share) {
    SceneObject& puck = *tower.FindChild("Puck");
    const Vector3 place = puck.transform.Position();
    puck.transform.SetPosition({place.x, lowest + (highest - lowest) * share, place.z});
  };
  // The two shares add up to 1, so one puck rises as the other sinks. With a range from -0.5 to
  // 0.5, an opponent's share of 0.25 puts the user's puck at 0.25 and the opponent's at -0.25.
  move(*userTower, 1 - oponentShare);
  move(*oponentTower, oponentShare);
}

Task<> OneVsOneBattleWindow::PlayStart() {
  ui::AudioPlayer::PlayOneShot(startSound);
  start->SetActive(true);
  co_await Seconds(startTime);
  start->SetActive(false);
}

Task<> OneVsOneBattleWindow::PlayEnd() {
  UpdateProgress();
  // The last hit is played out first, or two tweens would move the same pucks.
  co_await _move;
  // A draw has no winner, so no puck goes to the top and no bell rings.
  if (_targetShare == 0.5f) co_return;
  const bool isWon = _targetShare < 0.5f;
  co_await Tween::Run(*this, 0.35, [this, from = _share, to = isWon ? 0.f : 1.f](float part) {
    MovePucks(from + (to - from) * part);
  }).SetEase(Ease::InQuad);
  ui::AudioPlayer::PlayOneShot(bellSound);
  const Ref<SceneObject> bell = (isWon ? userTower : oponentTower)->FindChild("Bell");
  co_await Tween::Run(
      *bell, 0.8, [bell](float part) { bell->transform.SetAngle(25 * (1 - part) * std::sin(part * 40)); });
}

void OneVsOneBattleWindow::Close() { Owner().SetActive(false); }

// --- The slot

void OneVSOneInSlotBtn::Update(const OneVSOneConfig& now) {
  if (timer) timer->StartTimer(now.offeredFor);
}

void OneVSOneInSlotBtn::OpenTournament() {
  if (const auto slot = Owner().Scene()->Find<OneVSOneSlotController>()) slot->OpenTourney();
}

void OneVSOneSlotController::OnStart() {
  _machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  _hadItsTurn = TheEvent().WantsToOpen();  // where another event's window came instead, one is enough
  TheEvent().SetButtonFits(false);
  TheEvent().Settle(0);
  // Without a machine no task is started, and OnUpdate returns at once as well.
  if (!_machine) return;
  SlotMachineDriver::Join(*this);
  _change = TheEvent().OnChange.Connect([this] { ShowScores(); });
  Run(FollowDuels());
}

// No board stays open for a duel that can't begin any more, unless its fee may be on the way.
void OneVSOneSlotController::OnUpdate() {
  if (!_machine) return;
  const bool canBegin = CanBegin();
  slot_machine::IDuels::Current().isBeingChosen = canBegin && _wantsDuel;
  // _isIdle is true only while FollowDuels waits for a wish or a duel, so the button doesn't fit
  // before the views are loaded, nor during a challenge or a fight.
  TheEvent().SetButtonFits(canBegin && _isIdle && !_wantsDuel && _machine->FreeSpinsLeft() < 1);
  if (canBegin || !_views || TheEvent().IsBusy()) return;
  _views->chooseFeeWindow->Cancel();
  _views->matchWindow->Cancel();
}

// Where the bells of the jackpots hang, there is no room for a duel's scores, and bets are those of the
// bells.
bool OneVSOneSlotController::CanBegin() const {
  return !Duel() && TheEvent().IsOfferedIn(_machine->Name()) &&
         slot_machine::IJackpotEvent::Current().JackpotsOf(_machine->Name()).empty();
}

bool OneVSOneSlotController::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // A respin belongs to the spin before it and leaves the flag as it is.
  if (!info.parameters->IsReSpin()) _isSpinSeen = false;
  return false;
}

bool OneVSOneSlotController::OnSpinEnd(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  // The flag is raised by an appended action rather than here, so that what was queued before it
  // can be shown first. IfAlive covers the case that the controller is gone by then.
  context.AppendAction(std::make_shared<app::AnonymousAction>(IfAlive(this, [this] { _isSpinSeen = true; })));
  return true;
}

// They mustn't tell what the reels or a bonus game are going to win. The last ones are left to PlayEnd.
void OneVSOneSlotController::ShowScores() const {
  if (_views && Duel() && !Duel()->IsOver() && (_isSpinSeen || _machine->IsReady()))
    _views->battleWindow->UpdateProgress();
}

// There are none in VIP slots, nor while a slot is played for a quest.
Task<> OneVSOneSlotController::FollowDuels() {
  co_await Until([] { return TheEvent().Running(); });
  if (!userServices->Slots()) userServices->UpdateUserSlots();  // who hasn't been in the lobby yet
  co_await Until([this] { return _machine->HasConfiguration() && userServices->Slots(); });
  const auto* const slot = userServices->Slots()->GetSlotInfo(_machine->Name());
  if (!slot || slot->vipSlot || _machine->CurrentQuest()) co_return;
  Run(Announce());
  for (;;) {
    co_await Until([] { return TheEvent().Running(); });
    if (!_views) {
      const auto views = co_await ui::LoadPiece(&Owner(), piece);
      // A failed load is tried again after ten seconds, since no duel can be shown without the
      // views.
      if (!views) {
        co_await Seconds(10);
        continue;
      }
      _views = views->Get<OneVSOneViews>();
    }
    _isIdle = true;
    co_await Until([this] { return _wantsDuel || Duel(); });
    _isIdle = false;
    // Taken before Challenge, as afterwards a new duel and a resumed one look alike. Fight needs
    // the difference for the opening and for the player's own bet.
    const bool isNew = !Duel();
    if (isNew) co_await Run(Challenge());
    // The wish is cleared after Challenge, or a refused fee would bring the board up again at
    // once. It must be cleared before Fight, because a rematch sets it there and the next round of
    // the loop has to find it.
    _wantsDuel = false;
    if (Duel()) co_await Run(Fight(isNew));
  }
}

// The player has put the phone aside, or thinks: whoever spins on isn't disturbed.
Task<> OneVSOneSlotController::Announce() {
  constexpr double rest = 2;
  double restsSince = GetWorld().Now().game;
  co_await Until([&] {
    const double now = GetWorld().Now().game;
    const bool canShow = !_hadItsTurn && TheEvent().WantsToOpen() && !_machine->IsAutoSpin() && CanStop() &&
                         lobby::Tutor::IsQuiet() && TheEvent().CanOpenAtOnce();
    // Each check that fails starts the rest anew, so the two seconds must pass without a break.
    if (!canShow) restsSince = now;
    return now >= restsSince + rest;
  });
  if (TheEvent().TakeItsTurnToOpen()) TheEvent().OpenWindow("Slot");
}

// No board covers reels that turn. The spin may have won free ones, which come first.
Task<> OneVSOneSlotController::Challenge() {
  // With auto spin on, the next spin could start before the wait below sees the reels at rest.
  _machine->SetAutoSpin(false);
  co_await Until([this] { return _machine->IsReady(); });
  if (!CanBegin() || !CanStop()) co_return;
  if (!co_await _views->chooseFeeWindow->Choose(_machine->PayLinesCount())) co_return;
  // The machine is held only once the fee is chosen, and until the search has ended.
  const app::HeldMachine held(_machine);
  co_await _views->matchWindow->Search(_machine->Name());
}

Task<> OneVSOneSlotController::Fight(bool isNew) {
  const auto battle = _views->battleWindow;
  // Who comes back to a duel has its bets already; the server knows their own.
  const int ownBet = isNew ? _machine->CurrentBetForLine() : _machine->Configuration()->lastBet;
  if (!Duel()->IsOver()) {
    // The duel is played with its own stake, worked out from the player's money and the lines.
    // ownBet was read before this so that it can be set again at the end.
    _machine->SetBet(OneVsOnePresenter::StakeOf(userServices->Money(), _machine->PayLinesCount()));
    battle->Open(_machine->Name());
    if (isNew) {
      const app::HeldMachine held(_machine);
      // The opening of a new duel is waited for with the machine held. For a resumed one it plays
      // beside the reels, and the player can go on.
      co_await battle->PlayStart();
    } else {
      Run(battle->PlayStart());
    }
    // This task loops without an end, so it has to be stopped once the duel is over or gone.
    _scores = Run(AskForScores());
    co_await Until([this] { return !Duel() || Duel()->IsOver(); });
    _scores.Stop();
  }
  _machine->SetAutoSpin(false);
  co_await Until([this] { return CanStop(); });
  // The duel may have gone during the wait. The board may also never have been opened, when the
  // duel was already over as the player came back.
  if (Duel() && battle->Owner().IsActive()) {
    const app::HeldMachine held(_machine);
    co_await battle->PlayEnd();
  }
  battle->Close();
  if (Duel()) co_await ShowResult();
  _machine->SetBet(ownBet);
}

// While the reels turn, an answer would tell what they are going to win.
Task<> OneVSOneSlotController::AskForScores() {
  for (;;) {
    // At least one second passes between two requests, even if the configured frequency is 0 or
    // the event isn't running.
    co_await Seconds(std::max(1., double(TheEvent().Running() ? TheEvent().Now().requestFrequency : 0)));
    co_await Until([this] { return _machine->IsReady(); });
    TheEvent().RequestConfig();
  }
}

// A result that couldn't be taken is shown again at the next visit.
Task<> OneVSOneSlotController::ShowResult() {
  // The callback only sets the wish; FollowDuels takes it up after Fight has returned.
  const auto rematch = IfAlive(this, [this] { _wantsDuel = true; });
  // A copy, because the presenter's duel may change or go while the window is open, and its id is
  // still needed for Settle.
  const OneVSOneTourney duel = *Duel();
  co_await OneVsOneResultWindow::ShowAsync({duel, false, rematch});
  TheEvent().Settle(duel.id);
}

}  // namespace events::duel
