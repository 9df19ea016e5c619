#pragma once

#include "engine/Event.h"

namespace lobby {

// The room for players with many coins. Its presenter is this, too:
//
//   if (auto* room = app::FindPresenter<IVipRoom>()) ...
//
// Where there is none, the slots of the room are open to all.
class IVipRoom {
 public:
  virtual ~IVipRoom() = default;
  virtual void RequestConfig() = 0;
  virtual bool IsAvailable() const = 0;
  virtual int64_t MoneyToUnlock() const = 0;  // what the player must have to enter

  engine::Event<> OnAvailabilityChanged;
};

}  // namespace lobby
