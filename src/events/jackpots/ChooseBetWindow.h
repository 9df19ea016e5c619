#pragma once

#include "JackpotViews.h"
#include "slot_machine/bonus/IJackpotHintBlocker.h"
#include "slot_machine/display/AbstractChooseBetWindow.h"
#include "ui/WebPicture.h"

namespace events::jackpots {

// Some buttons with a bet each, over the reels of a slot. Those that can win the jackpot are marked.
class BetButtons : public slot_machine::AbstractChooseBetWindow, public slot_machine::IJackpotHintBlocker {
 public:
  struct Button {
    engine::Ref<engine::SceneObject> object;
    engine::Ref<engine::ITextView> betLabel;
    engine::Ref<engine::SceneObject> jackpotMark;
    DESCRIBE(Button, (), object, betLabel, jackpotMark)
  };

  void Init(const std::vector<int>& bets, int linesCount, std::function<void(int bet)> chooseBet) override;
  void Open() override { panel->SetActive(true); }
  void Close() override { panel->SetActive(false); }
  bool IsBlocking() const override { return panel->IsActiveInHierarchy(); }
  void ChooseBet(int betId);  // by its place among the buttons

  engine::Ref<engine::SceneObject> panel;
  std::vector<Button> buttons;
  void OnCreate() override;
  DESCRIBE(BetButtons, (AbstractChooseBetWindow), panel, buttons, ChooseBet)

 private:
  std::vector<int> _bets;
  std::function<void(int bet)> _chooseBet;
};

// Who has won the jackpot last.
class ChooseBetJackpotWinnerView : public engine::Component {
 public:
  void ShowData(const std::optional<app::JackpotWinner>& winner);

  engine::Ref<ui::WebPicture> avatar;
  engine::Ref<engine::ITextView> winnerNameLabel, rewardLabel;
  std::string defaultNameKey;
  DESCRIBE(ChooseBetJackpotWinnerView, (Component), avatar, winnerNameLabel, rewardLabel, defaultNameKey)
};

// For slots that have a jackpot of their own, which it shows with its last winner.
class ChooseBetWindow : public BetButtons {
 public:
  bool Suits(const Jackpots& jackpots) const override;
  void SetJackpots(const Jackpots& jackpots) override;

  engine::Ref<JackpotView> jackpotView;
  engine::Ref<ChooseBetJackpotWinnerView> jackpotWinnerView;
  engine::Ref<engine::SceneObject> explanation;  // as long as nobody has won it
  DESCRIBE(ChooseBetWindow, (BetButtons), jackpotView, jackpotWinnerView, explanation)
};

}  // namespace events::jackpots
