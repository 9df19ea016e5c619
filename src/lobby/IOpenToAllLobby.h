#pragma once

#include <functional>
#include <string>

#include "tiles/LobbyProgressManager.h"

namespace lobby {

// An event that opens a slot to players of every level for a while. Its component stands in the lobby's
// scene.
class IOpenToAllLobby {
 public:
  virtual ~IOpenToAllLobby() = default;
  virtual void Init(std::shared_ptr<LobbyProgressManager> progressManager) = 0;
  virtual void GetConfig(std::function<void()> onComplete) = 0;  // also calls back when it fails
  virtual bool IsOpened(const std::string& slotId) const = 0;

  engine::Event<> OnEventEnd;
};

}  // namespace lobby
