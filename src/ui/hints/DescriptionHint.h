#pragma once

#include "HintView.h"

namespace ui {

// Explains something until the player touches the screen.
class DescriptionHint : public HintView {
 public:
  std::string key;
  bool showMessage = true;  // else the text is part of its look

  void OnCreate() override;
  DESCRIBE(DescriptionHint, (HintView), key, showMessage)

 protected:
  void ShowMessage() override;
  virtual std::string Message() const;
};

// From which bet on the jackpot can be won.
class JackpotHint : public DescriptionHint {
 public:
  engine::Ref<app::ISlotMachine> slotMachine;
  DESCRIBE(JackpotHint, (DescriptionHint), slotMachine)

 protected:
  std::string Message() const override;
};

// One whose look tells all.
class MiniSlotHint : public HintView {
 public:
  DESCRIBE(MiniSlotHint, (HintView))

 protected:
  void ShowMessage() override {}
};

class SlotXMaxBetHint : public HintView {
 public:
  std::string key;
  DESCRIBE(SlotXMaxBetHint, (HintView), key)

 protected:
  void ShowMessage() override;
};

}  // namespace ui
