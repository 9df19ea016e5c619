#pragma once

#include "engine/content/PlayScript.h"
#include "notifications/IDeviceNotifications.h"

namespace game {

// The phone's notifications. The newest that has appeared while the game was away greets its player: by a tap
// on it they come back because of it. `phone tap ID` does so without the card, also for the next start.
class PhoneNotifications : public notifications::IDeviceNotifications {
 public:
  void SetAlarmNotificationsFromJsonArr(const std::string& batch) override;
  void CancelAlarmNotificationsAll() override;
  int GetStartReasonNotificationId() override;
  void ClearStartReasonNotificationId() override;
  bool CheckPermission() override;
  engine::Task<bool> AskForPermissions() override;

  // Ends the game's stay in the background.
  static void BringPlayerBack();
  // For play scripts: `away 3600` is a stay in the background that ends like this. (`pause` ends by itself.)
  static engine::PlayScript::Word AwayWord();
};

}  // namespace game
