#pragma once

#include "lobby/tiles/LobbyItem.h"

namespace lobby {

// Crowns the tile of a VIP slot. To players who can't enter the VIP room it is closed, and tells them how
// many coins they need.
class VipLobbyItem : public LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;

  engine::Ref<LobbyItem> item;
  engine::Ref<engine::SceneObject> crown, slotClosed;
  engine::Ref<ui::MultiLabelText> closedMessage;
  void OnStart() override;
  DESCRIBE(VipLobbyItem, (LobbyItemElement), item, crown, slotClosed, closedMessage)

 private:
  engine::Connection _availability;
};

}  // namespace lobby
