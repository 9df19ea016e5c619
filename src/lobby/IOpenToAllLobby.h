#pragma once

#include <string>

#include "engine/Event.h"

namespace lobby {

// An event that opens a slot to players of every level for a while. Its presenter is this, too:
//
//   if (auto* event = app::FindPresenter<IOpenToAllLobby>()) ...
class IOpenToAllLobby {
 public:
  virtual ~IOpenToAllLobby() = default;
  virtual bool IsOpened(const std::string& slotId) const = 0;

  engine::Event<> OnOpenedSlotChanged;
};

// Whether a slot is the player's for good, as one is that no list knows.
bool IsOwnSlot(const std::string& slotId);
// Whether the player may begin something in a slot now: it is theirs, or that event lets them in.
bool IsSlotOpen(const std::string& slotId);

}  // namespace lobby
