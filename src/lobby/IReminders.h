#pragma once

#include <memory>

#include "app/rewards/SlotHourlyBonusCommand.h"

namespace lobby {

// Notifications that call players back who have left. Where nothing is overridden, there are none.
class IReminders {
 public:
  virtual ~IReminders() = default;
  static IReminders& Current();
  static void SetCurrent(std::shared_ptr<IReminders> reminders);

  virtual void OnLoading() {}  // the player waits for the lobby, and may leave before it comes
  virtual void OnLobby() {}    // the player is there, or has come back to the app
  virtual void OnTimeBonus(const app::SlotHourlyBonusInfo&) {}  // when the next coins are ready
};

}  // namespace lobby
