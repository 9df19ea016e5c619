#pragma once

#include "lobby/tiles/LobbyItem.h"

namespace lobby {

// Marks a slot of the VIP room. Its tile is closed to players who can't enter that, and tells them how many
// coins they need.
class VipLobbyItem : public LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;

  engine::Ref<LobbyItem> item;
  engine::Ref<engine::SceneObject> vipSign, slotClosed;
  engine::Ref<ui::MultiLabelText> closedMessage;
  DESCRIBE(VipLobbyItem, (LobbyItemElement), item, vipSign, slotClosed, closedMessage)
};

}  // namespace lobby
