#pragma once

#include "app/player/UserServices.h"
#include "engine/SceneObject.h"

namespace lobby {

// The lobby's way into the VIP lobby. It is there once the server lists VIP slots.
class VipRoomButton : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(VipRoomButton, (Component))

 private:
  void Update(const app::UserSlots& slots);

  engine::Connection _slots;
};

}  // namespace lobby
