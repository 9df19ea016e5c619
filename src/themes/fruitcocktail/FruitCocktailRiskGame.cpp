/*
 * Lets the player stake a win on cards, with the server deciding each deal. The parser keeps the
 * machine, the parameters and the stake of a spin whose reply allows it, and the button queues
 * Play on that machine. Play asks for the first deal, then PlayDeals takes turns between the
 * player's choice and the server's answer. The buttons only leave a choice, for which the
 * coroutine waits.
 */
#include "FruitCocktailRiskGame.h"

#include <map>

#include "app/player/UserServices.h"
#include "app/slot/Actions.h"
#include "app/slot/ISlotXQuest.h"
#include "engine/Finally.h"
#include "framework/log/Log.h"
#include "slot_machine/bonus/ChooserUtils.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/TextRunnerExtension.h"

namespace themes::fruitcocktail {

REGISTER(RiskGameWindowCard)
REGISTER(FruitCocktailRiskGame)
REGISTER(FruitCocktailRiskGameSpinParser)

using ui::AudioPlayer;

// --- A card

void RiskGameWindowCard::Close() {
  // The sound is for a card that really was open; closing a closed one is silent.
  if (std::exchange(_isOpen, false)) AudioPlayer::PlayOneShot(cardFlipSound);
  animator->SetTrigger("Close");
}

void RiskGameWindowCard::Open(const std::string& card, const std::string& trigger) {
  static const std::string letters = "DHCS";
  const bool isJoker = card == "15";
  // The last character is the suit and all before it the value: "10H" gives a red 10, "14S" a dark
  // A. The joker and an empty name have no letter, so they get the last sprite, no text and the
  // dark colour.
  const size_t letter = card.empty() || isJoker ? std::string::npos : letters.find(card.back());
  const bool isRed = letter < 2;
  suit->sprite = suits.at(letter == std::string::npos ? suits.size() - 1 : letter);
  static const std::map<std::string, std::string> faces{{"11", "J"}, {"12", "Q"}, {"13", "K"}, {"14", "A"}};
  const std::string number = letter == std::string::npos ? "" : card.substr(0, card.size() - 1);
  const auto face = faces.find(number);
  value->SetText(face == faces.end() ? number : face->second);
  value->color = isRed ? engine::Color{0.85f, 0.1f, 0.25f, 1} : engine::Color{0.2f, 0.1f, 0.25f, 1};
  _isOpen = true;
  AudioPlayer::PlayOneShot(cardFlipSound);
  animator->SetTrigger(trigger);
}

// --- The game

// What fails may have counted all the same: the slot's rules, loaded anew, tell what is offered now.
engine::Task<std::optional<RiskGameData>> FruitCocktailRiskGame::Ask(
    engine::Ref<slot_machine::SlotMachineDriver> machine, Parameters parameters, std::string key, int value) {
  const engine::Answer<framework::JsonObject> answer;
  parameters->MakeChoice(key, value, answer.Success(), answer.Failure());
  const auto reply = co_await answer;
  if (reply) {
    auto data = reply->ToObject<RiskGameData>();
    // The reply must belong to this question and hold at least one deal, since the callers take
    // the first without asking.
    if (data.key == key && !data.extra.empty()) co_return data;
  }
  framework::Log::Error("Error in risk game, {0}: {1}", key, reply ? "a wrong answer" : answer.Error());
  slot_machine::ChooserUtils::LoadAnew(*machine, answer.Error());
  co_return {};
}

void FruitCocktailRiskGame::Choose(int choice) {
  // Only the first tap after a question counts; taps at other times are dropped.
  if (_isAsked && !_choice) _choice = choice;
}

void FruitCocktailRiskGame::CloseCards() const {
  for (const auto& card : cards) card->Close();
}

engine::Task<> FruitCocktailRiskGame::Play(engine::Ref<slot_machine::SlotMachineDriver> machine,
                                           Parameters parameters, int64_t stake) {
  _stake = stake;
  // Nothing is shown until the server has agreed, so a refusal leaves the window closed.
  const auto start = co_await Ask(machine, parameters, "risk", 1);
  if (!start) co_return;
  // The balance is the server's, whatever ends the game.
  const engine::Finally takeOver([machine] {
    if (machine) app::ServiceProvider::userServices->RefreshUserData();
  });
  // Made after takeOver and therefore run before it: the window closes first, then the balance is
  // refreshed.
  const engine::Finally close([window = window, this] {
    _isAsked = false;
    if (window) window->SetActive(false);
  });
  window->SetActive(true);
  takeBtn->SetActive(false);
  CloseCards();
  // From the stake to itself, so there is nothing to count up.
  ui::TextRunnerExtension::Animate(rewardLabel, _stake, _stake);
  co_await engine::Seconds(0.5);
  co_await ShowDeal(start->extra.front(), 0, false);
  co_await PlayDeals(machine, parameters);
}

engine::Task<> FruitCocktailRiskGame::PlayDeals(engine::Ref<slot_machine::SlotMachineDriver> machine,
                                                Parameters parameters) {
  for (int deal = 1; _stake > 0;) {
    stepLabel->SetText(std::to_string(deal));
    // The old choice must go before the next question, or the wait below would end at once.
    _choice.reset();
    _isAsked = true;
    takeBtn->SetActive(true);
    co_await engine::Until([this] { return _choice.has_value(); });
    _isAsked = false;
    takeBtn->SetActive(false);
    const int pick = *_choice;
    // 0 takes the coins. Card 0 is the dealer's, so picks run from 1 to the last card, and any
    // other number ends the game like taking.
    if (pick < 1 || size_t(pick) >= cards.size()) break;

    cards[size_t(pick)]->Pick();
    const auto result = co_await Ask(machine, parameters, "picked", pick);
    // Leaves without touching the win on display, as the outcome isn't known here.
    if (!result) co_return;
    // The answer holds the change, not the total: a stake of 100 becomes 200 with 100 and 0 with
    // -100. It never falls below 0, which ends the loop.
    const int64_t before = std::exchange(_stake, std::max<int64_t>(0, _stake + result->coins));
    co_await ShowDeal(result->extra.front(), pick, result->coins >= 0);
    ui::TextRunnerExtension::Animate(rewardLabel, before, _stake);
    AudioPlayer::PlayOneShot(result->coins < 0 ? loseSound : winSound);
    mascot->SetTrigger(result->coins < 0 ? "Upset" : "Happy");
    // Zero coins are a draw: it leaves the stake and the number of the deal as they are, though
    // the card opens as a won one.
    if (result->coins > 0) {
      x2->SetTrigger("Win");
      ++deal;
    }
    co_await engine::Seconds(result->coins < 0 ? 2.5 : 1.5);
    // The second deal is the next round, of which only the dealer's card is opened. After a loss
    // of the whole stake the loop's condition ends the game.
    if (result->extra.size() < 2) continue;
    CloseCards();
    co_await engine::Seconds(0.5);
    co_await ShowDeal(result->extra[1], 0, false);
  }
  // The spin's win is replaced by what is left of it: 100 doubled twice shows 400, a lost stake
  // nothing.
  machine->GetUI().ResetWin();
  if (_stake > 0) machine->GetUI().AddSpinWin(_stake);
}

// Without a pick only the dealer's card opens.
engine::Task<> FruitCocktailRiskGame::ShowDeal(RiskGameData::Deal deal, int pick, bool isWon) {
  if (pick == 0) {
    cards.front()->Open(deal.dealer, "Open");
    co_return;
  }
  cards[size_t(pick)]->Open(deal.picked, isWon ? "Win" : "Open");
  co_await engine::Seconds(0.5);
  // The others fill the remaining cards in order: with pick 2 of four they go to 1, 3 and 4.
  auto other = deal.others.begin();
  for (size_t card = 1; card < cards.size() && other != deal.others.end(); ++card)
    if (int(card) != pick) cards[card]->Open(*other++, "Other");
  co_await engine::Seconds(0.5);
}

// --- The offer

bool FruitCocktailRiskGameSpinParser::OnSpinStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  riskButton->SetActive(false);
  return false;
}

void FruitCocktailRiskGameSpinParser::Choose(const app::SpinInfo& info,
                                             app::IExtraSpinActionsContext& context,
                                             std::shared_ptr<const app::SlotState>) {
  constexpr auto field = "risk";
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return;
  // There is no offer once the current quest is finished.
  if (const auto quest = info.machine->CurrentQuest(); quest && quest->IsFinished()) return;
  _machine = dynamic_cast<slot_machine::SlotMachineDriver*>(info.machine.Get());
  _parameters = info.parameters;
  _stake = info.spin->extra.GetInt64(field);
  const auto offer = [this] { riskButton->SetActive(!_machine->IsAutoSpin()); };  // there would be no time
  // Appended as an action, so the button appears when its turn comes and not while the reply is
  // read. By then this component may be gone, hence IfAlive.
  context.AppendAction(std::make_shared<app::AnonymousAction>(engine::IfAlive(this, offer)));
}

void FruitCocktailRiskGameSpinParser::StartRiskGame() {
  // The button is its own guard: the first press hides it, so a second one can't queue another
  // game for the same stake.
  if (!riskButton->IsActive()) return;
  riskButton->SetActive(false);
  _machine->Enqueue(std::make_shared<app::CoroutineAction>(
      [this] { return riskGame->Play(_machine, _parameters, _stake); }, riskGame));
}

}  // namespace themes::fruitcocktail
