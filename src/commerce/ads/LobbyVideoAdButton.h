#pragma once

#include "SlotsVideoAdController.h"

namespace commerce {

// The lobby's way to the coins for videos. It is there while there is one to watch, or something to take.
class LobbyVideoAdButton : public engine::Component {
 public:
  void Open() const;

  engine::Ref<engine::SceneObject> call;  // for who has coins to take
  void OnStart() override;
  DESCRIBE(LobbyVideoAdButton, (Component), call, Open)

 private:
  void Update();

  engine::Connections _connections;
};

}  // namespace commerce
