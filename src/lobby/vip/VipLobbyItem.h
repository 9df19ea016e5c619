#pragma once

#include "lobby/tiles/LobbyItem.h"

namespace lobby {

// Closes a tile of the VIP room to players who can't enter it, and tells them how many coins they need.
class VipLobbyItem : public LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;

  engine::Ref<LobbyItem> item;
  engine::Ref<engine::SceneObject> slotClosed;
  engine::Ref<ui::MultiLabelText> closedMessage;
  DESCRIBE(VipLobbyItem, (LobbyItemElement), item, slotClosed, closedMessage)
};

}  // namespace lobby
