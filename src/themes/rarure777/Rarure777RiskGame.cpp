/*
 * Lets the player stake a win on the colour of a card. The parser queues an offer, which activates
 * the game; a button sends the guess through Ask, and the answer turns the card and queues
 * ShowResult on the machine to settle the displayed win. The state guards this path: WaitingChoice
 * lets one guess through, WaitingResult means that its answer is still wanted, and None, set by
 * Deactivate, keeps a late answer off the screen. Whether the guess is right comes from the
 * server.
 */
#include "Rarure777RiskGame.h"

#include "app/player/UserServices.h"
#include "app/slot/Actions.h"
#include "app/slot/ISlotXQuest.h"
#include "engine/Answer.h"
#include "framework/log/Log.h"
#include "framework/values/IntegerUnboxing.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::rarure777 {

REGISTER(Rarure777RiskGame)
REGISTER(Rarure777RiskGameSpinParser)

void Rarure777RiskGame::Activate(engine::Ref<slot_machine::SlotMachineDriver> machine,
                                 Parameters parameters) {
  _machine = std::move(machine);
  _parameters = std::move(parameters);
  animator->SetTrigger("appear");
  _state = State::WaitingChoice;
}

void Rarure777RiskGame::Deactivate() {
  // Spin starts call this even if no card was offered; without the check the animator would then
  // get "disappear" for a card that never appeared.
  if (_state == State::None) return;
  animator->SetTrigger("disappear");
  loading->SetActive(false);
  _state = State::None;
}

void Rarure777RiskGame::Choose(int colour) {
  // 0 is red, 1 is black. The state moves on before the request is made, so a second tap on either
  // button ends here and an offer sends one guess.
  if (_state != State::WaitingChoice) return;
  _state = State::WaitingResult;
  loading->SetActive(true);
  Run(Ask(colour));
}

// A guess that fails may have counted all the same: the slot's rules, loaded anew, tell whether it is still
// open. Nor does anybody see the answer to one that came too late.
engine::Task<> Rarure777RiskGame::Ask(int colour) {
  const engine::Answer<framework::JsonObject> answer;
  _parameters->MakeChoice("risk", colour, answer.Success(), answer.Failure());
  const auto reply = co_await answer;
  const auto extra = reply ? reply->GetObject("extra") : nullptr;
  // Has to be read after the wait, since a new spin may have called Deactivate meanwhile.
  const bool isShown = _state == State::WaitingResult;
  if (!extra) {
    framework::Log::Error("Error in risk game: {0}", answer.Error());
    // Closes before the reload, so that an offer which is still open can start afresh through
    // Activate.
    if (isShown) Deactivate();
    co_return slot_machine::ChooserUtils::LoadAnew(*_machine, answer.Error());
  }
  if (!isShown) {
    // The guess counted though nobody sees it, so the user data are fetched here; otherwise
    // ShowResult does that at its end.
    app::ServiceProvider::userServices->RefreshUserData();
    co_return;
  }
  loading->SetActive(false);
  _state = State::Finished;
  const bool isWon = extra.GetBoolean("win");
  // The reply says only whether the guess was right, so the colour follows from it: red (0) and
  // lost gives 1 - 0 = 1, the black card.
  ShowCard(isWon ? colour : 1 - colour);
  const int64_t reward = isWon ? extra.GetInt64("reward") : 0;
  _machine->Enqueue(
      std::make_shared<app::CoroutineAction>([this, reward] { return ShowResult(reward); }, this));
  slot_machine::ChooserUtils::ProcessQuest(_machine, *reply, _parameters);
}

void Rarure777RiskGame::ShowCard(int colour) const {
  ui::AudioPlayer::PlayOneShot(openCardSound);
  redCard->SetActive(colour == 0);
  blackCard->SetActive(colour == 1);
  animator->SetTrigger("card_appear");
}

// A reward of 0 means a lost guess. A reward is added to the win on display, so 50 with a reward
// of 50 shows 100, while a loss clears it. With the default lengths this takes two seconds.
engine::Task<> Rarure777RiskGame::ShowResult(int64_t reward) {
  ui::AudioPlayer::PlayOneShot(reward > 0 ? winSound : loseSound);
  if (reward > 0) caseAnimator->SetTrigger("win");
  co_await engine::Seconds(cardOpenAnimationLength);
  if (reward > 0) x2Animation->PlayWinRiskAnimation();
  co_await engine::Seconds(cardCloseAnimationLength);
  if (reward > 0) {
    caseAnimator->SetTrigger("stop");
    _machine->GetUI().AddSpinWin(reward);
  } else {
    _machine->GetUI().ResetWin();
  }
  app::ServiceProvider::userServices->RefreshUserData();
}

bool Rarure777RiskGameSpinParser::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // A respin leaves the offer open.
  if (!info.parameters->IsReSpin()) riskGame->Deactivate();
  return false;
}

void Rarure777RiskGameSpinParser::Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
                                         std::shared_ptr<const app::SlotState> slotState) {
  constexpr auto field = "risk";
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return;
  if (const auto quest = info.machine->CurrentQuest(); quest && quest->IsFinished()) return;
  const engine::Ref<slot_machine::SlotMachineDriver> machine =
      dynamic_cast<slot_machine::SlotMachineDriver*>(info.machine.Get());
  const int64_t stake = framework::IntegerUnboxing::TryToInt64(info.spin->extra[field]).value_or(0);
  // Runs later from the queue, so it captures copies, and it asks for autoplay only then, as the
  // player may have switched it meanwhile.
  const auto offer = [=, game = riskGame, parameters = info.parameters, isBack = slotState != nullptr] {
    if (machine->IsAutoSpin()) return;  // there would be no time
    game->Activate(machine, parameters);
    // Right after a spin the win is on display already, and adding the stake would count it twice.
    if (!isBack) return;
    machine->ResetWin();  // the display of who comes back to the slot knows of no win
    machine->GetUI().AddSpinWin(stake);
  };
  context.AppendAction(std::make_shared<app::AnonymousAction>(offer));
}

}  // namespace themes::rarure777
