#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/Answer.h"
#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/texts/TextRunner.h"

namespace themes::fruitcocktail {

// What the server answers to the start and to each pick.
struct RiskGameData {
  struct Deal {
    std::string dealer, picked;       // cards: a value and a suit, "10H"; "15" is the joker
    std::vector<std::string> others;  // that the player hasn't picked
    DESCRIBE(Deal, (), dealer, picked, others)
  };
  std::string key;
  int64_t coins = 0;        // that are won or lost
  std::vector<Deal> extra;  // one after another; a won one is followed by the next
  DESCRIBE(RiskGameData, (), key, coins, extra)
};

class RiskGameWindowCard : public engine::Component {
 public:
  void Close();
  void Pick() const { animator->SetTrigger("Pick"); }              // until the server has answered
  void Open(const std::string& card, const std::string& trigger);  // "Open", "Win" or "Other"

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::TextMesh> value;
  engine::Ref<engine::SpriteRenderer> suit;
  std::vector<engine::Ref<engine::Sprite>> suits;  // D, H, C, S, and the joker's
  engine::Ref<engine::AudioClip> cardFlipSound;
  DESCRIBE(RiskGameWindowCard, (Component), animator, value, suit, suits, cardFlipSound)

 private:
  bool _isOpen = false;
};

// Double or nothing: the player picks a card, which has to beat the dealer's. A won game goes on until the
// player takes the coins or loses them.
class FruitCocktailRiskGame : public engine::Component {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  engine::Task<> Play(engine::Ref<slot_machine::SlotMachineDriver> machine, Parameters parameters,
                      int64_t stake);
  void SelectCard(int card) { Choose(card); }
  void TakeReward() { Choose(0); }
  int64_t Stake() const { return _stake; }

  engine::Ref<engine::SceneObject> window, takeBtn;
  std::vector<engine::Ref<RiskGameWindowCard>> cards;  // the first is the dealer's
  engine::Ref<ui::TextRunner> rewardLabel;
  engine::Ref<engine::TextMesh> stepLabel;  // which deal it is
  engine::Ref<engine::Animator> mascot;     // "Happy", "Upset", "Idle"
  engine::Ref<engine::Animator> x2;         // "Win"
  engine::Ref<engine::AudioClip> winSound, loseSound;
  DESCRIBE(FruitCocktailRiskGame, (Component), window, takeBtn, cards, rewardLabel, stepLabel, mascot, x2,
           winSound, loseSound, SelectCard, TakeReward)

 private:
  // None when the server refuses, or when its answer makes no sense.
  engine::Task<std::optional<RiskGameData>> Ask(engine::Ref<slot_machine::SlotMachineDriver> machine,
                                                Parameters parameters, std::string key, int value);
  engine::Task<> PlayDeals(engine::Ref<slot_machine::SlotMachineDriver> machine, Parameters parameters);
  engine::Task<> ShowDeal(RiskGameData::Deal deal, int pick, bool isWon);
  void Choose(int choice);
  void CloseCards() const;

  int64_t _stake = 0;
  bool _isAsked = false;
  std::optional<int> _choice;  // a card, or 0 to take the coins
};

// Offers the game after a win, when a reply has the choice "risk". The next spin takes the offer away.
class FruitCocktailRiskGameSpinParser : public app::ExtraSpinActionsParserAbstract,
                                        public app::IExtraActionChoose {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
              std::shared_ptr<const app::SlotState> slotState) override;
  void StartRiskGame();  // the player presses the button

  engine::Ref<engine::SceneObject> riskButton;
  engine::Ref<FruitCocktailRiskGame> riskGame;
  DESCRIBE(FruitCocktailRiskGameSpinParser, (ExtraSpinActionsParserAbstract), riskButton, riskGame,
           StartRiskGame)

 private:
  engine::Ref<slot_machine::SlotMachineDriver> _machine;
  FruitCocktailRiskGame::Parameters _parameters;
  int64_t _stake = 0;
};

}  // namespace themes::fruitcocktail
