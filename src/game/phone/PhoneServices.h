#pragma once

#include <string>

namespace game {

// Lets the features reach the phone's services. The game's local server plays those that need one, such as
// the store.
void UsePhoneServices(const std::string& server);

}  // namespace game
