#pragma once

#include "app/rewards/GetWofConfigurationCommand.h"

// Calls players back to the free spin of the wheel, today's and tomorrow's.
namespace events::wheel_of_fortune::WOFReminders {

// With each new state. Who has never spun hears nothing of it.
void Install(const app::IWOFConfiguration& data);

}  // namespace events::wheel_of_fortune::WOFReminders
