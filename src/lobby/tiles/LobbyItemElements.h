#pragma once

#include "LobbyItem.h"

namespace lobby {

// The jackpots that an event has in a slot, shown on its tile. The event's component stands in the tile.
class ILobbyItemJackpots {
 public:
  virtual ~ILobbyItemJackpots() = default;
  virtual bool HasActiveJackpots() const = 0;

  engine::Event<> OnJackpotViewChange;
};

// The title of a slot. Where jackpots are shown, it makes room for them.
class LobbyItemTitle : public LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;

  engine::Ref<engine::SpriteRenderer> slotTitle;
  DESCRIBE(LobbyItemTitle, (LobbyItemElement), slotTitle)

 private:
  engine::Connection _jackpotViewChange;
};

}  // namespace lobby
