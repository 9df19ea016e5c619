#pragma once

#include "app/slot/SlotSpinResult.h"
#include "engine/picture/ITextView.h"
#include "ui/hints/BaseHintView.h"

namespace slot_machine {

// A celebration on a card, while the game goes on. It holds nothing back, and is soon no news any more. While
// one shows or waits, the next is left out.
class PopupEmotion : public ui::BaseHintView {
 public:
  using Action = std::shared_ptr<app::IAction>;
  DESCRIBE(PopupEmotion, (BaseHintView))

 protected:
  bool IsPending();
  void ShowHint() override { PlayHint(); }
};

// Greets a large win of a free spin while others follow.
class BigWinEmotion : public PopupEmotion {
 public:
  Action TryShowEmotion(int64_t reward, int64_t bet);

  std::vector<engine::Ref<engine::SceneObject>> words;  // for a big, a huge and an epic one
  DESCRIBE(BigWinEmotion, (PopupEmotion), words)
};

// Greets a line with the same icon on each reel.
class AllOfOneKindEmotion : public PopupEmotion {
 public:
  Action TryShowEmotion(const std::vector<app::SlotWinningPayLine>& lines, int reelsCount);

  engine::Ref<engine::ITextView> label;  // tells how many there are; none is possible
  DESCRIBE(AllOfOneKindEmotion, (PopupEmotion), label)
};

}  // namespace slot_machine
