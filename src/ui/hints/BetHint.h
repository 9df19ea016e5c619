#pragma once

#include "HintView.h"

namespace ui {

// What the bet is made of.
class BetHint : public HintView {
 public:
  std::string key;

  using HintView::Init;
  void Init(Presenter presenter) override;
  DESCRIBE(BetHint, (HintView), key)

 protected:
  bool CanShow() const override { return _presenter && _presenter->SlotMachine(); }
  void ShowMessage() override;
};

// Tells of a bet that the game has lowered, for want of coins.
class AutomaticDecreaseBetHint : public HintView {
 public:
  std::string key;
  std::string noJackPotKey;  // where the lower bet can't win the jackpot any more
  DESCRIBE(AutomaticDecreaseBetHint, (HintView), key, noJackPotKey)

 protected:
  bool CanShow() const override { return _presenter && _presenter->SlotMachine(); }
  void ShowMessage() override;
};

}  // namespace ui
