#pragma once

#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"

namespace notifications {

// Reminds of what every player has: the coins of the hour, a level that is near, slots that wait. They are
// made when the player leaves, and count from then.
class GameReminders {
 public:
  GameReminders(app::UserServices& user, app::FeatureManagersContainer& features);
  void OnLeave();
  void OnReturn();

 private:
  app::UserServices& _user;
  app::FeatureManagersContainer& _features;
  bool _hasFreeSpins = false;  // in the slot that is open, or was last
  engine::Connections _connections;
};

}  // namespace notifications
