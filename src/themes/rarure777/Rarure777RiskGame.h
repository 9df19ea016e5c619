#pragma once

#include "Rarure777X2.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/bonus/ChooserUtils.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::rarure777 {

// A card lies face down beside the reels: who guesses its colour doubles the win, who doesn't loses it. It
// holds nobody up, and goes with the next spin.
class Rarure777RiskGame : public engine::Component {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  void Activate(engine::Ref<slot_machine::SlotMachineDriver> machine, Parameters parameters);
  void ChooseRed() { Choose(0); }
  void ChooseBlack() { Choose(1); }
  void Deactivate();
  bool IsOpen() const { return _state != State::None; }

  engine::Ref<engine::Animator> animator, caseAnimator;
  engine::Ref<engine::SceneObject> loading, redCard, blackCard;
  engine::Ref<Rarure777X2> x2Animation;
  float cardOpenAnimationLength = 1, cardCloseAnimationLength = 1;  // seconds
  engine::Ref<engine::AudioClip> openCardSound, winSound, loseSound;
  DESCRIBE(Rarure777RiskGame, (Component), animator, caseAnimator, loading, redCard, blackCard, x2Animation,
           cardOpenAnimationLength, cardCloseAnimationLength, openCardSound, winSound, loseSound, ChooseRed,
           ChooseBlack)

 private:
  enum class State { None, WaitingChoice, WaitingResult, Finished };

  void Choose(int colour);
  engine::Task<> Ask(int colour);
  void ShowCard(int colour) const;
  engine::Task<> ShowResult(int64_t reward);

  State _state = State::None;
  engine::Ref<slot_machine::SlotMachineDriver> _machine;
  Parameters _parameters;
};

// Offers the card when a reply has the choice "risk".
class Rarure777RiskGameSpinParser : public app::ExtraSpinActionsParserAbstract,
                                    public app::IExtraActionChoose {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
              std::shared_ptr<const app::SlotState> slotState) override;

  engine::Ref<Rarure777RiskGame> riskGame;
  DESCRIBE(Rarure777RiskGameSpinParser, (ExtraSpinActionsParserAbstract), riskGame)
};

}  // namespace themes::rarure777
