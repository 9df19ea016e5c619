#pragma once

#include "lobby/tiles/LobbyItem.h"

namespace lobby {

// Writes the slot's name on its tile.
class LobbyItemSlotName : public LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;

  std::vector<engine::Ref<ui::MultiLabelText>> labels;
  DESCRIBE(LobbyItemSlotName, (LobbyItemElement), labels)
};

// A lock over a tile or a picture of a slot. It opens once for a slot that the player has just reached.
class LobbyItemLock : public engine::Component {
 public:
  void SetData(const app::SlotAvailabilityInfo& info, std::function<void()> onAnimationComplete);
  void PlayUnlockAnimation();

  engine::Ref<engine::TextMesh> level;
  engine::Ref<engine::Animator> lockAnimator;
  float animationLength = 2;  // seconds
  DESCRIBE(LobbyItemLock, (Component), level, lockAnimator, animationLength)

 private:
  engine::Task<> Open();

  std::string _slotId;
  std::function<void()> _onAnimationComplete;
  engine::TaskHandle _opening;
};

}  // namespace lobby
