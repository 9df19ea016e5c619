#pragma once

#include "tiles/LobbyItem.h"

namespace lobby {

// What a lobby has to play, however it is laid out: slots, or a map that leads to them.
class ILobbyItemsController {
 public:
  virtual ~ILobbyItemsController() = default;
  virtual void Init() = 0;
  virtual void ShowItems(std::vector<app::SlotAvailabilityInfo> slots) = 0;
  void PlayUnlockAnimation();                     // of what has opened, once no window covers the tiles
  virtual bool IsTapsEnabled() const = 0;         // not while the tiles move
  virtual void EnableScrolling(bool enable) = 0;  // off while a slot loads
  virtual const std::vector<engine::Ref<LobbyItem>>& Items() const = 0;
  virtual bool IsEmpty() const { return Items().empty(); }  // nothing is known yet
  virtual void SetRoomBefore(float /*width*/) {}            // for banners, between the screen's edge and it

 protected:
  void FollowDownloads();  // the tiles show them
  void HideHints() const;

  std::shared_ptr<LobbyProgressManager> _progressManager;

 private:
  engine::Connections _downloads;
  engine::Connection _lastWindowClosed;
};

}  // namespace lobby
